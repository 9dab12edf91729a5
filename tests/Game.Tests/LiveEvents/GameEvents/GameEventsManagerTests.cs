/*
 * Each test gets its own game from the constructor, which readies the services, brings the player
 * into the sixth village and lets time pass until the tropical event runs. The tests then spin for
 * chips or change the player, and read the results from the events manager and the events service.
 * FollowPlayer belongs to the player of the moment and is called again after a change of user.
 */
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Tests.LiveEvents.GameEvents;

/// <summary>Events and rewards as the game hears of them from its server.</summary>
public sealed class GameEventsManagerTests : IDisposable
{
    private const string Tropical = "TropicalGameEvent";

    private readonly PlayedGame _game = PlayedGame.OpenServices();
    private readonly IGameEventsManager _events;
    private readonly IEventsService _service;

    public GameEventsManagerTests()
    {
        (_events, _service) = (_game.Container.Resolve<IGameEventsManager>(), _game.Container.Resolve<IEventsService>());
        _game.Container.Resolve<ProjectBuildSettings>().SetServerVersion("1");
        _service.Initialize();
        _game.Until(() => _service.IsReady);
        _events.Initialize();
        _game.Change(EventTimes.InSixthVillage);
        _game.PassUntil("TropicalTime");
        _game.Until(() => _events.ActiveGameEvents.Count > 0, what: "the event runs");
        _service.FollowPlayer();
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// A bonus spin brings 15 chips here. The first gives 15 of 25, the second makes 30, which
    /// passes the mark at 25 and leaves 5 towards the next one at 40.
    /// </summary>
    [Fact]
    public void An_event_counts_the_players_chips_and_its_own_time()
    {
        var running = Assert.Single(_events.ActiveGameEvents);
        Assert.Equal(
            (Tropical, 0, 25),
            (running.Id, running.Progress.CurrentValue.CoinsForCurrentSteps, running.Progress.CurrentValue.Total));
        var left = running.EventTimesLeft.CurrentValue;
        Assert.InRange(left, TimeSpan.FromSeconds(1), TimeSpan.FromDays(2));

        _game.Spin(SlotType.Bonus);
        Assert.Equal(15, running.Progress.CurrentValue.CoinsForCurrentSteps);
        _game.Spin(SlotType.Bonus);
        _game.Until(() => _service.Rewards.Count > 0);

        Assert.Equal((5, 40), (running.Progress.CurrentValue.CoinsForCurrentSteps, running.Progress.CurrentValue.Total));
        Assert.Equal("TropicalStep1", Assert.Single(_service.Rewards).Id);
        Assert.True(_game.Await(_service.GetReward("TropicalStep1")));
        _game.Until(() => _service.Rewards.Count == 0);

        // The time left was read before the spins, so this span with its extra minute surely
        // reaches past the end of the event.
        _game.Pass(left + TimeSpan.FromMinutes(1));
        Assert.Empty(_events.ActiveGameEvents);
    }

    [Fact]
    public void Nothing_of_one_player_is_left_to_the_next()
    {
        _game.Spin(SlotType.Bonus);
        _game.Spin(SlotType.Bonus);
        _game.Until(() => _service.Rewards.Count > 0);
        // Collects what leaves either list from here on. The order of leaving does not matter, as
        // the ids are sorted before they are compared.
        List<string> gone = [];
        using var events = _events.ActiveGameEvents.Follow(static _ => { }, game => gone.Add(game.Id));
        using var rewards = _service.Rewards.Follow(static _ => { }, reward => gone.Add(reward.Id));

        _game.Await(_game.Container.Resolve<CloudAuth>().CreateUser("ann@players.example", "a secret of her own"));
        _game.Await(_game.Rest.RefreshUserData());

        Assert.Equal([Tropical, "TropicalStep1"], gone.Order());
        // The prize was earned but not taken by the first player, and the second cannot claim it
        // by its id.
        Assert.False(_game.Await(_service.GetReward("TropicalStep1")));
        _service.FollowPlayer();
        _game.Change(EventTimes.InSixthVillage);
        _game.Change(static _ => { });
        _game.Until(() => _events.ActiveGameEvents.Count > 0, what: "the event runs for her, too");
        Assert.Equal(0, _events.ActiveGameEvents[0].Progress.CurrentValue.CollectedChips);
        Assert.Empty(_service.Rewards);
    }
}
