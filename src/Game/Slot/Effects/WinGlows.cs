using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Slot.Reels;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>The light behind the symbols that have won, and the pride with which they swell.</summary>
public sealed class WinGlows : Node
{
    private const float PulseTime = 0.125f;

    private readonly Spinner[] _lights;
    private readonly SlotContainerController _reels;
    private Motion? _pulse;

    public WinGlows(SlotContainerController reels)
    {
        _reels = reels;
        Anchor = Anchor.Stretch;
        Children = _lights =
        [
            .. Enumerable.Range(0, reels.ListContainerControllers.Count).Select(static column =>
                new Spinner(Pictures.SymbolGlow) { Place = (56 + (304 * column), 666, 360, 360), DegreesPerSecond = 20, Enabled = false }),
        ];
    }

    public void Show(SlotValueResult result)
    {
        Hide();
        if (result.MatchValue is not { } outcome)
        {
            return;
        }

        _pulse = Motions.To(1, 1.12f, PulseTime, scale => Swell(result, outcome, scale)).SetLoops(4, LoopKind.BackAndForth).OwnedBy(this);
        for (int column = 0; column < _lights.Length; column++)
        {
            _lights[column].Enabled = HasWon(result.Values[column], outcome);
        }
    }

    public void Hide()
    {
        _pulse?.Complete();
        foreach (var light in _lights)
        {
            light.Enabled = false;
        }
    }

    private static bool HasWon(SlotType symbol, SlotType outcome) => outcome switch
    {
        SlotType.SingleCoin or SlotType.DoubleCoins => symbol == SlotType.Coins,
        SlotType.SingleChest or SlotType.DoubleChest => symbol == SlotType.Chest,
        _ => true,
    };

    private void Swell(SlotValueResult result, SlotType outcome, float scale)
    {
        for (int column = 0; column < _lights.Length; column++)
        {
            if (HasWon(result.Values[column], outcome))
            {
                _reels.ListContainerControllers[column].View.List.Icons[result.Values[column]].Scale = scale;
            }
        }
    }
}
