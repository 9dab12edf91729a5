/*
 * Drives a whole game against its own server, through PlayedGame, and lets one night of eight
 * hours pass in a single step. Each test brings the game into some state first: resting at a
 * place, in the middle of loading, or with the reels turning. SleepForANight then moves the
 * clocks, and running the game on shows whether it recovers by itself. AssertNoFailure closes each
 * test by looking for windows that report trouble with the server.
 */
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Slot;
using R3;

namespace HoardQuest.Game.Tests.App;

/// <summary>Somebody closes the laptop and opens it in the morning. Nothing tells the game but its clock.</summary>
public sealed class SleepTests : IDisposable
{
    private readonly PlayedGame _game = PlayedGame.Open();

    private IPlayerModel Player => _game.Container.Resolve<IPlayerModel>();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The energy is spent first, so that a full amount in the morning can only have come from the
    /// night. The range of requests has two sides: at least one shows that the game talked to the
    /// server again, and at most 30 shows that its timers didn't make up for all the rounds they
    /// missed in 28,800 seconds.
    /// </summary>
    [Theory]
    [InlineData(ChunksSettings.SlotGame)]
    [InlineData(ChunksSettings.Wheel)]
    [InlineData(ChunksSettings.PlayerVillage)]
    [InlineData(ChunksSettings.Collection)]
    [InlineData(CampaignSceneController.SceneName)]
    [InlineData("another village")]
    public void A_night_brings_energy_and_no_trouble(string place)
    {
        _game.SignIn();
        _game.TakeGifts();
        SpendEnergy();
        GoTo(place);
        int sent = _game.Network.Sent.Count;

        SleepForANight();
        _game.Run(8);

        Assert.Equal(Player.MaxEnergy.CurrentValue, Player.EnergyAmount.CurrentValue);
        AssertNoFailure();
        Assert.InRange(_game.Network.Sent.Count - sent, 1, 30);
    }

    /// <summary>
    /// The seconds choose how far the loading has come when the night falls. Requests to guest/
    /// addresses are held up by 0.1 seconds each, so that the night can fall between or during
    /// them.
    /// </summary>
    [Theory]
    [InlineData(0.5)]
    [InlineData(1.5)]
    [InlineData(3)]
    public void The_load_goes_on_in_the_morning(double seconds)
    {
        _game.Network.Trouble = async (request, pass, cancellation) =>
        {
            if (request.RequestUri!.AbsolutePath.Contains("guest/", StringComparison.Ordinal))
            {
                using (_game.Game.Loop.LetTimePass())
                {
                    await Task.Delay(TimeSpan.FromSeconds(0.1), _game.Game.Loop.RealTime, cancellation);
                }
            }

            return await pass(request, cancellation);
        };
        _game.PressStart();
        _game.Run(seconds);

        SleepForANight();

        _game.AwaitScreens();
        AssertNoFailure();
    }

    [Fact]
    public void A_spin_stops_in_the_morning_on_what_it_won()
    {
        _game.SignIn();
        _game.TakeGifts();
        TaskCompletionSource morning = new(TaskCreationOptions.RunContinuationsAsynchronously);
        _game.Network.Trouble = async (request, pass, cancellation) =>
        {
            // The request goes through before the wait, so the server has already played the spin
            // and only its answer is kept back overnight.
            var answer = await pass(request, cancellation);
            if (request.RequestUri!.AbsolutePath.Contains("guest/random", StringComparison.Ordinal))
            {
                using (_game.Game.Loop.LetTimePass())
                {
                    await morning.Task.WaitAsync(cancellation);
                }
            }

            return answer;
        };
        _game.Alter("guest/random", """{"slotMachineTurn":{"leftTarget":1,"middleTarget":1,"rightTarget":1}}""");
        var machine = _game.Container.Resolve<SlotGameModel>();
        SlotType? won = null;
        using var end = machine.SlotGameResultFinishedSpin.Subscribe(result => won = result.MatchValue);
        _game.Click(_game.Stage.Find<SlotGameView>()!.SpinButtonViewController);
        _game.Run(2);

        SleepForANight();
        // One more frame runs while the answer is still missing, so the game has to live through
        // the jump in time with the spin open. Only then does the answer arrive.
        _game.Step();
        morning.SetResult();

        _game.Until(() => !machine.SpinIsRoll.Value, 5, "the reels have stopped");
        Assert.Equal(SlotType.Defence, won);
        AssertNoFailure();
        // A second request would mean that the game had spun again instead of waiting for the
        // answer it was owed.
        Assert.Equal(1, _game.Network.Count("guest/random"));
    }

    private void GoTo(string place)
    {
        var container = _game.Stage.Scene!.Container;
        switch (place)
        {
            case CampaignSceneController.SceneName:
                container.Resolve<SceneLoader>().Load(place);
                _game.Until(() => _game.Stage.Scene is CampaignSceneController { Ready.CurrentValue: true }, what: "the map is there");
                break;
            case "another village":
                _game.Await(container.Create<VisitJourney>().SetOut(VillageType.Attack));
                break;
            // The other names are sectors of the scene that is already there, so moving the camera
            // is enough and nothing has to load.
            default:
                container.Resolve<ICameraMovementController>().MoveToSectorByName(place);
                break;
        }

        _game.Run(2);
    }

    /// <summary>
    /// The turns are posted straight to the server, past the slot machine, so the player's model
    /// learns of them only through the sync. The assertion at the end keeps the test from passing
    /// with energy that was full all along.
    /// </summary>
    private void SpendEnergy()
    {
        var rest = _game.Container.Resolve<IRESTService>();
        for (int spin = 0; spin < 14; spin++)
        {
            SlotMachineTurnDebugRequest turn = new() { slotType = SlotType.Attack, multiplier = 3 };
            _game.Await(rest.Post(turn));
        }

        _game.Container.Resolve<ISyncDataManager>().Sync(coins: true, energy: true, energyRestoringTime: true, duelTokens: true);
        Assert.True(Player.EnergyAmount.CurrentValue < Player.MaxEnergy.CurrentValue);
    }

    private void SleepForANight()
    {
        var night = TimeSpan.FromHours(8);
        _game.ServerTime.Advance(night);
        // All eight hours go into one step, as for a computer that was asleep; many small steps
        // would let the timers run as usual and test nothing. The server's clock goes first, so
        // that requests made in this step already meet the morning.
        _game.Game.Loop.Step(night.TotalSeconds);
    }

    private void AssertNoFailure() => Assert.DoesNotContain(
        _game.Container.Resolve<IWindowManager>().GetWindows(), static window => window is IRetryWindow or RequestTimeoutWindow);
}
