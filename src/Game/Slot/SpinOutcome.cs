using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Slot;

/// <summary>
/// Tells what a spin has brought: first that it is known, then, once the reels stand too, that it is there. Whichever
/// of the two comes later, nothing is lost.
/// </summary>
internal sealed class SpinOutcome(SlotGameModel model)
{
    private SlotValueResult? _result;
    private bool _reelsStand;

    /// <summary>None before it may be told, and none if nothing was won.</summary>
    public SlotType? Outcome => _result?.MatchValue;

    /// <summary>The outcome may be told.</summary>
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
