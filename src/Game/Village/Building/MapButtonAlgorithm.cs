using HoardQuest.Game.Campaign;
using HoardQuest.Protocol.Campaign;
using R3;

namespace HoardQuest.Game.Village.Building;

/// <summary>Decides when the way to the campaign map is open.</summary>
public static class MapButtonAlgorithm
{
    private const int CitiesThatKeepItOpen = 2;

    /// <summary>Whether the way is open now. If not, calls back once, as soon as the village is complete.</summary>
    public static bool Execute(CampaignModel? campaign, VillageModel? village, CompositeDisposable disposables, Action onAvailable)
    {
        if (campaign is null)
        {
            return false;
        }

        if (campaign.Cities.Count(static city => city.State is CityState.Resistance or CityState.Player) >= CitiesThatKeepItOpen)
        {
            return true;
        }

        if (village is null)
        {
            return false;
        }

        var complete = village.HouseModels.Values.Select(static house => house.IsComplete).ToArray();
        if (complete.All(static isComplete => isComplete.CurrentValue))
        {
            return true;
        }

        Observable.CombineLatest(complete)
            .Where(static all => all.All(static isComplete => isComplete))
            .Take(1)
            .Subscribe(_ => onAvailable())
            .AddTo(disposables);
        return false;
    }
}
