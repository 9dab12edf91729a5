using HoardQuest.Engine.Hosting;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Tests.Slot;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Tests.App;

/// <summary>Somebody closes his laptop and opens it in the morning. Nothing tells the game but its clock.</summary>
public sealed class SleepTests : IDisposable
{
    private readonly StartedGame _started = new();

    private HeadlessGame Game => _started.Game;

    private IPlayerModel Player => Game.Container.Resolve<IPlayerModel>();

    public void Dispose()
    {
        _started.Network.Trouble = null;
        _started.Dispose();
    }

    [Theory]
    [InlineData(ChunksSettings.SlotGame)]
    [InlineData(ChunksSettings.Wheel)]
    [InlineData(ChunksSettings.PlayerVillage)]
    [InlineData(ChunksSettings.Collection)]
    [InlineData(CampaignSceneController.SceneName)]
    [InlineData("another village")]
    public void A_night_brings_energy_and_no_trouble(string place)
    {
        Game.SignIn();
        Game.TakeGifts();
        SpendEnergy();
        GoTo(place);
        int sent = _started.Network.Sent.Count;

        SleepForANight();
        Game.Run(8);

        Assert.Equal(Player.MaxEnergy.CurrentValue, Player.EnergyAmount.CurrentValue);
        AssertNoFailure();
        Assert.InRange(_started.Network.Sent.Count - sent, 1, 30);
    }

    [Theory]
    [InlineData(0.5)]
    [InlineData(1.5)]
    [InlineData(3)]
    public void The_load_goes_on_in_the_morning(double seconds)
    {
        _started.Network.Trouble = async (request, pass, cancellation) =>
        {
            if (request.RequestUri!.AbsolutePath.Contains("guest/", StringComparison.Ordinal))
            {
                using (Game.Loop.Pause())
                {
                    await Task.Delay(TimeSpan.FromSeconds(0.1), Game.Loop.RealTime, cancellation);
                }
            }

            return await pass(request, cancellation);
        };
        Game.PressStart();
        Game.Run(seconds);

        SleepForANight();

        Game.AwaitScreens();
        AssertNoFailure();
    }

    [Fact]
    public void A_spin_stops_in_the_morning_on_what_it_won()
    {
        Game.SignIn();
        Game.TakeGifts();
        TaskCompletionSource morning = new(TaskCreationOptions.RunContinuationsAsynchronously);
        _started.Network.Trouble = async (request, pass, cancellation) =>
        {
            var answer = await pass(request, cancellation);
            if (request.RequestUri!.AbsolutePath.Contains("guest/random", StringComparison.Ordinal))
            {
                using (Game.Loop.Pause())
                {
                    await morning.Task.WaitAsync(cancellation);
                }
            }

            return answer;
        };
        var machine = Game.Container.Resolve<SlotGameModel>();
        Game.Click(Game.Stage.Find<SlotGameView>()!.SpinButtonViewController);
        Game.Run(2);

        SleepForANight();
        Game.Step();
        morning.SetResult();

        Game.Until(() => !machine.SpinIsRoll.Value, 5, "the reels have stopped");
        AssertNoFailure();
        Assert.Equal(1, _started.Network.Count("guest/random"));
    }

    private void GoTo(string place)
    {
        var container = Game.Stage.Scene!.Container;
        switch (place)
        {
            case CampaignSceneController.SceneName:
                container.Resolve<SceneLoader>().Load(place);
                Game.Until(() => Game.Stage.Scene is CampaignSceneController { Ready.CurrentValue: true }, what: "the map is there");
                break;
            case "another village":
                Game.Await(container.Create<VisitJourney>().SetOut(VillageType.Attack));
                break;
            default:
                container.Resolve<ICameraMovementController>().MoveToSectorByName(place);
                break;
        }

        Game.Run(2);
    }

    private void SpendEnergy()
    {
        var rest = Game.Container.Resolve<IRESTService>();
        for (int spin = 0; spin < 14; spin++)
        {
            SlotMachineTurnDebugRequest turn = new() { slotType = SlotType.Attack, multiplier = 3 };
            Game.Await(rest.Post(turn));
        }

        Game.Container.Resolve<ISyncDataManager>().Sync(coins: true, energy: true, energyRestoringTime: true, duelTokens: true);
        Assert.True(Player.EnergyAmount.CurrentValue < Player.MaxEnergy.CurrentValue);
    }

    private void SleepForANight()
    {
        var night = TimeSpan.FromHours(8);
        _started.ServerTime.Advance(night);
        Game.Loop.Step(night.TotalSeconds);
    }

    private void AssertNoFailure() =>
        Assert.DoesNotContain(Game.Container.Resolve<IWindowManager>().GetWindows(), static window => window is IRetryWindow or RequestTimeoutWindow);
}
