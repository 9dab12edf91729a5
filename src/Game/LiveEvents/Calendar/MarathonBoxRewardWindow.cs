/*
 * Sets up a prize box for one calendar present and hands its picture, title, day and goods to the
 * base class. The overrides give the base its timings, spin the prize, and close the window one
 * second after HasOpened is called.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Rewards;

namespace HoardQuest.Game.LiveEvents.Calendar;

/// <summary>Unwraps one of the month's great presents. The window closes by itself after a moment.</summary>
public sealed class MarathonBoxRewardWindow(CollectableMarathonReward present) : PrizeBoxWindow<MarathonBoxRewardWindow>(
    Figures.CalendarPrize,
    Texts.CalendarBoxTitle,
    new Label(Texts.CalendarDay, present.Number) { Font = Words, Place = (240, 416, 600, 80) },
    present.Goods,
    (Pictures.PoseCubAmazed, Pictures.PoseRaccoonAmazed))
{
    private const float TimeToLook = 1;
    private const int HalfTurns = 4;
    private const float HalfTurnTime = 0.175f;

    private static readonly FontStyle Words = Fonts.SmallButton with { Size = 54, BottomColor = new(0xFF, 0xC7, 0x2E) };

    protected override (float First, float Apart) Throws => (0, 0.3f);

    protected override float BurstsAfter(int goods) => 1.75f;

    protected override void Turn(Node prize)
    {
        var turns = Motions.Sequence();
        for (int i = 0; i < HalfTurns; i++)
        {
            // Four half turns of 0.175 seconds make two full turns in 0.7 seconds. The remainder
            // brings the last angle, 720, back to 0, so the prize ends upright.
            turns.Append(Motions.To(i * 180, (i + 1) * 180, HalfTurnTime, angle => prize.Rotation = angle % 360));
        }

        turns.OwnedBy(this);
    }

    protected override void HasOpened() => Motions.Wait(TimeToLook, () => Close()).OwnedBy(this);
}
