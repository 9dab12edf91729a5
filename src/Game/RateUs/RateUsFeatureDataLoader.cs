using HoardQuest.Game.Foundation.Loading;

namespace HoardQuest.Game.RateUs;

/// <summary>Watches for a good moment to ask for a kind word.</summary>
internal sealed class RateUsFeatureDataLoader(IRateUsController rateUsController) : BaseDataLoader("rate_init", "rate_inited")
{
    protected override Task Load(RequiredData requiredData) => rateUsController.Init();
}
