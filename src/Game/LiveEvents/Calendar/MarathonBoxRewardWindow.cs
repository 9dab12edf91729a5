using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Rewards;

namespace HoardQuest.Game.LiveEvents.Calendar;

/// <summary>Unwraps one of the month's great presents. The window closes by itself after a moment.</summary>
public sealed class MarathonBoxRewardWindow : PrizeBoxWindow<MarathonBoxRewardWindow>
{
    private const float TimeToLook = 1.6f;

    public MarathonBoxRewardWindow(CollectableMarathonReward present)
        : base(Figures.CalendarPrize, Texts.CalendarBoxTitle, present.Goods, (Pictures.PoseCubAmazed, Pictures.PoseRaccoonAmazed)) =>
        Add(new Label(Texts.CalendarDay, present.Number) { Font = Words, Place = (240, 416, 600, 80) });

    private static FontStyle Words { get; } = Fonts.SmallButton with { Size = 54, BottomColor = new(0xFF, 0xC7, 0x2E) };

    protected override void HasOpened() => Motions.Sequence().Wait(TimeToLook).Call(() => Close()).OwnedBy(this);
}
