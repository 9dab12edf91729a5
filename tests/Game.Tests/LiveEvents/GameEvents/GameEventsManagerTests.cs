using HoardQuest.Engine.Hosting;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Tests.LiveEvents.GameEvents;

/// <summary>Events and rewards as the game hears of them from its server.</summary>
public sealed class GameEventsManagerTests : IDisposable
{
    private const string Tropical = "TropicalGameEvent";

    private readonly ChangedTuning _tuning;
    private readonly PlayedGame _online;
    private readonly IGameEventsManager _events;
    private readonly IEventsService _service;

    public GameEventsManagerTests()
    {
        _tuning = new ChangedTuning().Run(Tropical, DateTimeOffset.UtcNow, TimeSpan.FromMinutes(5));
        _online = PlayedGame.OpenServices(options => options with { TuningFolder = _tuning.Folder });
        (_events, _service) = (Game.Container.Resolve<IGameEventsManager>(), Game.Container.Resolve<IEventsService>());
        _service.Initialize("1");
        Game.Until(() => _service.IsReady);
        _events.Initialize("1");
        Game.Await(_online.Rest.Get(new GameModelMainRequest()));
        Game.Until(() => _events.ActiveGameEvents.Count > 0, what: "the event runs");
        _service.FollowPlayer();
    }

    private HeadlessGame Game => _online.Game;

    public void Dispose()
    {
        _online.Dispose();
        _tuning.Dispose();
    }

    [Fact]
    public void An_event_counts_the_players_chips_and_its_own_time()
    {
        var running = Assert.Single(_events.ActiveGameEvents);
        Assert.Equal((Tropical, 0, 25), (running.Id, running.Progress.CurrentValue.CoinsForCurrentSteps, running.Progress.CurrentValue.Total));
        Assert.InRange(running.EventTimesLeft.CurrentValue, TimeSpan.FromMinutes(4), TimeSpan.FromMinutes(5));

        Collect();
        Assert.Equal(15, running.Progress.CurrentValue.CoinsForCurrentSteps);
        Collect();
        Game.Until(() => _service.Rewards.Count > 0);

        Assert.Equal((5, 40), (running.Progress.CurrentValue.CoinsForCurrentSteps, running.Progress.CurrentValue.Total));
        Assert.Equal("TropicalStep1", Assert.Single(_service.Rewards).Id);
        Assert.True(Game.Await(_service.GetReward("TropicalStep1")));
        Game.Until(() => _service.Rewards.Count == 0);

        Game.Run(300);
        Assert.Empty(_events.ActiveGameEvents);
    }

    [Fact]
    public void Nothing_of_one_player_is_left_to_the_next()
    {
        Collect();
        Collect();
        Game.Until(() => _service.Rewards.Count > 0);
        List<string> gone = [];
        using var events = _events.ActiveGameEvents.Follow(static _ => { }, game => gone.Add(game.Id));
        using var rewards = _service.Rewards.Follow(static _ => { }, reward => gone.Add(reward.Id));

        Game.Await(Game.Container.Resolve<CloudAuth>().CreateUser("ann@players.example", "a secret of her own"));
        Game.Await(_online.Rest.RefreshUserData());

        Assert.Equal([Tropical, "TropicalStep1"], gone.Order());
        Assert.False(Game.Await(_service.GetReward("TropicalStep1")));
        _service.FollowPlayer();
        Game.Await(_online.Rest.Get(new GameModelMainRequest()));
        Game.Until(() => _events.ActiveGameEvents.Count > 0, what: "the event runs for her, too");
        Assert.Equal(0, _events.ActiveGameEvents[0].Progress.CurrentValue.CollectedChips);
        Assert.Empty(_service.Rewards);
    }

    private void Collect() =>
        Assert.NotNull(Game.Await(_online.Rest.Post(new SlotMachineTurnDebugRequest { slotType = SlotType.Bonus, multiplier = 1, activeGameEvents = [Tropical] })));
}
