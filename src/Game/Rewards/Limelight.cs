using R3;

namespace HoardQuest.Game.Rewards;

/// <summary>Knows whether a prize has the whole screen for itself just now. What floats over all screens steps back for it.</summary>
public sealed class Limelight
{
    private readonly ReactiveProperty<PrizeNight?> _night = new();

    public Observable<bool> IsOn => _night.Select(static night => night is not null).DistinctUntilChanged();

    internal void TurnTo(PrizeNight night) => _night.Value = night;

    internal void TurnFrom(PrizeNight night)
    {
        if (_night.Value == night)
        {
            _night.Value = null;
        }
    }
}
