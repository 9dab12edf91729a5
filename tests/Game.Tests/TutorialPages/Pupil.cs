using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.App;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Duel;
using HoardQuest.Game.Duel.Arena;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.ScreenButtons;
using HoardQuest.Game.TutorialPages;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village.Raid;
using HoardQuest.Game.Village.Visits;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Tests.TutorialPages;

/// <summary>A new player who does nothing but what the pages of the tutorial show, and closes what opens in between.</summary>
internal sealed class Pupil(PlayedGame game)
{
    private const double Glance = 0.25;

    private const int Patience = 12;

    private const int LooksAtWindow = 3;

    private const double WordsPerSecond = 3;

    private readonly HashSet<string> _seen = [];
    private (string? Page, Node? Pointed, string Words) _sight;
    private IWindow? _window;
    private string? _page;
    private int _looks;
    private int _idle;

    /// <summary>Raised when a pupil who <see cref="Reads"/> has read something new, before the pupil answers it.</summary>
    public event Action<string>? Sees;

    /// <summary>Raised when the pupil has finished a page.</summary>
    public event Action<string>? Learned;

    /// <summary>The pages that the pupil was shown.</summary>
    public IReadOnlyCollection<string> Seen => _seen;

    /// <summary>Whether the pupil takes the time to read everything before doing what it says.</summary>
    public bool Reads { get; init; }

    /// <summary>The size of the game's window in pixels. The pupil can only press whole pixels.</summary>
    public Point Window { get; init; } = new((int)Stage.Width, (int)Stage.Height);

    private string? Place => game.Stage.Scene is MainScene { Switcher: var screens }
        ? $"{screens.CurrentSectorName}, {game.Container.Resolve<SlotGameModel>().IsWaiting.Value}"
        : game.Stage.Scene?.Name;

    private ITutorialManager Tutorials => game.Game.Container.Resolve<ITutorialManager>();

    /// <summary>Follows the pages until this one is finished.</summary>
    public void LearnUntil(string page, double seconds) => LearnUntil(() => Tutorials.IsPageFinished(page), seconds, $"'{page}' is over");

    /// <summary>Follows the pages until the condition holds.</summary>
    public void LearnUntil(Func<bool> condition, double seconds, string what)
    {
        for (double end = game.Game.Loop.RealTime.Seconds + seconds; !condition(); game.Run(Glance))
        {
            if (game.Game.Loop.RealTime.Seconds > end)
            {
                var windows = game.Container.Resolve<IWindowManager>().GetWindows().Select(static window => window.WindowId);
                throw new TimeoutException(
                    $"After {seconds} seconds still not: {what}. Now: {Tutorials.CurrentPageId}, {game.See<LessonView>()?.Pointed}, {string.Join(", ", windows)}. "
                    + $"Seen: {string.Join(", ", _seen)}; at {Place}. "
                    + string.Join('\n', game.Game.Systems.Log.Recent
                        .Where(static line => line.Text.Contains("[Tutorial]", StringComparison.Ordinal)).TakeLast(3)));
            }

            if (!Reads || HasRead())
            {
                Act();
            }

            NoteEndOfPage();
        }
    }

    private void NoteEndOfPage()
    {
        string? before = _page;
        _page = Tutorials.CurrentPageId;
        if (before is not null && before != _page && Tutorials.IsPageFinished(before))
        {
            _page = null;
            Learned?.Invoke(before);
        }
    }

    // What has just appeared is looked at before it is answered.
    private bool HasRead()
    {
        var view = game.See<LessonView>();
        if (view is { MessageView.Alpha: > 0 and < 0.9f })
        {
            return false;
        }

        var window = game.Container.Resolve<IWindowManager>().GetWindows().LastOrDefault(static window => window.IsActive);
        var text = view is { MessageView.Alpha: > 0.5f }
            ? view.MessageView
            : window?.Canvas is { } canvas && (view is null || canvas.UsableUnderBlockers) ? canvas : null;
        // Numbers are seen at a glance, and may still be counting up.
        string words = string.Join(' ', text?.FindAll<Label>()
            .Where(static label => label.IsOn && label.Text.Any(char.IsLetter))
            .Select(static label => label.Text) ?? []);
        var sight = (Tutorials.CurrentPageId, view?.Pointed, words);
        if (sight == _sight)
        {
            return true;
        }

        _sight = sight;
        if (sight is (_, null, ""))
        {
            return true;
        }

        game.Run(1 + (words.Split(' ', StringSplitOptions.RemoveEmptyEntries).Length / WordsPerSecond));
        Sees?.Invoke(sight.CurrentPageId ?? window?.WindowId ?? "between");
        return false;
    }

    private void Act()
    {
        if (Tutorials.CurrentPageId is { } page)
        {
            _seen.Add(page);
            _idle = 0;
        }

        if (game.Container.Resolve<IWindowManager>().GetWindows().LastOrDefault(static window => window.IsActive) is { } window
            && (game.See<LessonView>() is null || window.Canvas.UsableUnderBlockers))
        {
            // A page about this window may still come, so the window isn't answered at once.
            (_window, _looks) = (window, window == _window ? _looks + 1 : 0);
            if (_looks > LooksAtWindow)
            {
                Answer(window);
            }
        }
        else if (game.See<CityCapturedCongratsController>() is { } conquest)
        {
            game.Click(conquest.LeadsAway ? conquest.MoveIn : conquest.Stay);
        }
        else if (game.See<LessonView>() is { } view)
        {
            Follow(view);
        }
        else if (game.Stage.FindAll<VisitEndPanel>().FirstOrDefault(static panel => panel.IsOn) is { CloseButton.Interactable: true } end)
        {
            game.Click(end.CloseButton);
        }
        else if (game.Stage.FindAll<RaidPitView>().FirstOrDefault(static pit => pit is { IsOn: true, ShowsHand: true }) is { } pit)
        {
            game.Click(pit);
        }
        else if (game.Stage.Scene is not MainScene { Switcher: { IsInTransition: false } screens }
            || game.Container.Resolve<SlotGameModel>().IsWaiting.Value != SlotGameModel.WaitingType.None)
        {
            _idle = 0;
        }
        else if (++_idle > Patience)
        {
            _idle = 0;
            Amuse(screens);
        }
    }

    // Without a page to follow, the pupil goes to the reels, looks at what has been announced there, or spins. Earlier pages have shown how.
    private void Amuse(ICameraMovementController screens)
    {
        if (screens.CurrentSectorName != ChunksSettings.SlotGame)
        {
            screens.MoveToSectorByName(ChunksSettings.SlotGame);
        }
        else if (IsBetween("unlock_collections", "collections"))
        {
            game.Click(game.See<CollectionsButtonController>()!.Button);
        }
        else if (IsBetween("spin_until_duel", "duel_start"))
        {
            game.Click(game.See<DuelButtonController>()!.Find<Button>()!);
        }
        else if (game.Container.Resolve<ISlotGameController>().View.SpinButtonViewController is { IsOn: true } spin)
        {
            game.Click(spin);
        }
    }

    private bool IsBetween(string page, string next) => Tutorials.IsPageFinished(page) && !Tutorials.IsPageFinished(next);

    private void Answer(IWindow window)
    {
        if (window is DuelFindingWindow)
        {
            return;
        }

        var button = window.Canvas.FindAll<Button>().LastOrDefault(static button => button is { IsOn: true, Interactable: true });
        if (button is not null)
        {
            game.Click(button);
        }
        else
        {
            window.Close();
        }
    }

    private void Follow(LessonView view)
    {
        if (view.MessageView is { EnableOkButton: true, OnOk: not null } bubble)
        {
            // While the words fade in, there is nothing to answer.
            if (bubble.Alpha > 0.9f)
            {
                game.Click(bubble.Find<Button>()!);
            }
        }
        else if (view.Pointed is { IsOn: true } control)
        {
            Press(view.Find<FingerPointer>() is { } hand ? hand.ToWindow(Vector2.Zero) : control.ToWindow(control.Rectangle.Center));
        }
        else if (game.See<DuelScreen>() is { UsableUnderBlockers: true, DiceButton: { Interactable: true } dice })
        {
            // The lesson has stepped aside until there is something to repair.
            game.Click(dice);
        }
        else if (Tutorials.CurrentPageId == "swipe_to_slots_tutor_page" && view.MessageView.Alpha > 0.9f)
        {
            game.Drag(new Vector2(540, 1300), new Vector2(540, 900));
        }
    }

    // Presses the pixel that is pointed at.
    private void Press(Vector2 place)
    {
        var view = Letterbox.Fit(Window.X, Window.Y);
        Vector2 pixel = new(
            MathF.Floor(view.X + (place.X / Stage.Width * view.Width)),
            MathF.Floor(view.Y + ((1 - (place.Y / Stage.Height)) * view.Height)));
        game.Click(Letterbox.ToUnits(pixel, Window.X, Window.Y));
    }
}
