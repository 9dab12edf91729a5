using HoardQuest.Protocol.Accounts;

namespace HoardQuest.Game.Accounts;

/// <summary>Asks the player, who has two games, which one goes on.</summary>
public interface IGameChoice
{
    /// <summary>Whether the player leaves this game for the one in the account. Nothing changes before the player has answered.</summary>
    Task<bool> GoesOnThere(GameSummaryResponse here, GameSummaryResponse there);
}
