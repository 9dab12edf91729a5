/*
 * Shows a coin counter whose number runs up as coins arrive. _sum is the total taken so far,
 * _coins the number on display at the moment. Take starts a motion from the one to the other, and
 * Write, called as it runs, keeps _coins and the text in step.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Player.Hud;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Raid;

/// <summary>The coins that have been dug up so far.</summary>
public sealed class RaidHaul : Node
{
    private const long LongestSum = 1_000_000_000;

    private static readonly FontStyle Gold =
        Fonts.Counter with { Size = 52, Color = new Color(0xFF, 0xF7, 0xC2), BottomColor = new Color(0xFF, 0xC7, 0x2E) };

    private readonly Label _text = new("") { Font = Gold, Place = (116, 18, 300, 72) };
    private Motion? _counting;
    private long _coins;
    private long _sum;

    public RaidHaul()
    {
        Place = (306, 312, 444, 108);
        Children = [new Picture(Pictures.HudCounter) { Place = (44, 6, 400, 96) }, Icon, _text];
    }

    /// <summary>Where coins fly to.</summary>
    public Picture Icon { get; } = new(Pictures.IconCoin) { Place = (0, 0, 108, 108) };

    public void Clear()
    {
        // A count still running would write over the zero.
        _counting?.Kill();
        Alpha = 1;
        Write(_sum = 0);
    }

    /// <summary>Adds coins that have arrived, and lets the sum count up.</summary>
    public void Take(long coins)
    {
        Icon.Pop();
        _counting?.Kill();
        // Counting goes on from the number on display: if 40 of 100 is shown when 50 more arrive,
        // it runs from 40 to 150.
        _counting = Motions.Count(_coins, _sum += coins, Write).OwnedBy(this);
    }

    private void Write(long coins)
    {
        _coins = coins;
        _text.Text = StringFormatHelper.ConvertValueToSuffixedFormat(coins, LongestSum, 0);
    }
}
