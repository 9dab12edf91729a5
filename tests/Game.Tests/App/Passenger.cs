/*
 * Ride opens a game, picks one activity by name and lets a Tunnel disturb the network at some
 * point in it. An activity enters the tunnel, sets off its action and calls GoOn, which runs the
 * game in steps of a tenth of a second and answers windows through Press until a condition holds.
 * CountPress notes the retries needed after the tunnel and fails at the second. Each ride closes
 * with Compare, which sets the coins and energy shown against the server's document. The passenger
 * and the tunnel draw from the same Random, so the order of draws belongs to what a seed stands
 * for.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.App;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Wheel;
using HoardQuest.Game.Tests.Campaign;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Attack;
using HoardQuest.Game.Village.Raid;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;
using R3;

namespace HoardQuest.Game.Tests.App;

/// <summary>
/// Plays on a train that enters a tunnel at the worst moment. After the tunnel, the game must go on by itself or after one press. Nothing
/// may be booked twice, and the game must show what the server has booked.
/// </summary>
internal sealed class Passenger
{
    /// <summary>
    /// Seconds that GoOn allows on top of the longest tunnel before it fails, and Booked for its
    /// answer. With a longest tunnel of 30 seconds, both give up after 180.
    /// </summary>
    private const double Patience = 150;
    /// <summary>
    /// Seconds after the tunnel in which closing an InternetDialogueWindow isn't counted: at 1.5
    /// seconds the press is free, at 2.5 it counts.
    /// </summary>
    private const double TimeToNotice = 2;

    private readonly PlayedGame _game;
    private readonly Tunnel _tunnel;
    /// <summary>
    /// Collected over the whole ride and never cleared, so a second press fails even if it comes in
    /// a much later step than the first.
    /// </summary>
    private readonly List<string> _presses = [];
    private readonly Random _random;
    private readonly double _longest;

    private Passenger(PlayedGame game, int seed, double longest)
    {
        (_game, _random, _longest) = (game, new Random(seed), longest);
        _tunnel = new Tunnel(game.Game, _random);
    }

    /// <summary>What the player may be doing when the tunnel begins.</summary>
    public static IReadOnlyList<string> Moments { get; } = ["start", "spin", "wheel", "attack", "raid", "siege", "chest", "taxes"];

    private IPlayerModel Player => _game.Container.Resolve<IPlayerModel>();

    /// <param name="moment">What the player does when the tunnel begins, one of <see cref="Moments"/>.</param>
    /// <param name="seed">Decides where the tunnel begins, how long it is and what gets lost.</param>
    /// <param name="longest">The seconds of the longest tunnel.</param>
    public static void Ride(string moment, int seed, double longest)
    {
        // Signing in is itself the action here, so the game is only opened and Start presses its
        // way in under the tunnel.
        if (moment == "start")
        {
            using var title = PlayedGame.Open();
            new Passenger(title, seed, longest).Start();
            return;
        }

        // The wheel can't be reached from the first village, so that ride begins at level 1 and
        // the others at 0.
        PlayedGame.Play(
            game => new Passenger(game, seed, longest).Play(moment),
            newcomer: player => player.State.Village = VillageState.Empty(moment == "wheel" ? 1 : 0));
    }

    private void Play(string moment)
    {
        switch (moment)
        {
            case "spin":
                Spin();
                break;
            case "wheel":
                TurnTheWheel();
                break;
            case "attack" or "raid":
                Visit(moment == "raid" ? VillageType.Raid : VillageType.Attack);
                break;
            // Siege, chest and taxes share the way to the map and back and differ only in what
            // happens there.
            default:
                PlayOnTheMap(moment);
                break;
        }

        Compare();
    }

    private void Start()
    {
        bool isGreeted = false;
        // Entered before the press, so that the very first calls of signing in can already get
        // lost.
        EnterTunnel();
        _game.PressStart();
        using var greeting = _game.Container.Resolve<GlobalEventsModel>().OnStartupWindowsShowed.Subscribe(_ => isGreeted = true);
        // The condition also acts. It is evaluated before each step and presses the guest button
        // whenever that is on, at full size and touchable, which makes it possible to sign in
        // again after a failure.
        GoOn(() =>
        {
            // If signing in has failed, the title offers it again.
            if (_game.Stage.Permanent.Find<LoginScreen>()?.Guest is { IsOn: true, Scale: 1, Parent.Touchable: true } button)
            {
                CountPress("The way in");
                button.Click();
            }

            return isGreeted;
        });
        Compare();
    }

    private void Spin()
    {
        // Read before the tunnel begins, so that the number to compare with doesn't depend on the
        // trouble.
        long energy = Booked().energy;
        var machine = _game.Container.Resolve<SlotGameModel>();
        EnterTunnel();
        for (int spin = 0; spin < 3; spin++)
        {
            ((SlotGameController)_game.Stage.Scene!.Container.Resolve<ISlotGameController>())
                .Spin(new SlotMachineTurnDebugRequest { slotType = SlotType.Coins, multiplier = 1 });
            // Doesn't wait for the line, so the next spin can start while the tunnel still lasts.
            GoOn(() => !machine.SpinIsRoll.Value && machine.IsWaiting.Value == SlotGameModel.WaitingType.None, untilLineIsBack: false);
        }

        // The three spins may be over before the tunnel is, so this waits for its end.
        GoOn(static () => true);
        // Each spin has multiplier 1 and costs one energy. From 50, the server must hold 47; 46
        // would be a spin booked twice, 48 one that got lost.
        Assert.Equal(energy - 3, Booked().energy);
    }

    private void TurnTheWheel()
    {
        var model = _game.Container.Resolve<WheelModel>();
        _game.Stage.Scene!.Container.Resolve<ICameraMovementController>().MoveToSectorByName(ChunksSettings.Wheel);
        _game.Run(3);
        var view = _game.Stage.Find<WheelView>()!;
        long coins = Booked().coins;
        EnterTunnel();
        // Takes the reward first if one is offered, and otherwise turns the wheel only if it
        // stands, a free spin is ready and no window is open. It ends when the wheel stands and
        // the free spin is used up.
        GoOn(() =>
        {
            if (view.Reward.Enabled)
            {
                _game.Click(view.Reward.GetRewardButton);
            }
            else if (!model.WheelIsSpinning.Value && model.FreeSpinIsReady && Windows().Length == 0)
            {
                _game.Click(view.WheelButtonView.FindAll<Button>().First(static button => button.IsOn));
            }

            return !model.WheelIsSpinning.Value && !model.FreeSpinIsReady;
        });
        Assert.True(Booked().coins > coins);
    }

    private void Visit(VillageType type)
    {
        // The spin that wins the visit is made before the tunnel, so only the journey, the visit
        // and the way home are disturbed.
        _game.Spin(type == VillageType.Raid ? SlotType.Raid : SlotType.Attack, bet: 1);
        EnterTunnel();
        var journey = _game.Stage.Scene!.Container.Create<VisitJourney>().SetOut(type);
        GoOn(() => journey.IsCompleted, untilLineIsBack: false);
        GoOn(() =>
        {
            switch (_game.Stage.Scene!.Container.Resolve<VillageController>().Current)
            {
                case AttackVillageController attack:
                    // Happens on each round of the loop while the attack lasts, so the house is
                    // clicked again and again and not just once.
                    attack.OnHouseClicked(HouseBonus.TownHall);
                    break;
                // Matches only if the first pit not yet dug is on and the end isn't showing; with
                // no pits left the pattern fails and nothing is clicked.
                case RaidVillageController { UndiggedPits: [{ IsOn: true } pit, ..] } when _game.End is null:
                    _game.Click(pit);
                    break;
            }

            if (_game.End is { CloseButton.Interactable: true } end)
            {
                end.CloseButton.Click();
            }

            // The visit is over only when the slot machine is the current screen again and the
            // switching of screens is no longer locked.
            return _game.Screens is { CurrentSectorName: ChunksSettings.SlotGame, LockTransaction: false };
        });
        Rest(3);
    }

    private void PlayOnTheMap(string moment)
    {
        _game.FinishVillage();
        // There must be taxes to collect, so three sieges are won and their attacks sent to the
        // server beforehand. The other rides skip this loop.
        for (int siege = 0; moment == "taxes" && siege < 3; siege++)
        {
            _game.WinSiege();
            _game.Await(_game.Rest.Get(new AttackRequest(0)));
        }

        if (moment == "siege")
        {
            // Only wins the siege here; the attack itself is left to the click on the city, inside
            // the tunnel.
            _game.WinSiege();
        }

        // Brings the counters up to date after these preparations, while the line still holds.
        _game.Container.Resolve<ISyncDataManager>().Sync(coins: true, energy: true, energyRestoringTime: true, duelTokens: true);
        EnterTunnel();
        _game.Container.Resolve<CampaignStateHolder>().EnterPoint.Value = moment == "siege" ? EnterPoint.SlotEnter : EnterPoint.UserEnter;
        _game.Container.Resolve<SceneLoader>().Load(CampaignSceneController.SceneName);
        GoOn(static () => true, untilLineIsBack: false);
        GoOn(() => _game.Stage.Scene is CampaignSceneController { Ready.CurrentValue: true }, untilLineIsBack: false);
        Rest(2);
        if (moment == "siege")
        {
            var city = _game.Stage.Find<MapItemsController>()!.GetCity(0)!;
            Click(city);
            // The health must be exactly 2 with the fire over. A city that went straight past 2
            // would never fulfil this, and GoOn would fail when its patience ends.
            GoOn(() => city.Model.Health == 2 && !city.IsUnderFire);
        }
        else if (moment == "chest")
        {
            GoOn(() => _game.Stage.FindAll<CampaignChest>().Any());
            // Single also fails if more than one chest lies on the map.
            Click(_game.Stage.FindAll<CampaignChest>().Single());
            GoOn(() => _game.Stage.Find<ChestRewardController>() is not null);
            Rest(1);
            Click(_game.Stage.Find<ChestRewardController>()!);
            GoOn(() => _game.Stage.Find<ChestRewardController>() is null);
        }
        else
        {
            long coins = Booked().coins;
            var taxes = _game.Stage.Find<CampaignHud>()!.CollectAnimation;
            // Collecting can begin before the tunnel has ended, so this wait doesn't ask for the
            // line.
            GoOn(() => taxes.IsOn, untilLineIsBack: false);
            Click(taxes);
            GoOn(() => !taxes.IsOn && !taxes.CollectionStart);
            // Collecting brings exactly 100,000; a collection booked twice would show as 200,000.
            Assert.Equal(coins + 100_000, Booked().coins);
        }

        Rest(2);
        Click(_game.Stage.Find<CampaignHud>()!.ButtonToMap.Button);
        GoOn(() => _game.Stage.Scene is MainScene { Ready.CurrentValue: true });
        Rest(2);
    }

    // A tunnel lasts from a fifth of a second to the longest time. Short ones are more frequent.
    private void EnterTunnel()
    {
        // The first draw sets the beginning within the next 5 seconds, the second the length. With
        // a longest time of 20, draws of 0, 0.5 and nearly 1 give 0.2, 2 and nearly 20 seconds, so
        // half of the tunnels last less than 2.
        _tunnel.Dig(_random.NextDouble() * 5, 0.2 * Math.Pow(_longest / 0.2, _random.NextDouble()));
        _game.Network.Trouble = _tunnel.Pass;
    }

    /// <summary>
    /// Plays on until the condition holds, and usually until the tunnel has ended. Presses every button that leads on, and fails if more
    /// than one press is needed to try again after the tunnel.
    /// </summary>
    private void GoOn(Func<bool> isDone, bool untilLineIsBack = true)
    {
        // Patience falls by the time that each round plays, so it counts seconds of the game. The
        // condition is asked anew on each round, also while only the tunnel is waited for, so it
        // must hold when the tunnel has ended and may act more than once.
        for (double patience = _longest + Patience; !isDone() || (untilLineIsBack && !_tunnel.IsBehind); patience -= 0.1)
        {
            Assert.True(
                patience > 0, $"The game never goes on. Open: {string.Join(", ", Windows().Select(static window => window.WindowId))}");
            _game.Run(0.1);
            Press();
        }
    }

    // A window may open at any moment, so the player answers what comes meanwhile.
    private void Rest(double seconds)
    {
        for (; seconds > 0; seconds -= 0.1)
        {
            _game.Run(0.1);
            Press();
        }
    }

    private void Click(Node node)
    {
        // An open window would get the click meant for the node, so windows are answered first.
        GoOn(() => Windows().Length == 0, untilLineIsBack: false);
        _game.Click(node);
    }

    private void Press()
    {
        foreach (var window in Windows().Where(static window => window.IsActive))
        {
            // Trouble on the line must never bring up this window, whether in the tunnel or after
            // it.
            Assert.IsNotType<RequestTimeoutWindow>(window);
            if (window is not IRetryWindow offer)
            {
                // Other windows are led on by the first button found in them, which isn't counted,
                // as nothing is tried again.
                if (window.Canvas.Find<Button>() is { IsOn: true } button)
                {
                    button.Click();
                }

                continue;
            }

            if (_tunnel.IsBehind)
            {
                // This window stays until it is closed, and the server is asked only once a second whether it is back.
                if (window is not InternetDialogueWindow || _tunnel.Behind > TimeToNotice)
                {
                    CountPress(window.WindowId);
                }

                offer.TryAgain();
            }
            else if (_random.Next(100) == 0)
            {
                // In the tunnel he tries again in one round of a hundred, about every 10 seconds
                // for a window. These presses are free, since CountPress looks only at those after
                // the tunnel.
                offer.TryAgain();
            }
        }
    }

    private void CountPress(string what)
    {
        if (_tunnel.IsBehind)
        {
            _presses.Add(FormattableString.Invariant($"{what} after {_tunnel.Behind:0.0} s"));
            Assert.True(_presses.Count == 1, $"Although the line holds he has to press again and again: {string.Join(", ", _presses)}.");
        }
    }

    private IWindow[] Windows() => _game.Container.Resolve<IWindowManager>().GetWindows();

    /// <summary>
    /// Waits as long as GoOn does, since the taxes ride asks while the tunnel may still last.
    /// </summary>
    private SyncPlayerModel Booked() => _game.Await(_game.Documents.Get<SyncPlayerModel>(_game.PlayerDocument), _longest + Patience)!;

    private void Compare()
    {
        // What is shown can only be expected to agree with the server once the line is back and
        // late windows are answered.
        GoOn(static () => true);
        Rest(3);
        Assert.DoesNotContain(Windows(), static window => window is IRetryWindow);

        // The connection over which the server sends changes is tried again every second.
        var booked = Booked();
        _game.Until(
            () => (booked.coins, booked.energy) == (Player.MoneyAmount.CurrentValue, Player.EnergyAmount.CurrentValue),
            2, "the game shows what is booked");
    }
}
