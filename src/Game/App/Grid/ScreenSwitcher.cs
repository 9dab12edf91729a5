/*
 * Moves the camera over a grid of screens, either after a swipe or through the MoveToSector
 * methods. Initialization has to supply the screens first; until then touches are ignored and
 * requests find no target. Update feeds the finger to a Swipe, TargetOf turns its direction into a
 * neighbouring screen, and IsMeant holds back swipes that shouldn't change it. Both ways end in
 * Move, which starts the glide, and then in Arrive, which makes the target the current screen.
 * While _isInTransition is true, further swipes and requests are dropped, not queued.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Touch;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Clouds;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;
using HoardQuest.Protocol.App;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.App.Grid;

/// <summary>Glides from screen to screen, when the player swipes or the game asks for it.</summary>
public sealed class ScreenSwitcher(Camera camera) : Node, ICameraMovementController
{
    /// <summary>Seconds from one screen to another.</summary>
    public const float SwitchDuration = 2;

    private const float LeastSwipe = 100;
    private const float EdgeForCollections = 150;

    /// <summary>
    /// The sectors that IsOpen still allows while the village is below unlockWheelNecessaryLevel.
    /// </summary>
    private static readonly HashSet<Point> BelowTheWheel = [new(2, 0), new(2, 2), new(4, 0), new(4, 2)];

    private readonly Swipe _swipe = new();
    private readonly ReactiveProperty<bool> _isInTransition = new(false);
    [Inject] private readonly MemCache _memCache = null!;
    [Inject] private readonly ISettingsRepository _settings = null!;
    [Inject] private readonly IAnalyticsController _analytics = null!;
    [Inject] private readonly GlobalEventsModel _events = null!;
    [Inject] private readonly DynamicFrames _frames = null!;
    [Inject] private readonly TouchHelper _touch = null!;
    [Inject] private readonly Touches _touches = null!;
    [Inject] private readonly Turns _turns = null!;
    [Inject] private readonly Log _log = null!;
    private IReadOnlyList<ScreenPositionParameters> _screens = [];
    private ScreenPositionParameters? _current;
    private bool _isFollowing;

    /// <summary>Raised when the view leaves the first screen for the second.</summary>
    public event Action<ScreenPositionParameters, ScreenPositionParameters>? OnMovingBegin;

    public Point CurrentSector => _current?.GridPosition ?? default;

    public string CurrentSectorName => _current?.Name ?? "";

    public bool IsInTransition
    {
        get => _isInTransition.Value;
        private set => _isInTransition.Value = value;
    }

    /// <summary>
    /// Stops swipes only: Update heeds it, but Move doesn't look at it, so the game itself can
    /// still change the screen.
    /// </summary>
    public bool LockTransaction { get; private set; }

    /// <summary>Whether closed clouds lie over everything, so that nobody sees the way from screen to screen.</summary>
    public bool IsHidden => Container!.TryResolve<ICloudsOverlayController>(out var clouds) && clouds.IsActive;

    public bool IgnoreLockers { get; set; }

    /// <summary>
    /// While this is set, IsOpen goes by it alone and the village level doesn't matter. An empty
    /// set closes every screen.
    /// </summary>
    public IReadOnlySet<Point>? AvailableGridPositions { get; set; }

    /// <summary>
    /// Without a name, it is enough that nothing glides. With one, the view must also rest on that
    /// screen, so an arrival elsewhere keeps the caller waiting.
    /// </summary>
    public Task Arrival(string? screen = null) =>
        _isInTransition.Until(isOnTheWay => !isOnTheWay && (screen is null || screen == CurrentSectorName));

    public void SetLockTransaction(bool value) => LockTransaction = value;

    public void Initialization(IReadOnlyList<ScreenPositionParameters> allScreens, ScreenPositionParameters currentScreen)
    {
        (_screens, _current) = (allScreens, currentScreen);
        _events.OnScreenSwitcherInitialized.OnNext(Unit.Default);
        camera.Position = currentScreen.RealPosition;
        // The value is usually false already, and setting Value would then notify nobody. OnNext
        // publishes it all the same, so an Arrival that waits for a named screen checks again, now
        // that _current is known.
        _isInTransition.OnNext(false);
    }

    public void MoveToSectorByName(string name) => Move(_screens.FirstOrDefault(screen => screen.Name == name));

    public void MoveToSectorByIndex(Point indexSector) => Move(_screens.FirstOrDefault(screen => screen.GridPosition == indexSector));

    public void MoveToSectorByDirection(Point direction) => MoveToSectorByIndex(CurrentSector + direction);

    /// <summary>Whether the player may go to this screen.</summary>
    public bool IsOpen(Point place)
    {
        if (AvailableGridPositions is { } available)
        {
            return available.Contains(place);
        }

        return !Container!.TryResolve<IVillageModel>(out var village)
            || village.Level >= _settings.GetSettings<MechanicsUnlockSettings>().unlockWheelNecessaryLevel
            || BelowTheWheel.Contains(place);
    }

    protected override void Created() => _turns.HoldWhile(_isInTransition).AddTo(Lifetime);

    protected override void Destroyed()
    {
        _isInTransition.OnCompleted();
        base.Destroyed();
    }

    protected override void Update()
    {
        if (_current is null || IsInTransition || LockTransaction || !_touch.GetTouch(out var finger, IgnoreLockers))
        {
            _isFollowing = false;
            return;
        }

        // For a finger that was down already, the swipe begins here. Measured from an old start, it would count at once.
        if (finger.Pressed || !_isFollowing)
        {
            _isFollowing = true;
            Begin(finger);
        }
        else if (_swipe.Follow(finger) && TargetOf(_swipe.Direction) is { } target && IsMeant(target))
        {
            Move(target);
        }
    }

    private void Begin(in Finger finger)
    {
        // Begin also lifts the lock of the last swipe, so it has to come before the Lock below.
        _swipe.Begin(finger.Position);
        foreach (var hit in _touches.HitsAt(finger.Position))
        {
            if (hit.Tag == ChunksSettings.SpinButtonTag)
            {
                _log.Info("[ScreenSwitcher]: <color=red>Detected blacklisted object under current touch. Blocking swiping!</color>");
                _swipe.Lock();
                return;
            }
        }
    }

    private ScreenPositionParameters? TargetOf(Vector2 direction)
    {
        // The aim lies √2 sectors away, as far as a diagonal neighbour. A move to the right from
        // (2, 2) aims at about (3.41, 2): a neighbour at (3, 1) has a squared distance of 1.17 and
        // beats staying, which comes to 2. The direction can't be zero here, because Follow has
        // just returned true.
        var aim = CurrentSector.ToVector2() + (Vector2.Normalize(direction) * MathF.Sqrt(2));
        var nearest = CurrentSector;
        float least = float.PositiveInfinity;
        foreach (var place in _current!.AccesScreen)
        {
            Consider(place);
        }

        // The current sector competes too. A swipe that points at no neighbour then yields the
        // place where the view already is, not the least distant wrong one.
        Consider(CurrentSector);
        return _screens.FirstOrDefault(screen => screen.GridPosition == nearest);

        void Consider(Point place)
        {
            float distance = Vector2.DistanceSquared(place.ToVector2(), aim);
            if (distance < least)
            {
                (nearest, least) = (place, distance);
            }
        }
    }

    /// <summary>
    /// The order matters: DisableAutospin acts on the machine, so a swipe that is too short or lies
    /// over a control is refused before it. Without a machine there is no swiping. The collection
    /// has a stricter rule when the last screen was another one: on a stage 1000 wide, the finger
    /// must have started right of x = 850.
    /// </summary>
    private bool IsMeant(ScreenPositionParameters target) =>
        _swipe.Travel > LeastSwipe
        && (IgnoreLockers || !IsOverControl())
        && Container!.TryResolve<ISlotGameController>(out var machine) && machine.DisableAutospin()
        && (target.Name != ChunksSettings.Collection
            || _memCache.LastChunk is null or { Name: ChunksSettings.Collection }
            || _swipe.Start.X > Stage.Width - EdgeForCollections);

    // Whatever doesn't lie on one of the screens belongs to the interface in front of them.
    private bool IsOverControl()
    {
        // Looks under the finger's present position, not where the swipe began. A single hit on
        // the interface is enough, and no hit at all leaves the swipe free.
        foreach (var hit in _touches.HitsAt(_touches.Position))
        {
            if (TouchHelper.IsControl(hit) || hit.FindAbove<ChunkScreen>() is null)
            {
                return true;
            }
        }

        return false;
    }

    private void Move(ScreenPositionParameters? target)
    {
        if (IsInTransition || target is null || _current is not { } left || target == left || !IsOpen(target.GridPosition))
        {
            return;
        }

        // The albums stand beside each of the other screens. The view starts at those next to the target, so it passes no other screen.
        if (_screens.FirstOrDefault(screen => screen.Name == left.Name && screen.AccesScreen.Contains(target.GridPosition)) is { } room)
        {
            // Shifts the camera by the distance between the two screens of the same name, so it
            // keeps its place relative to the screen.
            camera.Position += room.RealPosition - left.RealPosition;
            left = room;
        }

        _touches.Cancel();
        OnMovingBegin?.Invoke(left, target);
        camera.Goal = target.RealPosition;
        IsInTransition = true;
        _frames.TargetFrameRate = DynamicFrames.Moving;
        Motions.To(camera.Position, target.RealPosition, IsHidden ? 0 : SwitchDuration, place => camera.Position = place)
            .SetEase(Ease.CubicOut).OwnedBy(this).OnComplete(() => Arrive(target));
    }

    private void Arrive(ScreenPositionParameters reached)
    {
        _frames.TargetFrameRate = DynamicFrames.Resting;
        // Has to come before _current is replaced, since it reads the name of the screen that was
        // left.
        _analytics.LogAppEvent(AnalyticsAppEvent.ScreenChanged, ("prev_screen", _current!.Name), ("cur_screen", reached.Name));
        camera.Goal = null;
        _current = _memCache.LastChunk = reached;
        // Comes last because subscribers are told at once: Arrival compares CurrentSectorName in
        // that moment and would still see the old screen if _current were set later.
        IsInTransition = false;
    }
}
