/*
 * Shows a tournament from its start to its prizes, first in windows and then as an icon on the
 * slot machine. Tournament.Open binds the services and calls Show, which the window scenes
 * override; Rating and GoodsOf supply their table and prizes. SlotTournament and TournamentChips
 * build on SlotLive instead, so there EventId means the ordinary event that runs beside the
 * tournament.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Injection;
using HoardQuest.Gallery.Foundation;
using HoardQuest.Gallery.Rewards;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.LiveEvents.Tournaments;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Gallery.LiveEvents;

/// <summary>A tournament is under way, and the player isn't among the first five.</summary>
public class Tournament : WindowScene
{
    protected const string EventId = "PowerTournamentGameEvent";

    private protected static GameEventIconRecord Look => GameEventIconRecord.Of(EventId)!;

    protected override void Open(GameSystems systems)
    {
        systems.Container.Bind<IEventsService>().FromInstance(Gifts.Shipped);
        systems.Container.Bind<IWindowManager>().FromInstance(Windows);
        systems.Container.Bind<IAudioManager>().To<AudioManager>();
        Show();
    }

    protected virtual void Show() =>
        Windows.Show(new PowerTournamentWindow(SampleEvents.Run(EventId, 190), Look, Rating(9, 190, "Guest4711")));

    /// <summary>
    /// Makes the five leading rows and, for a place beyond 5, a sixth row for the player without a
    /// place number. Rating(9, 190, "Guest4711") therefore gives six rows, and the 9 itself appears
    /// in none. Rating(1, 12_345, "") gives five: the first keeps its name, Noor, but gets 12,345
    /// chips, and the name argument is unused. Nothing is sorted, so the chips have to suit the
    /// place.
    /// </summary>
    private protected static Task<IReadOnlyList<TournamentRatingItemData>> Rating(int place, long chips, string name)
    {
        // Reward ids are matched to rows by position, so the tuning must list at least five or the
        // indexing below throws.
        string[] rewards = [.. SampleEvents.Read<TournamentsSettings>()["PowerTournament"].RewardIds];
        TournamentRatingItemData[] rows =
        [
            .. new[] { ("Noor", 1848L), ("Tobias", 1512), ("Wilhelmina", 1301), ("Kaito", 955), ("Odette", 914) }
                .Select((rival, i) => new TournamentRatingItemData(
                    i + 1,
                    rival.Item1,
                    i + 1 == place ? chips : rival.Item2,
                    Cast.PictureOf(rival.Item1),
                    GoodsOf(rewards[i]))),
            .. place > 5
                ? new TournamentRatingItemData[]
                {
                    new(null, name, chips, Cast.PictureOf(name), [], IsSelf: true),
                }
                : [],
        ];
        return Task.FromResult<IReadOnlyList<TournamentRatingItemData>>(rows);
    }

    /// <summary>
    /// The id must be one that the shipped rewards know, and the scenes that pass a place number
    /// keep it in step with the id by hand.
    /// </summary>
    private protected static RewardItem[] GoodsOf(string reward) => RewardHelper.GetGoods(reward, Gifts.Shipped);
}

/// <summary>The player leads, and has passed every mark.</summary>
public sealed class TournamentLeader : Tournament
{
    protected override void Show() =>
        Windows.Show(new PowerTournamentWindow(SampleEvents.Run(EventId, 12_345), Look, Rating(1, 12_345, "")));
}

/// <summary>
/// With 0 chips the event has only begun, and no rating is needed because the start window doesn't
/// take one.
/// </summary>
public sealed class TournamentStart : Tournament
{
    protected override void Show() => Windows.Show(new PowerTournamentStartWindow(SampleEvents.Run(EventId, 0), Look));
}

public sealed class TournamentRules : Tournament
{
    protected override void Show()
    {
        // The start window is opened first so that the rules come up second, over it.
        Windows.Show(new PowerTournamentStartWindow(SampleEvents.Run(EventId, 0), Look));
        Windows.Show(new PowerTournamentRulesWindow(Look));
    }
}

/// <summary>The rules, as they are looked up later.</summary>
public sealed class TournamentHelp : Tournament
{
    protected override void Show()
    {
        base.Show();
        // Unlike in TournamentRules, the window also gets the lines made from the event's model,
        // and it follows the tournament window that base.Show opened.
        Windows.Show(new PowerTournamentRulesWindow(Look, EventWindowMainLineView.LinesOf(SampleEvents.Run(EventId, 190).Model)));
    }
}

/// <summary>The prize of the first place.</summary>
public sealed class TournamentPrize : Tournament
{
    public override double At => 7.2;

    protected override void Show() =>
        Windows.Show(new PowerTournamentFullRewardWindow(1, GoodsOf("PowerTournamentPlace1"), origin: static () => new(39, 854)));
}

/// <summary>A prize that comes out of the mark for the next one, in a simple box that is about to burst.</summary>
public sealed class TournamentSimplePrize : Tournament
{
    public override double At => 2;

    protected override void Show() =>
        Windows.Show(new PowerTournamentFullRewardWindow(4, GoodsOf("PowerTournamentPlace4"), isSplendid: false));
}

/// <summary>A tournament's icon stands above all others.</summary>
public class SlotTournament : SlotLive
{
    protected override void Prepare(Container container)
    {
        // Runs first because it binds an events manager of its own, which the Rebind below has to
        // replace; its other bindings stay in use.
        base.Prepare(container);
        // Built by hand because SampleEvents.Run has no way to pass isTournament. Update isn't
        // called, so no time left is set here.
        GameEvent race = new(
            SampleEvents.Read<Events>().gameEvents.First(static known => known.Id == "PowerTournamentGameEvent"),
            110,
            isTournament: true);
        container.Rebind<IGameEventsManager>(new SampleEvents.Manager(race, SampleEvents.Run(EventId, Chips)));
        // Created after the events manager is rebound, so that anything it resolves from the
        // container already includes the tournament.
        container.Rebind<ITournamentsManager>(container.Create<TournamentsManager>());
    }
}

/// <summary>Chips on their way into the tournament's icon.</summary>
public sealed class TournamentChips : SlotTournament
{
    public override double At => 1.5;

    protected override void Show()
    {
        base.Show();
        var icon = View.Find<TournamentEventIconProgress>()!;
        // The progress is read before the flight starts, so the 40 chips are received on top of
        // the value shown until then.
        var shown = icon.GameEvent.Progress.CurrentValue;
        icon.Receive(View.Add(new ChipFlight()), shown, 40).Forget();
    }
}
