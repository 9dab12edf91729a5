/*
 * Runs the menu drawer: its handle, panel, dark background and entries. Toggle is the one way in
 * and out; it flips IsOpened at once and starts a motion that feeds Slide, and Rest tidies up when
 * the motion ends. Before each opening ShowItems rebuilds the entries from MenuItemConfigurator
 * and fits the panel to them. Choosing an entry or signing in goes through Shut first, and goes on
 * only if the drawer is still shut afterwards and the player may leave. Created has to run before
 * the first Toggle, as it makes the configurator.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.Calendar;
using HoardQuest.Game.Menu.Connect;
using HoardQuest.Game.Player;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Wheel;
using R3;

namespace HoardQuest.Game.Menu.Drawer;

/// <summary>The menu: a drawer at the left edge of every screen.</summary>
public sealed class MenuViewController : Node
{
    private const float ToggleAnimDuration = 0.3f;
    private const float PanelWidth = 484;
    private const float PanelBottom = 1908;
    private const float HandleWay = 474;
    private const float RoomAbove = 34;
    private const float RoomBelow = 54;
    private const float ItemsLeft = 22;
    /// <summary>
    /// Room for the sign-in entry: with RoomAbove it makes 180, which is that entry's top at 30,
    /// its height of 136 and a spacing of 14.
    /// </summary>
    private const float RewardRoom = 146;
    private const float NoteFadeTime = 0.5f;
    private const float NoteTime = 2;
    private const float HandleFadeTime = 0.2f;

    private static readonly ButtonStyle HandleStyle =
        new(Pictures.MenuHandle, Pictures.MenuHandle, Pictures.MenuHandle) { Sinks = 0, FaceIsHigher = 0 };

    private readonly TouchArea _background = new()
    {
        Anchor = Anchor.Stretch, Enabled = false, Alpha = 0,
        Children = [new ColorRect(Inks.Dim) { Anchor = Anchor.Stretch }],
    };

    private readonly Picture _arrow = new(Pictures.IconArrow) { Width = 36, Height = 36, X = 28 };
    private readonly Button _handle;
    private readonly Picture _panel = new(Pictures.MenuPanel) { Enabled = false, TakesTouch = true };
    private readonly Column _items = new() { Anchor = Anchor.TopLeft, Pivot = new(0, 1), X = ItemsLeft, Y = -RoomAbove, Spacing = 14 };
    private readonly FacebookMenuItemView _signIn = new() { Place = (24, 30, 412, 136) };
    private readonly Node _copied;
    private readonly float _handleX;
    /// <summary>
    /// Holds the turns from the start of an opening until the drawer has come to rest shut. A new
    /// value disposes of the old one, so reopening halfway leaves just one hold.
    /// </summary>
    private readonly SerialDisposable _hold = new();
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly CopyUIDHelper _copyHelper = null!;
    [Inject] private readonly DynamicFrames _frames = null!;
    [Inject] private readonly Turns _turns = null!;
    private MenuItemConfigurator _configurator = null!;
    private MenuActions? _actions;
    private Motion? _slide;
    private Motion? _note;
    /// <summary>
    /// How far the drawer is out, from 0 (shut) to 1 (open). It can lie in between while IsOpened
    /// already tells the goal.
    /// </summary>
    private float _share;

    public MenuViewController()
    {
        Anchor = Anchor.Stretch;
        _handle = new Button(HandleStyle, new Picture(Pictures.IconMenu) { Width = 56, Height = 56, X = -16 }, _arrow)
        {
            Place = (-12, 1606, 120, 101), TouchMargin = 12, Pressed = () => Toggle(),
        };
        _handle.Add(new MarathonBadge { Place = (76, -20, 56, 56) });
        // Read after Place is set, as this is the resting position that Slide adds to.
        _handleX = _handle.X;
        _copied = new Picture(Pictures.HudCounter)
        {
            Place = (112, 1582, 420, 92),
            Unit = 0.95f,
            Alpha = 0,
            Children =
            [
                new Picture(Pictures.IconCheck) { Place = (26, 18, 54, 54) },
                new Label(Texts.MenuCopiedLabel) { Font = Fonts.Counter, FontSize = 38, Place = (92, 18, 300, 56) },
            ],
        };
        _panel.Children = [_items, _signIn];
        _signIn.Clicked += () => SignIn().Forget();
        Children = [_copied, _background, _handle, _panel];
        _background.Clicked += () => Shut().Forget();
    }

    public bool IsOpened { get; private set; }

    /// <summary>Slides the drawer out, unless the slot machine is busy or the wheel turns, or in again.</summary>
    public bool Toggle()
    {
        // The wheel may begin to turn when the drawer is out already. It then waits for the player to take the prize behind it.
        if (!IsOpened && !MayLeave())
        {
            return false;
        }

        if (IsOpened)
        {
            // Shutting the drawer counts as a click for the copy helper, whose callback is
            // ShowNote.
            _copyHelper.Click();
        }
        else
        {
            _hold.Disposable = _turns.Hold();
            ShowItems();
        }

        IsOpened = !IsOpened;
        _audio.PlaySound(Sounds.DrawerSlide);
        _frames.TargetFrameRate = DynamicFrames.Moving;
        (_background.Enabled, _panel.Enabled) = (true, true);
        // The new motion starts from the current share, so a drawer that is turned round halfway
        // goes back from there without a jump. Background and panel are enabled in both
        // directions, so that they can be seen sliding in too.
        _slide?.Kill();
        _slide = Motions.To(_share, IsOpened ? 1 : 0, ToggleAnimDuration, Slide).OwnedBy(this).OnComplete(Rest);
        return true;
    }

    protected override void Created()
    {
        _configurator = Container!.Create<MenuItemConfigurator>();
        _copyHelper.UIDCopiedCallback = ShowNote;
        _hold.AddTo(Lifetime);
        if (Container.TryResolve<SlotGameModel>(out var machine) && Container.TryResolve<IWheelModel>(out var wheel))
        {
            // Attacks, raids, sieges and what the wheel brings need the whole screen, and the menu wouldn't open meanwhile.
            machine.IsWaiting
                .CombineLatest(wheel.WheelIsSpinning, static (waiting, turns) => turns || waiting != SlotGameModel.WaitingType.None)
                .DistinctUntilChanged().Subscribe(StandBack).AddTo(Lifetime);
        }
    }

    protected override void Destroyed() => _configurator.Dispose();

    /// <summary>
    /// Needs a slot machine controller; without one the drawer can't open. A missing wheel counts
    /// as standing still. DisableAutospin is called on every check, even if the wheel then forbids
    /// leaving, so this is more than a plain query.
    /// </summary>
    private bool MayLeave() =>
        Container!.TryResolve<ISlotGameController>(out var machine) && machine.DisableAutospin()
        && !(Container.TryResolve<IWheelModel>(out var wheel) && wheel.WheelIsSpinning.Value);

    private void StandBack(bool isAway)
    {
        _handle.Touchable = !isAway;
        _handle.FadeTo(isAway ? 0 : 1, HandleFadeTime).OwnedBy(_handle);
    }

    private void ShowItems()
    {
        _items.DestroyChildren();
        // Made at the first opening and then kept; the configurator's entries are made anew each
        // time.
        _actions ??= Container!.Create<MenuActions>(_handle, (Func<bool>)MayLeave);
        foreach (var group in _configurator.CreateItems(_actions, ShowItems)
            .GroupBy(static item => item.Group).OrderBy(static group => group.Key))
        {
            _items.Add(new MenuGroupView(group.Key, [.. group.Select(CreateItem)]));
        }

        _signIn.Draw();
        // The sign-in entry sits above the groups and takes room only while it is enabled.
        float above = _signIn.Enabled ? RoomAbove + RewardRoom : RoomAbove;
        _items.Y = -above;
        float height = _items.Height + above + RoomBelow;
        // The bottom edge stays fixed and the panel grows upwards. Groups 900 high with the
        // sign-in entry give 900 + 180 + 54 = 1134, so the top lies at 774.
        _panel.Place = (0, PanelBottom - height, PanelWidth, height);
        // Setting Place has put the panel where it belongs when fully out. This brings it back to
        // the current share, which matters as the list may also be rebuilt while the drawer is
        // shut or moving.
        Slide(_share);
    }

    private MenuItemView CreateItem(MenuItemData data)
    {
        MenuItemView item = new(data);
        item.Chosen += chosen => Follow(chosen).Forget();
        return item;
    }

    private async Task Follow(MenuItemData item)
    {
        // The action is dropped if the drawer was drawn out again during the slide or leaving has
        // become impossible.
        if (item.KeepsMenuOpen || await ShutInTheDark())
        {
            item.OnButtonClick();
        }
    }

    // The screen stays dark until the window that the player has chosen darkens it itself.
    private async Task<bool> ShutInTheDark()
    {
        // The using removes the dusk whichever way Shut ends, also if it returns false at once.
        using var dusk = Insert(0, new Dusk());
        return await Shut();
    }

    private async Task SignIn()
    {
        if (await ShutInTheDark())
        {
            await Container!.Create<FacebookLinkForRewardStrategy>().Link();
        }
    }

    /// <summary>
    /// Shuts the drawer. False if the player can't leave now, or if it was shut already or has been drawn out again meanwhile.
    /// </summary>
    private async Task<bool> Shut()
    {
        // The second half of a double click finds it on its way in, and would draw it out again.
        if (!IsOpened || !Toggle())
        {
            return false;
        }

        // IsOpened is checked again after the wait because the handle may have been used during
        // the slide.
        await _slide!;
        return !IsOpened && MayLeave();
    }

    private void Slide(float share)
    {
        // X is the panel's centre: -242 when shut, 0 halfway and 242 when open, where the left
        // edge meets the screen's.
        _share = share;
        _panel.X = (PanelWidth / 2) - (PanelWidth * (1 - share));
        _handle.X = _handleX + (HandleWay * share);
        _arrow.Rotation = 180 * share;
        _background.Alpha = share;
    }

    /// <summary>
    /// Runs at the end of a slide, since background and panel must stay enabled until they are out
    /// of sight. The frame rate drops only when the drawer is shut.
    /// </summary>
    private void Rest()
    {
        (_background.Enabled, _panel.Enabled) = (IsOpened, IsOpened);
        _frames.TargetFrameRate = IsOpened ? DynamicFrames.Moving : DynamicFrames.Resting;
        if (!IsOpened)
        {
            _hold.Disposable = null;
        }
    }

    private void ShowNote()
    {
        // Ends a note that is still showing, so that two sequences don't fight over its alpha. The
        // fade out names its start because the note isn't at 1 yet when the sequence is built.
        _note?.Kill();
        _note = Motions.Sequence()
            .Append(_copied.FadeTo(1, NoteFadeTime))
            .Wait(NoteTime)
            .Append(_copied.FadeTo(0, NoteFadeTime, from: 1))
            .OwnedBy(this);
    }
}
