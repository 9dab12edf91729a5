/*
 * Shows the menu drawer over the slot machine, closed, open, locked or with a window above it.
 * MenuClosed.Show swaps the container's services for fixed ones, all steered by IsOldHand, and
 * then adds the MenuViewController. Subclasses call base.Show first and then act on the menu or
 * the container. Settings and StandingMachine are the stand-still services: one gives fixed
 * settings, the other ignores every order to play.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Gallery.LiveEvents;
using HoardQuest.Gallery.Slot;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.App.Grid;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.Calendar;
using HoardQuest.Game.Menu.Drawer;
using HoardQuest.Game.Menu.Help;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;
using R3;

namespace HoardQuest.Gallery.Menu;

/// <summary>The drawer's handle, where it waits on every screen.</summary>
public class MenuClosed : SlotScene
{
    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    /// <summary>The player has seen everything, and has friends.</summary>
    protected virtual bool IsOldHand => true;

    protected MenuViewController Menu { get; private set; } = null!;

    protected GameSystems Systems { get; private set; } = null!;

    public override void Build(GameSystems systems)
    {
        // Kept before base.Build runs, because Show reads Systems and would fail on null if it
        // were reached first.
        Systems = systems;
        base.Build(systems);
    }

    protected override void Show()
    {
        var container = Systems.Container;
        Player.Profile.Value = new ProfileModel("Guest4711", "me", null, false);
        BuildFile build = new() { SupportPage = IsOldHand ? "https://example.org/help" : "" };
        // Replaces the build settings, so the support page and the developers' flag both follow
        // IsOldHand.
        container.Rebind(new ProjectBuildSettings(Systems.Preferences, build) { IsForDevelopers = IsOldHand });
        // The number is the level that unlocks the wheel and the card collections: 0 for an old
        // hand, 1 for a newcomer.
        container.Rebind<ISettingsRepository>(new Settings(IsOldHand ? 0 : 1));
        container.Rebind<ICameraMovementController>(new ScreenSwitcher(new Camera()));
        container.Rebind<ISlotGameController>(new StandingMachine(View));
        container.Rebind<IMarathonService>(new SampleCalendar(day: 4, isEnabled: IsOldHand));
        container.Resolve<FacebookModel>().UpdateFriends(IsOldHand ? [new FacebookUserProfile("1", "Ben", null)] : []);
        // Added last, so that the menu is created when the profile, the services and the friends
        // are already in place.
        Menu = Systems.Stage.Permanent.Add(new MenuViewController());
    }

    private sealed class Settings(int level) : ISettingsRepository
    {
        /// <summary>
        /// Each "as T" gives null unless T is that very kind of settings, and ?? then tries the
        /// next. GetSettings&lt;InitialSettings&gt; fails the first cast and takes the second
        /// object; any other type falls through to an instance with its defaults, which needs a
        /// public constructor without parameters.
        /// </summary>
        public T GetSettings<T>()
            where T : class, ISettings =>
            new MechanicsUnlockSettings { unlockWheelNecessaryLevel = level, unlockCardCollectionsNecessaryLevel = level } as T
            ?? new InitialSettings
            {
                carelaneEnabled = true, carelaneFaqEnabled = true,
                facebookConnectCoins = 500_000, facebookConnectEnergy = 25,
                facebookInviteCoins = 250_000, facebookInviteEnergy = 25,
            } as T
            ?? Activator.CreateInstance<T>();

        public Task<T> GetSettingsAsync<T>()
            where T : class, ISettings => Task.FromResult(GetSettings<T>());
    }

    private sealed class StandingMachine(SlotGameView view) : ISlotGameController
    {
        public SlotGameView View => view;

        /// <summary>
        /// Stays at 0, since no roll is ever played.
        /// </summary>
        public ReadOnlyReactiveProperty<int> FinishedRolls { get; } = new ReactiveProperty<int>();

        /// <summary>
        /// The callback is never called, so code that waits for a turn's result gets none.
        /// </summary>
        public void Spin<TRequest>(
            TRequest? request, Action<SlotMachineTurnResponse?>? callback = null, Observable<bool>? applyResultTrigger = null)
            where TRequest : class, IRequest
        {
        }

        public void SetProcessors(Action? spinProcessor, Action? autoSpinProcessor)
        {
        }

        public bool DisableAutospin() => true;

        public void ForgetPress()
        {
        }

        /// <summary>
        /// Here too the callback is dropped, not called at once.
        /// </summary>
        public void PlaySmokeEnergyAnimation(long energyToAdd, Action? callback = null, PictureId? iconTexture = null)
        {
        }
    }
}

/// <summary>The open menu with every entry that it can have.</summary>
public class Menu : MenuClosed
{
    protected override void Show()
    {
        base.Show();
        // Menu is the inherited property and not this class, and it is null until base.Show has
        // set it.
        Menu.Toggle();
    }
}

/// <summary>A new player, for whom much is still locked.</summary>
public sealed class MenuLocked : Menu
{
    /// <summary>
    /// This one switch empties the support page and the friends, turns off the developers' flag and
    /// the calendar, and raises the unlocking level to 1.
    /// </summary>
    protected override bool IsOldHand => false;
}

/// <summary>The player has copied the number for the support.</summary>
public sealed class MenuCopied : MenuClosed
{
    protected override void Show()
    {
        base.Show();
        // Calls the callback directly, without copying anything. It must have been set by the time
        // base.Show returns, since a null delegate would throw here.
        Systems.Container.Resolve<CopyUIDHelper>().UIDCopiedCallback!();
    }
}

/// <summary>What players ask.</summary>
public sealed class Faq : Menu
{
    public override double At => 1.5;

    protected override void Show()
    {
        base.Show();
        var window = Systems.Container.Resolve<IWindowManager>().Show(new FaqWindow());
        window.Open(question: 1);
    }
}
