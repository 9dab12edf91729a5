/*
 * Shows the calendar's week, month and countdown, and runs the collecting of presents from the
 * request to the flying goods. Created fills the leaves and subscribes to the countdown, which
 * fills them again when a present turns up while the window is open. Both the green button and the
 * close button lead to Collect, which sends the request, lets Unwrap open the boxes and stamp the
 * days, and then closes the window. _isCollecting guards that path, and _hold keeps a claim on the
 * player's counters. The window can go during the waits, so Exists is checked between steps.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.LiveEvents.Calendar;

/// <summary>The calendar on its nail. Its close button first collects the presents that wait.</summary>
public sealed class MarathonWindow : PanelWindow<MarathonWindow>
{
    private const float PanelHeight = 1748;
    private const int Dots = 3;
    private const float TimerMoves = 0.2f;
    private static readonly TimeSpan DotTime = TimeSpan.FromSeconds(0.45);
    private static readonly TimeSpan TimeToLook = TimeSpan.FromSeconds(1);

    /// <summary>
    /// The index is the key of the short reward that a leaf shows, 0 to 6.
    /// </summary>
    private readonly MarathonWindowShortDay[] _days = new MarathonWindowShortDay[7];
    private readonly MarathonMonth _month = new() { Place = (62, 1274, 836, 96) };
    private readonly Label _words = new("") { Font = Fonts.Heading, Place = (80, 1424, 800, 56) };
    private readonly Label _timer = new("") { Font = Fonts.CaptionOnPicture, FontSize = 42, Place = (40, 14, 680, 72) };
    private readonly Picture _wait = new(Pictures.HudCounter);
    private readonly Button _collect;
    /// <summary>
    /// Setting a new claim disposes the one before, and Destroyed disposes the last, so the
    /// counters are let go however the window ends.
    /// </summary>
    private readonly SerialDisposable _hold = new();
    [Inject] private readonly IMarathonService _marathon = null!;
    [Inject] private readonly IWindowManager _windows = null!;
    [Inject] private readonly Stage _stage = null!;
    private PlayerPanel? _counters;
    /// <summary>
    /// Set when Collect starts and cleared once Unwrap has stamped the days. Meanwhile a second
    /// Collect returns at once, clicks don't close the window and CountDown leaves the leaves as
    /// they are.
    /// </summary>
    private bool _isCollecting;

    public MarathonWindow()
        : base(PanelHeight, canClose: false, panel: Pictures.CalendarPanel)
    {
        Panel.Place = (60, 150, PanelWidth, PanelHeight);
        // The leaves must exist before Children is set, because the spread there copies the
        // array's entries.
        for (int day = 0; day < _days.Length; day++)
        {
            _days[day] = new MarathonWindowShortDay(isGreat: day == _days.Length - 1) { Place = MarathonWindowShortDay.PlaceOf(day) };
        }

        _wait.Add(_timer);
        Panel.Children =
        [
            // Cut off where the paper begins, as if it went on behind it.
            new Node
            {
                Place = (130, -154, 700, 183), Clips = true, Children = [new Picture(Pictures.CalendarCord) { Place = (0, 0, 700, 221) }],
            },
            new Picture(Pictures.CalendarView) { Place = (0, 100, PanelWidth, 352) },
            new Label(Texts.CalendarTitle) { Font = Fonts.Title, Place = (180, 36, 600, 100) },
            _words,
            new Picture(Pictures.ViewDusk) { Place = (76, 984, 808, 312) },
            _month,
            _wait,
            _collect = new Button(Buttons.Green.Large(), Texts.CommonCollect)
            {
                Place = (240, 1486, 480, 136), Pressed = () => Collect().Forget(),
            },
            .. _days,
            new Button(Buttons.Close) { Place = (876, 72, 124, 124), Pressed = Leave },
        ];
    }

    protected override (float Scale, float Seconds, Ease Ease) Entrance => (0, 0.3f, Ease.QuadOut);

    protected override (float Scale, float Seconds) Exit => (0, 0.3f);

    protected override bool IsOpenAtOnce => true;

    protected override void Created()
    {
        base.Created();
        ShowDays();
        _marathon.TimeOfNextUpdate.Subscribe(CountDown).AddTo(Lifetime);
    }

    protected override void Destroyed()
    {
        _hold.Dispose();
        base.Destroyed();
    }

    protected override void OnBlendClick()
    {
        if (!_isCollecting)
        {
            Close();
        }
    }

    private void ShowDays()
    {
        // Rewards with a key of 7 or more have no leaf and would run past the array.
        foreach (var (day, reward) in _marathon.ShortRewards.Where(day => day.Key < _days.Length))
        {
            _days[day].Show(reward);
        }

        // Today's leaf lies over its neighbours.
        _days.LastOrDefault(static day => day.IsWaiting)?.Raise();
        _month.Show(_marathon);
        Invite();
    }

    private void CountDown(TimeSpan left)
    {
        _timer.SetKey(Texts.CalendarTimer, StringFormatHelper.ConvertTimeToCountdown(left > TimeSpan.Zero ? left : TimeSpan.Zero));
        // Invite, called by ShowDays, enables the button, so a new present refreshes the leaves
        // once and not at every tick.
        if (_marathon.HasPresent && !_collect.Enabled && !_isCollecting)
        {
            // A new day has begun while the window was open, and brings a present.
            ShowDays();
        }
    }

    private void Leave()
    {
        if (_marathon.HasPresent)
        {
            Collect().Forget();
        }
        else
        {
            OnBlendClick();
        }
    }

    private void Invite()
    {
        bool hasPresent = _marathon.HasPresent;
        (_collect.Enabled, _collect.Interactable) = (hasPresent, true);
        MoveTimer(hasPresent ? 0 : 1);
        _words.SetKey(hasPresent ? Texts.CalendarTapCollect : Texts.CalendarTapClose);
    }

    // The timer makes room for the button, or takes its place.
    private void MoveTimer(float share)
    {
        // At share 0 the button is opaque and the timer small at 1612; at 1 the button is
        // invisible and the timer full size at 1540. Halfway, alpha is 0.5, the height 1576 and
        // the scale 0.89.
        _collect.Alpha = 1 - share;
        (_wait.Place, _wait.Scale) = ((100, float.Lerp(1612, 1540, share), 760, 100), float.Lerp(0.78f, 1, share));
    }

    private async Task Collect()
    {
        if (_isCollecting)
        {
            return;
        }

        (_isCollecting, _collect.Interactable) = (true, false);
        // ToArray fixes the list before the request goes out, so the boxes to open don't depend on
        // states that change with the answer.
        var great = _marathon.LongRewards.Values.Where(static day => day.State == MarathonRewardState.Rewarded)
            .OrderBy(static day => day.Day).ToArray();
        _counters = _stage.Find<PlayerPanel>();
        _hold.Disposable = _counters?.AwaitGoods();
        var request = _marathon.ReceiveRewards();
        await ShowDots(request);
        if (await request && Exists)
        {
            await Unwrap(great);
        }

        // Presents that couldn't be collected stay in the calendar.
        Close();
    }

    private async Task ShowDots(Task request)
    {
        string dots = "...";
        // Shows three dots first, then goes round through none, one and two. WhenAny doesn't throw
        // when the request fails; the failure comes out where Collect awaits it.
        for (int count = 0; !request.IsCompleted && Exists; count = (count + 1) % Dots)
        {
            _words.SetKey(Texts.CalendarTapReceive, dots);
            await Task.WhenAny(request, Task.Delay(DotTime, GameLoop.Current.RealTime));
            dots = new string('.', count);
        }
    }

    private async Task Unwrap(IEnumerable<CollectableMarathonReward> great)
    {
        List<(RewardItem Item, Vector2 From)> taken = [];
        _words.SetKey(Texts.CalendarTapGreat);
        IWindow? box = null;
        foreach (var present in great)
        {
            box = _windows.ForceShow(new MarathonBoxRewardWindow(present));
            await box.Closed();
            taken.AddRange(present.Goods.Select(item => (item, _month.PointOf(present))));
        }

        // The days are stamped when the last box has gone, so that the player sees it.
        await box.Gone();
        if (Exists)
        {
            _month.Show(_marathon);
        }

        // The filter runs lazily, so each day is tested only after the one before it is stamped.
        // If the leaves are destroyed midway, the rest are skipped.
        foreach (var day in _days.Where(static day => day is { Exists: true, IsWaiting: true }))
        {
            await day.Claim();
            // Claim changes only the state, so the goods are still there, and the leaf is back at
            // its normal size when its centre is measured.
            taken.AddRange(day.Present.Select(item => (item, day.ToWindow(day.Rectangle.Center))));
        }

        if (Exists)
        {
            // Not awaited, so the timer slides in while the goods fly. Invite then sets button and
            // words by what the service says now.
            _ = Motions.To(0, 1, TimerMoves, MoveTimer).OwnedBy(this).OnComplete(Invite);
            Carry(taken);

            // From here on the player may close the window.
            _isCollecting = false;
            await Task.Delay(TimeToLook, GameLoop.Current.RealTime);
        }
    }

    // The counters run to the final balance as soon as the first goods arrive, so all goods fly at the same time.
    private void Carry(List<(RewardItem Item, Vector2 From)> taken)
    {
        bool hasEnergy = taken.Exists(static goods => goods.Item.Type == ResourceType.Energy);
        if (_counters is { Exists: true } counters && (hasEnergy || taken.Exists(static goods => goods.Item.Type == ResourceType.Coins)))
        {
            // RiseAbove runs before the assignment disposes the claim from Collect, so the
            // counters are never without one in between. A window without an order counts as 0,
            // which puts them at 1.
            _hold.Disposable = counters.RiseAbove((Order ?? 0) + 1, hasEnergy, wasCovered: true);
            taken.ForEach(goods => counters.Fly(goods.Item, goods.From));
        }
    }
}
