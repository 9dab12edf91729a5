using HoardQuest.Protocol.Accounts;

namespace HoardQuest.Game.Accounts;

/// <summary>Asks the player, who has two games, which one goes on.</summary>
public interface IGameChoice
{
    /// <summary>Whether he leaves this game for the one in the account. Nothing has changed until he has said so.</summary>
    Task<bool> GoesOnThere(GameSummaryResponse here, GameSummaryResponse there);
}
