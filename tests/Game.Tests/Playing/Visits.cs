/*
 * Drives a running game through a visit to another village, by the same clicks a player would
 * make. LearnToPlay comes first where the game still withholds visits; SetOut spins for the visit
 * and travels, Strike acts once in the village, TryAgain takes the offered second try, and GoHome
 * closes the end panel. The methods hold no state: each looks up the stage or the container anew,
 * so it sees whatever village is open at that moment.
 */
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Clouds;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Raid;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Tests.Playing;

/// <summary>A player on the way to other villages.</summary>
internal static class Visits
{
    extension(PlayedGame game)
    {
        public VillageView Village => game.Stage.Find<VillageContainer>()!.Village!;

        public EnemyVillage Enemy => game.Container.Resolve<EnemyVillageContainer>().EnemyVillage!;

        /// <summary>The panel that ends the visit, once it is there.</summary>
        public VisitEndPanel? End => game.See<VisitEndPanel>();

        public ICameraMovementController Screens => game.Container.Resolve<ICameraMovementController>();

        public bool IsUnderClouds => !game.Container.Resolve<ICloudsOverlayController>().IsInactive;

        /// <summary>Spins until others may visit the player, too.</summary>
        public void LearnToPlay()
        {
            // The game's own settings say how many spins are needed, so the loop follows them; a
            // count of zero means no spin.
            for (int lessons = game.Container.Resolve<ISettingsRepository>().GetSettings<SlotMachineSettings>().numSpinsForAutospinEnabled;
                lessons > 0; lessons--)
            {
                game.Spin(SlotType.Defence);
            }

            game.Container.Resolve<IPlayerController>().SetGuardValue(DefenceValueViewController.Most);
        }

        /// <summary>Lets the reels grant a visit, and goes there.</summary>
        public void SetOut(VillageType type, int bet = 1)
        {
            // Every type but Raid is treated as an attack.
            game.Spin(type == VillageType.Raid ? SlotType.Raid : SlotType.Attack, bet);
            game.Await(game.Container.Create<VisitJourney>().SetOut(type));
        }

        /// <summary>Does the next thing that there is to do in this village.</summary>
        public void Strike()
        {
            // The pattern needs a raid whose first undug pit is switched on; with no pits left, or
            // that pit off, the first house is clicked instead.
            if (game.Container.Resolve<IVillageController>() is RaidVillageController { UndiggedPits: [{ IsOn: true } pit, ..] })
            {
                game.Click(pit);
            }
            else
            {
                game.Click(game.Village.HouseContainerViews[0].TargetTransform);
            }

            game.Run(2.5);
        }

        /// <summary>Presses the button of the window that offers a second try.</summary>
        public void TryAgain()
        {
            var windows = game.Container.Resolve<IWindowManager>();
            game.Until(() => windows.GetWindows().OfType<IRetryWindow>().Any(), what: "a second try is offered");
            // Other windows are closed first so that they can't lie over the retry button.
            foreach (var other in windows.GetWindows().Where(static window => window is not IRetryWindow))
            {
                other.Close(immediately: true);
            }

            game.Run(1);
            game.Click(windows.GetWindows().OfType<IRetryWindow>().Single().Canvas.Find<Button>()!);
        }

        public void GoHome()
        {
            game.Until(() => game.End is { CloseButton.Interactable: true }, what: "the visit is over");
            // The button already counts as interactable, and the panel gets another half second
            // before the click.
            game.Run(0.5);
            game.Click(game.End!.CloseButton);
            // Both must hold, as the panel can go while clouds still cover the screen.
            game.Until(() => game.End is null && !game.IsUnderClouds, what: "the player is back");
        }
    }
}
