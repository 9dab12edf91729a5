using HoardQuest.Engine.Widgets;
using HoardQuest.Game.App;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Screens;
using HoardQuest.Game.TutorialPages;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village.Raid;
using HoardQuest.Game.Village.Visits;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Tests.TutorialPages;

/// <summary>A new player who does nothing but what the pages of the tutorial show him, and closes what opens in between.</summary>
internal sealed class Pupil(PlayedGame game)
{
    private const double Glance = 0.25;

    private const int Patience = 12;

    private readonly HashSet<string> _seen = [];
    private int _idle;

    /// <summary>The pages that were shown to him.</summary>
    public IReadOnlyCollection<string> Seen => _seen;

    private ITutorialManager Tutorials => game.Game.Container.Resolve<ITutorialManager>();

    /// <summary>Follows the pages until he is done with this one.</summary>
    public void LearnUntil(string page, double seconds)
    {
        for (double passed = 0; !Tutorials.IsPageFinished(page); passed += Glance)
        {
            if (passed > seconds)
            {
                var windows = game.Container.Resolve<IWindowManager>().GetWindows().Select(static window => window.WindowId);
                Assert.Fail($"After {seconds} seconds '{page}' isn't over. Now: {Tutorials.CurrentPageId}, {game.See<LessonView>()?.Pointed}, {string.Join(", ", windows)}. Seen: {string.Join(", ", _seen)}; in {game.Stage.Scene?.Name}.");
            }

            Act();
            game.Run(Glance);
        }
    }

    private void Act()
    {
        if (Tutorials.CurrentPageId is { } page)
        {
            _seen.Add(page);
            _idle = 0;
        }

        if (game.Container.Resolve<IWindowManager>().GetWindows() is [.., { IsActive: true } window] && game.See<LessonView>()?.Pointed is not { IsOn: true })
        {
            Answer(window);
        }
        else if (game.See<ConquestCelebration>() is { } conquest)
        {
            game.Click(conquest.MoveIn);
        }
        else if (game.See<LessonView>() is { } view)
        {
            Follow(view);
        }
        else if (game.Stage.FindAll<RaidPitView>().FirstOrDefault(static pit => pit is { IsOn: true, ShowsHand: true }) is { } pit)
        {
            game.Click(pit);
        }
        else if (game.Stage.FindAll<VisitEndPanel>().FirstOrDefault(static panel => panel.IsOn) is { CloseButton.Interactable: true } end)
        {
            game.Click(end.CloseButton);
        }
        else if (++_idle > Patience && game.Stage.Scene is MainScene { Switcher: { IsInTransition: false } screens } && screens.CurrentSectorName != ChunksSettings.SlotGame)
        {
            // He knows by now where the reels are.
            screens.MoveToSectorByName(ChunksSettings.SlotGame);
        }
    }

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
        if (view.MessageView is { EnableOkButton: true, OnOk: not null, Alpha: > 0.9f } bubble)
        {
            game.Click(bubble.Find<Button>()!);
        }
        else if (view.Pointed is { IsOn: true } control)
        {
            game.Click(control);
        }
        else if (Tutorials.CurrentPageId == "swipe_to_slots_tutor_page")
        {
            game.Drag(new Vector2(540, 1300), new Vector2(540, 900));
        }
    }
}
