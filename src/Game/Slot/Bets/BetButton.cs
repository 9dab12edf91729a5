/*
 * Lays a caption, the present bet and two hints that higher bets are within reach over a button
 * picture; Betting subscribes to its clicks, feeds it the rate and switches the hints as energy
 * and tutorial progress change.
 */
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Bets;

/// <summary>Raises the bet, and shows how high it is.</summary>
public sealed class BetButton : Button
{
    private static readonly ButtonStyle Style = new(Pictures.SlotBet, Pictures.SlotBetPressed, Pictures.SlotBet) { Sinks = 7 };

    public static readonly FontStyle RateStyle =
        Fonts.Spin with { Size = 72, Color = new Color(0xFF, 0xF7, 0xC2), BottomColor = new Color(0xFF, 0xC7, 0x2E) };

    private static readonly FontStyle CaptionStyle = Fonts.CaptionOnPicture with { Size = 38, Color = new Color(0xF4, 0xCC, 0xFF) };

    /// <summary>
    /// Empty until Show is first called. Betting subscribes Show to the current rate, which hands
    /// over its value on subscribing, so the number is there at once.
    /// </summary>
    private readonly Label _rate = new("") { Font = RateStyle, Place = (36, 83, 168, 90) };

    public BetButton()
        : base(Style)
    {
        Face.Add(new Label(Texts.SlotBetCaption) { Font = CaptionStyle, Place = (36, 41, 168, 48) });
        Face.Add(_rate);
        Add(RateIncreaseButtonAnimation);
        Add(SuperBetIsOn);
    }

    /// <summary>Bigger bets are within reach.</summary>
    public Node SuperBetIsOn { get; } = new Picture(Pictures.SlotRaise) { Place = (180, -24, 80, 80), Enabled = false };

    public BetButtonAnimationViewController RateIncreaseButtonAnimation { get; } = new() { Anchor = Anchor.Stretch };

    public void Show(BetButtonState bet) => _rate.SetKey(Texts.SlotBet, bet.BetValue);
}
