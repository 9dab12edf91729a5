/*
 * Shows both games in a GameChoiceWindow, waits until it is closed and returns its answer, which
 * stays false unless the account's game was chosen.
 */
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Protocol.Accounts;

namespace HoardQuest.Game.Menu.Connect;

/// <inheritdoc cref="IGameChoice"/>
public sealed class GameChoice(IWindowManager windows) : IGameChoice
{
    public async Task<bool> GoesOnThere(GameSummaryResponse here, GameSummaryResponse there)
    {
        var window = windows.ForceShow(new GameChoiceWindow(here, there));
        await window.Closed();
        return window.IsThereChosen;
    }
}
