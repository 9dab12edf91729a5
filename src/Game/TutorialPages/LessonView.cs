using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Tutorials;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.TutorialPages;

/// <summary>
/// What a lesson shows above the game, step by step. When the lesson ends, all methods that still wait throw. A window that opens in
/// between comes first: the lesson steps back until that window is closed.
/// </summary>
public sealed class LessonView : TutorialPageView
{
    private const int LookAgain = 50;

    /// <summary>Seconds after which a control that the player is to use, but can't see, is given up.</summary>
    private const float Patience = 15;

    /// <summary>Seconds in which the screen grows dark while the lesson's window closes and takes its own dimming along.</summary>
    private const float StaysDark = 0.1f;

    private const float HandMoveTime = 1;
    private const float HandRestTime = 1;

    /// <summary>How dark the screen is while the player has to find something on it.</summary>
    private const float HalfDark = 0.6f;

    private readonly TaskCompletionSource<string> _end = new();
    private readonly List<Node> _free = [];
    private readonly HashSet<IWindow> _inTheWay = [];
    [Inject] private readonly IWindowManager _windows = null!;
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly Touches _touches = null!;
    [Inject] private readonly Stage _stage = null!;
    private FingerPointer? _hand;
    private HandPlace? _handPlace;
    private (Vector2 Position, float Rotation)? _lastHand;
    private float _handWay;
    private Motion? _way;
    private float _missedFor;

    /// <summary>The window that the lesson is about. For any other window the lesson steps back.</summary>
    public IWindow? Window { get; set; }

    /// <summary>Whether the lesson has been called off, because this view is gone or the player can't see the control to use.</summary>
    public bool IsCalledOff => _end.Task.IsCompleted;

    /// <summary>The control that the player is to use now.</summary>
    public Node? Pointed { get; private set; }

    /// <summary>Whether the player has learned everything, and the lesson only waits for a response.</summary>
    public bool IsAside { get; private set; }

    /// <summary>Done when the last step's bubble and dimming are gone. The next step and the end of the lesson wait for that.</summary>
    public Task Cleared { get; private set; } = Task.CompletedTask;

    /// <summary>Seconds in which the screen grows dark.</summary>
    private float DimTime => Window is { ActivatableState: ActivatableState.ToInactive } ? StaysDark : FadeInDuration;

    /// <summary>Says something, and waits until the player has pressed the bubble's button.</summary>
    /// <param name="message">What there is to read.</param>
    /// <param name="about">What stays clear of the dimmed screen; without it nothing is dimmed.</param>
    /// <param name="look">How it is said.</param>
    /// <param name="point">Points at what is meant, together with the words.</param>
    public async Task Tell(TextKey message, Node? about = null, LessonLook? look = null, Func<PointerController>? point = null)
    {
        await (about is null ? Wait(Cleared) : StayDark());
        TaskCompletionSource read = new();
        var arrow = point?.Invoke();
        Appear(message, about, look, () => read.TrySetResult());
        await Wait(read.Task);
        if (arrow is not null)
        {
            Unpoint(arrow);
        }

        Cleared = Disappear();
    }

    /// <summary>Lets the player use a control although the screen is locked, and shows where it is, until the step is done.</summary>
    /// <param name="done">Ends the step.</param>
    /// <param name="control">What the player is to use.</param>
    /// <param name="message">What there is to say about it.</param>
    /// <param name="look">How it is shown.</param>
    public async Task Let(Task done, Node control, TextKey? message = null, LessonLook? look = null)
    {
        look ??= new();
        await (look.Dims ? StayDark() : Wait(Cleared));
        Pointed = control;
        (_hand, _handPlace) = (null, look.Hand);
        if (look.HasHand)
        {
            ShowHand(look.HandAfter, look.HandMoves && _lastHand is not null).Forget();
        }

        Appear(message, look.Dims ? control : null, look);
        if (look.IsSeenFirst)
        {
            await Wait(Task.WhenAny(done, Rest(FadeInDuration)));
        }

        Free(control);
        await Wait(done);
        Pointed = null;
        LockAgain();
        if (_hand is { } hand)
        {
            (_hand, _lastHand) = (null, (hand.Position, hand.Rotation));
            Unpoint(hand);
        }

        Cleared = Disappear();
    }

    /// <summary>The same for a button that only has to be pressed.</summary>
    public async Task Press(Button button, TextKey? message = null, LessonLook? look = null)
    {
        TaskCompletionSource pressed = new();
        button.Clicked += Note;
        try
        {
            await Let(pressed.Task, button, message, look);
        }
        finally
        {
            button.Clicked -= Note;
        }

        void Note() => pressed.TrySetResult();
    }

    /// <summary>Says what there is to do, and leaves it to the player how to do it.</summary>
    public async Task LetRead(Task done, TextKey message, LessonLook? look = null)
    {
        await Wait(Cleared);
        Appear(message, null, look);
        Blend.Close();
        Darken(HalfDark, DimTime);
        await Wait(done);
        Cleared = Disappear();
    }

    /// <summary>Waits until the last step's bubble is gone. If that step has dimmed the screen, it stays so for the next one.</summary>
    public Task StayDark()
    {
        if (Blend.Alpha > 0)
        {
            Darken(1, StaysDark);
        }

        return Wait(Cleared);
    }

    /// <summary>Opens the window that the lesson is about, and waits until the player has closed it.</summary>
    public Task Open(IWindow window)
    {
        window.Canvas.UsableUnderBlockers = true;
        Window = window;
        return Wait(_windows.Show(window, Container).Closed());
    }

    /// <summary>Steps aside: until the condition holds, the player may use everything in this part of the screen.</summary>
    public async Task LetPlay(Node part, Func<bool> condition)
    {
        Free(part);
        await Until(condition);
        LockAgain();
    }

    /// <summary>Waits for the task, and throws if the lesson ends before it.</summary>
    public async Task Wait(Task task)
    {
        await Task.WhenAny(task, _end.Task);
        if (_end.Task.IsCompleted)
        {
            throw new OperationCanceledException(await _end.Task);
        }

        await task;
    }

    /// <summary>Waits for a response at the end of a lesson. The player has learned everything by then and is free to go on.</summary>
    public Task WaitAside(Task response)
    {
        IsAside = true;
        Parent?.Find<TutorialLocker>()?.Destroy();
        return Wait(response);
    }

    /// <summary>Lets the player look at something for so many seconds.</summary>
    public Task Rest(float seconds) => Wait(Task.Delay(TimeSpan.FromSeconds(seconds), GameLoop.Current.RealTime));

    public Task Until(Func<bool> condition) => Wait(AsyncHelper.WaitUntilAsync(() => _end.Task.IsCompleted || condition(), LookAgain));

    public bool IsInSight(Node control) => control.IsOn && Rectangle.Contains(this.BoundsOf(control).Center);

    /// <summary>Adds a node over a part of the screen that is no control of its own, so that the lesson can refer to it.</summary>
    public Node Mark(Place place) => Foreground.Add(new Node { Place = place });

    /// <summary>Lets the player use something although the lesson lies above it.</summary>
    public void Free(Node node)
    {
        node.UsableUnderBlockers = true;
        _free.Add(node);
        foreach (var thing in node.FindAll<ClickListener>())
        {
            thing.IgnoreLockers = true;
        }
    }

    protected override void InitPage(Action callback) => callback();

    protected override void ClosePage(Action callback) => callback();

    protected override void Created()
    {
        base.Created();

        // A finger that is down already was meant for what was there before.
        _touches.Cancel();
        _windows.WindowOpenedEvent += StepBack;
        _windows.WindowClosedEvent += ComeBack;
    }

    // A lesson about something that is gone, or on another screen, would keep the player from everything else.
    protected override void Update()
    {
        _missedFor = Pointed is { } shown && !IsInSight(shown) && _inTheWay.Count == 0 ? _missedFor + GameLoop.Current.RealDelta : 0;
        if (_missedFor > (Pointed is { Exists: true } ? Patience : 1))
        {
            _end.TrySetResult($"There is no {Pointed} to be used.");
        }
    }

    protected override void LateUpdate() => PlaceHand();

    protected override void Destroyed()
    {
        base.Destroyed();
        _windows.WindowOpenedEvent -= StepBack;
        _windows.WindowClosedEvent -= ComeBack;
        LockAgain();
        _end.TrySetResult("It was closed.");
    }

    private async Task ShowHand(Task? after, bool moves)
    {
        var control = Pointed;
        if (after is not null)
        {
            await after;
        }

        if (Exists && Pointed is { } target && target == control)
        {
            FingerPointer hand = new();
            Point(target, _hand = hand);
            _handWay = moves ? 0 : 1;
            if (moves)
            {
                _ = Motions.Sequence()
                    .Wait(FadeInDuration)
                    .Append(Motions.To(0, 1, HandMoveTime, way => _handWay = way).SetEase(Ease.CubicInOut))
                    .Wait(HandRestTime)
                    .OwnedBy(hand).OnComplete(() => Unpoint(hand));
            }

            PlaceHand();
        }
    }

    // The control may still be on its way to its place.
    private void PlaceHand()
    {
        if (_hand is { } hand && Pointed is { IsOn: true } control)
        {
            var area = this.BoundsOf(control);
            var place = _handPlace ?? HandPlace.For(area, Rectangle);
            var from = _lastHand ?? default;
            hand.Taps = _handWay == 1;
            (hand.Position, hand.Rotation) =
                (Vector2.Lerp(from.Position, place.On(area), _handWay), MathHelper.Lerp(from.Rotation, -place.Turn, _handWay));
        }
    }

    private void LockAgain()
    {
        foreach (var node in _free)
        {
            node.UsableUnderBlockers = false;
        }

        _free.Clear();
    }

    private void StepBack(IWindow window)
    {
        if (window != Window)
        {
            window.Canvas.UsableUnderBlockers = true;
            _inTheWay.Add(window);
            GiveWay();
        }
    }

    private void ComeBack(IWindowResult result)
    {
        _inTheWay.Remove(result.Window);
        GiveWay();
    }

    // The lesson fades out. If it vanished at once, the screen would be bright until the window has dimmed it again.
    private void GiveWay()
    {
        bool isFree = Touchable = _inTheWay.Count == 0;
        Visible = true;
        _way?.Kill();
        _way = this.FadeTo(isFree ? 1 : 0, FadeOutDuration).OwnedBy(this).OnComplete(() => Visible = isFree);
    }

    private void Appear(TextKey? message, Node? clear, LessonLook? look, Action? ok = null)
    {
        look ??= new();
        if (clear is not null)
        {
            Blend.Frame(clear);
            Darken(1, look.DimTime ?? DimTime);
        }

        if (message is { } text)
        {
            Say(text, about: look.Top is null ? clear : null, ok is null ? null : () =>
            {
                // An earlier press may be meant for what lies behind the message.
                if (MessageView.Alpha == 1)
                {
                    ok();
                }
            });
            MessageView.Rise = look.Rise;
            MessageView.IsFramed = look.IsFramed;
            MessageView.Mood = look.Mood ?? Pictures.GuideHappy;
            MessageView.Y = look.Top is { } top ? (Stage.Height / 2) - top - (MessageView.Height / 2) : MessageView.Y;
            Show(MessageView);
            _audio.PlaySound(Sounds.BubbleSpeaks);
        }
    }

    private void Darken(float darkness, float seconds)
    {
        Fade(darkness, seconds, Blend);
        _stage.Foreground.Find<Dusk>()?.Lift(seconds);
    }

    private async Task Disappear()
    {
        MessageView.OnOk = null;
        await Hide(Blend, MessageView);
    }
}
