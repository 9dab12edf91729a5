/*
 * Draws a repeating animation of a bet button that takes in wisps and gives out coins. One linear
 * motion feeds the time within the round to Show, which works out the whole picture from that
 * number and remembers nothing between calls. Fly places a single wisp or coin on its arc, and
 * Share turns a stretch of time into progress from 0 to 1.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Slot.Bets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.TutorialPages.Slot;

/// <summary>What a bet does: one wisp goes in and one coin comes out; a press on the button, and it is two and two.</summary>
public sealed class BetHint : Node
{
    private const float Length = 5.6f;
    private const float PressAt = 2.3f;
    private const float PressTime = 0.22f;
    private const float HandTime = 0.25f;
    private const float FlightTime = 0.45f;
    private const float Apart = 0.18f;
    private const float Arc = 110;
    private const float Spent = 0.45f;
    private const float ThingSize = 126;

    /// <summary>
    /// Where the wisps rest, left of the button; the coins mirror X. Index 0 is used with both
    /// bets, index 1 only with a bet of 2.
    /// </summary>
    private static readonly Vector2[] Places = [new(-258, 44), new(-328, -58)];

    private readonly Picture _button = new(Pictures.SlotBet) { Width = 300, Height = 238 };
    private readonly Node _face;
    private readonly Label _rate = new("") { Font = BetButton.RateStyle, FontSize = 92, Place = (30, 92, 240, 108) };
    private readonly Picture _hand = new(Pictures.OverlayHand)
    {
        Size = new Vector2(210), Pivot = new Vector2(0.36f, 0.8f), X = 66, Y = -72,
    };

    private readonly Picture[] _wisps =
        [.. Places.Select(static _ => new Picture(Pictures.IconEnergy) { Width = ThingSize, Height = ThingSize })];

    private readonly Picture[] _coins =
        [.. Places.Select(static _ => new Picture(Pictures.IconCoin) { Width = ThingSize, Height = ThingSize })];

    public BetHint()
    {
        _button.Children =
        [
            _face = new Node
            {
                Anchor = Anchor.Stretch,
                Children =
                [
                    new Label(Texts.SlotBetCaption) { Font = Fonts.SmallButton, FontSize = 48, Place = (30, 32, 240, 60) },
                    _rate,
                ],
            },
        ];
        (Anchor, Y, Children) = (Anchor.Center, 20, [.. _wisps, .. _coins, _button, _hand]);
        // Fills in the rate and makes hand, wisps and coins transparent before the motion runs. It
        // needs _face, so it comes after the children.
        Show(0);
    }

    /// <summary>
    /// Length is both end value and duration, so Show gets plain seconds.
    /// </summary>
    protected override void Created() => Motions.To(0, Length, Length, Show).SetEase(Ease.Linear).SetLoops(-1).OwnedBy(this);

    private void Show(float time)
    {
        bool isDown = time is >= PressAt and < PressAt + PressTime;
        int bet = time < PressAt ? 1 : 2;
        _button.Id = isDown ? Pictures.SlotBetPressed : Pictures.SlotBet;
        _face.Y = isDown ? -8 : 0;
        _rate.Text = bet == 1 ? "x1" : "x2";
        _hand.Id = isDown ? Pictures.OverlayHandPressed : Pictures.OverlayHand;
        // Fades in from 1.55 to 1.8, stays for the press at 2.3, and fades out from 2.8 to 3.05.
        _hand.Alpha = Share(time, PressAt - (3 * HandTime), HandTime) - Share(time, PressAt + (2 * HandTime), HandTime);
        float start = bet == 1 ? 0 : PressAt + PressTime;
        for (int i = 0; i < Places.Length; i++)
        {
            // With a bet of 1, the wisp flies in from 0.9 to 1.35 and its coin lands at 1.8. With
            // a bet of 2, the second wisp appears at 2.7 and its coin lands at 4.5.
            float comes = start + (Apart * i), goes = comes + (2 * FlightTime);
            float into = Share(time, goes, FlightTime), outOf = Share(time, goes + FlightTime, FlightTime);
            // All is faded out just as the bet changes or the round restarts, so the jump back to
            // the beginning isn't seen.
            float leaves = Share(time, bet == 1 ? PressAt - HandTime : Length - HandTime, HandTime);
            var there = new Vector2(-Places[i].X, Places[i].Y);
            _wisps[i].Enabled = _coins[i].Enabled = i < bet;

            // What has gone in stays as a shadow of itself, so that both sides can be compared.
            Fly(_wisps[i], Places[i], into < 1 ? into : 0, into < 1 ? Share(time, comes, HandTime) : Spent * outOf * (1 - leaves));
            // A coin runs the wisp's path backwards, from 1 at the button to 0 at its own place.
            Fly(_coins[i], there, 1 - outOf, outOf > 0 ? 1 - leaves : 0);
        }
    }

    // On an arc between its own place and the middle of the button, which hides it.
    private static void Fly(Picture thing, Vector2 place, float toButton, float alpha)
    {
        // The factor 4 * t * (1 - t) is 0 at both ends and 1 halfway, so Arc is the height added
        // in the middle.
        thing.Position = (place * (1 - toButton)) + new Vector2(0, Arc * 4 * toButton * (1 - toButton));
        thing.Scale = 1 - (0.5f * toButton);
        thing.Alpha = alpha;
    }

    private static float Share(float time, float from, float length) => Math.Clamp((time - from) / length, 0, 1);
}
