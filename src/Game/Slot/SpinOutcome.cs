using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Slot;

/// <summary>
/// Announces what a spin has brought: first when the result may be known, and again when the reels have stopped as well. Result and reels
/// may be ready in either order.
/// </summary>
internal sealed class SpinOutcome(SlotGameModel model)
{
    private SlotValueResult? _result;
    private bool _reelsStand;

    /// <summary>Null until the result may be known, and if nothing was won.</summary>
    public SlotType? Outcome => _result?.MatchValue;

    /// <summary>Lets the result be known.</summary>
    public void Release(SlotValueResult result)
    {
        _result = result;
        model.SlotGameResultReceived.OnNext(result);
        FinishIfReady();
    }

    public void ReelsHaveStopped()
    {
        _reelsStand = true;
        FinishIfReady();
    }

    private void FinishIfReady()
    {
        if (_reelsStand && _result is { } result)
        {
            model.SlotGameResultFinishedSpin.OnNext(result);
        }
    }
}
