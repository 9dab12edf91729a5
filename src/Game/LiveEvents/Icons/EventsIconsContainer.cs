using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.LiveEvents.GreatVillage;
using HoardQuest.Game.LiveEvents.Tournaments;

namespace HoardQuest.Game.LiveEvents.Icons;

/// <summary>An icon for each running event.</summary>
public sealed class EventsIconsContainer() : IconsContainer(isOnRight: false)
{
    [Inject] private readonly IGameEventsManager _gameEventsManager = null!;

    /// <summary>Whether the icons stand beside the village. Only there, one tells what the next village will bring.</summary>
    public bool IsInVillage { get; set; }

    protected override void Created() => Follow(_gameEventsManager.ActiveGameEvents, CreateIcon);

    private EventIconView? CreateIcon(IGameEvent game) =>
        GameEventIconRecord.Of(game.Id) is { } look ? new EventIconView(game, look, () => CreateWindow(game, look))
        : IsInVillage && game.Id == GreatVillageGameEventService.EventId ? new EventIconView()
        : null;

    private IWindow CreateWindow(IGameEvent game, GameEventIconRecord look) => game.IsTournament
        ? new PowerTournamentWindow(game, look, Container!.Create<TournamentRating>().Load(game.Id))
        : new GameEventWindow(game, look);
}
