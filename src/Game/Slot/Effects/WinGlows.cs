/*
 * Lights up the winning reels and makes their symbols pulse. Show clears the previous win, starts
 * one shared pulse and turns on the lights, which then stay on until Hide. A reel's number is the
 * index into the lights, the reel controllers and the result's values alike.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Slot.Reels;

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
        // Columns 0, 1 and 2 start at 56, 360 and 664; at a width of 360, neighbours overlap by
        // 56.
        Children = _lights =
        [
            .. Enumerable.Range(0, reels.ListContainerControllers.Count).Select(static column =>
                new Spinner(Pictures.SymbolGlow) { Place = (56 + (304 * column), 666, 360, 360), DegreesPerSecond = 20, Enabled = false }),
        ];
    }

    public void Show(SlotValueResult result)
    {
        Hide();
        int[] reels = [.. result.WinningReels];
        if (reels.Length == 0)
        {
            return;
        }

        // Four legs of 0.125 s run 1, 1.12, 1, 1.12, 1. The count must stay even, or the symbols
        // would end swollen.
        _pulse = Motions.To(1, 1.12f, PulseTime, scale => Swell(result, reels, scale)).SetLoops(4, LoopKind.BackAndForth).OwnedBy(this);
        foreach (int reel in reels)
        {
            _lights[reel].Enabled = true;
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

    private void Swell(SlotValueResult result, int[] reels, float scale)
    {
        foreach (int reel in reels)
        {
            // Only the symbol that the result names for this reel is scaled, not the whole strip.
            _reels.ListContainerControllers[reel].View.List.Icons[result.Values[reel]].Scale = scale;
        }
    }
}
