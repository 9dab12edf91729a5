using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.LiveEvents.GreatVillage;
using HoardQuest.Game.LiveEvents.Tournaments;

namespace HoardQuest.Game.LiveEvents.Icons;

/// <summary>The icon of a running event. Tournaments stand first.</summary>
public sealed class EventIconView : LiveIcon
{
    public EventIconView(IGameEvent game, GameEventIconRecord look, Func<IWindow> createWindow)
        : base(look.Icon, createWindow, game.EventTimesLeft)
    {
        if (game.IsTournament)
        {
            Add(new TournamentEventIconProgress(game, look));
        }
        else
        {
            Rank = 1;
        }
    }

    /// <summary>The icon of the great village, which takes as long as the player needs for it.</summary>
    public EventIconView()
        : base(Pictures.EventGreatVillageIcon, static () => new GreatVillageGameEventWindow()) => Rank = 1;
}
