using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Village;

/// <summary>
/// Follows the player to the village that he has reached in his game on another computer. Prices, albums and the map go with it, so all
/// that belongs to him is loaded anew.
/// </summary>
public sealed class Relocation(IAccountSwitch accountSwitch, IWindowManager windows, Turns turns, ITextTable texts)
{
    private bool _isUnderWay;
    private string? _reached;

    /// <param name="village">Where he lives. Nobody is led twice to the same place.</param>
    /// <param name="isDue">Whether the game shows another one. Until he has a moment, he may have come along by himself.</param>
    public async Task Follow(string village, Func<bool> isDue)
    {
        if (_isUnderWay || village == _reached)
        {
            return;
        }

        _isUnderWay = true;
        try
        {
            using var turn = await turns.Take(Turn.News);
            if (isDue())
            {
                _reached = village;
                await Load();
            }
        }
        finally
        {
            _isUnderWay = false;
        }
    }

    private async Task Load()
    {
        var wait = windows.ForceShow(new WaitBlockerWindow());
        wait.SetPrimaryText(texts.Get(Texts.AccountLinkText.Key));
        try
        {
            await accountSwitch.Run(wait);
        }
        finally
        {
            wait.Close();
        }
    }
}
