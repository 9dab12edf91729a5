/*
 * Shows the calendar and one of its prizes on days chosen to bring out different states.
 * Calendar.Open binds the scene's Month as the calendar service and then calls Show; subclasses
 * override Month to move the day, or Show to click something or open another window.
 * SampleCalendar reads its rewards from the tuning files and works out their states once, in its
 * constructor.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Widgets;
using HoardQuest.Gallery.Foundation;
using HoardQuest.Gallery.Rewards;
using HoardQuest.Game;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.Calendar;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Gallery.LiveEvents;

/// <summary>A calendar as the game ships it, some days into its month.</summary>
internal sealed class SampleCalendar : IMarathonService
{
    /// <param name="day">Today, counted from 1.</param>
    /// <param name="village">The village whose presents it brings.</param>
    /// <param name="isTaken">Today's present is taken already.</param>
    /// <param name="isEnabled">The player has a calendar.</param>
    public SampleCalendar(int day, int village = 1, bool isTaken = false, bool isEnabled = true)
    {
        var settings = SampleEvents.Read<MarathonSettings>();
        Enabled = new ReactiveProperty<bool>(isEnabled);
        LongMarathonProgress = day;
        // The short list counts from 0 and starts over every seven days, so the day is folded into
        // 1 to 7: day 11 gives (10 % 7) + 1 = 4, and day 14 gives 7, not 0.
        ShortRewards = settings.ShortMarathon.Levels[village].DaysRewardListId.Index()
            .ToDictionary(static entry => entry.Index, entry => Make(entry.Index, entry.Item, ((day - 1) % 7) + 1));
        // The long list's keys are numbers written as text and are compared with the unfolded day,
        // so on day 11 the key 10 is today's.
        LongRewards = settings.LongMarathon.Levels[village].DayRewards
            .ToDictionary(static entry => int.Parse(entry.Key), entry => Make(int.Parse(entry.Key), entry.Value, day));

        // An entry belongs to day index + 1. With today = 4, entries 0 to 2 are Claimed, entry 3
        // is Rewarded, or Claimed if isTaken is set, and later ones are Common.
        CollectableMarathonReward Make(int index, string reward, int today) => new(
            index,
            index + 1 < today || (isTaken && index + 1 == today)
                ? MarathonRewardState.Claimed
                : index + 1 == today ? MarathonRewardState.Rewarded : MarathonRewardState.Common,
            RewardHelper.GetGoods(reward, Gifts.Shipped));
    }

    public IReadOnlyDictionary<int, CollectableMarathonReward> ShortRewards { get; }

    public IReadOnlyDictionary<int, CollectableMarathonReward> LongRewards { get; }

    public ReadOnlyReactiveProperty<bool> Enabled { get; }

    /// <summary>
    /// One waiting present in either list is enough, and Enabled plays no part.
    /// </summary>
    public bool HasPresent => ShortRewards.Values.Concat(LongRewards.Values).Any(static day => day.State == MarathonRewardState.Rewarded);

    public int LongMarathonProgress { get; }

    public ReadOnlyReactiveProperty<TimeSpan> TimeOfNextUpdate { get; } = new ReactiveProperty<TimeSpan>(new TimeSpan(13, 5, 9));

    public Task Init() => Task.CompletedTask;

    /// <summary>
    /// The exception sits in the task, so it surfaces on await and not at the call.
    /// </summary>
    public Task<IWindow> ShowWindow() => Task.FromException<IWindow>(new NotSupportedException());

    /// <summary>
    /// Reports success but changes no state, so HasPresent stays as it was.
    /// </summary>
    public Task<bool> ReceiveRewards() => Task.FromResult(true);
}

/// <summary>Today's present waits.</summary>
public class Calendar : WindowScene
{
    public override double At => 1;

    private protected virtual SampleCalendar Month => new(day: 11);

    protected override void Open(GameSystems systems)
    {
        systems.Container.Bind<IMarathonService>().FromInstance(Month);
        systems.Container.Bind<IWindowManager>().FromInstance(Windows);
        systems.Container.Bind<IAudioManager>().To<AudioManager>();
        Show();
    }

    protected virtual void Show() => Windows.Show(new MarathonWindow());
}

/// <summary>The first day shines at the sheet's edge.</summary>
public sealed class CalendarFirstDay : Calendar
{
    private protected override SampleCalendar Month => new(day: 1);
}

/// <summary>Late in the month, in the richest village. The player asks what the last present holds.</summary>
public sealed class CalendarLimits : Calendar
{
    private protected override SampleCalendar Month => new(day: 28, village: 19);

    protected override void Show()
    {
        var window = Windows.Show(new MarathonWindow());
        window.FindAll<Button>().Last(static button => button.Caption is null && button.Look != Buttons.Close).Click();
    }
}

/// <summary>The player asks what the next great present holds.</summary>
public sealed class CalendarQuestion : Calendar
{
    protected override void Show()
    {
        var window = Windows.Show(new MarathonWindow());
        // ElementAt counts from 0, so this is the second button that has no caption and isn't the
        // close button.
        window.FindAll<Button>().Where(static button => button.Caption is null && button.Look != Buttons.Close).ElementAt(1).Click();
    }
}

/// <summary>Today's day is being stamped.</summary>
public sealed class CalendarStamp : Calendar
{
    public override double At => 1.05;

    private protected override SampleCalendar Month => new(day: 14);

    protected override void Show()
    {
        var window = Windows.Show(new MarathonWindow());
        window.FindAll<Button>().First(static button => button.Caption?.Key == Texts.CommonCollect).Click();
    }
}

/// <summary>There is nothing left to take today.</summary>
public sealed class CalendarTaken : Calendar
{
    /// <summary>
    /// Day 21 is the seventh of its week, so isTaken leaves short entries 0 to 6 Claimed and
    /// nothing Rewarded in either list.
    /// </summary>
    private protected override SampleCalendar Month => new(day: 21, isTaken: true);
}

/// <summary>One of the month's great presents.</summary>
public sealed class CalendarPrize : Calendar
{
    public override double At => 2.2;

    /// <summary>
    /// Key 29 belongs to day 30, so its state is Rewarded. This calendar is separate from the one
    /// that Open binds, which keeps the base class's day 11.
    /// </summary>
    protected override void Show() => Windows.Show(new MarathonBoxRewardWindow(new SampleCalendar(day: 30, village: 19).LongRewards[29]));
}
