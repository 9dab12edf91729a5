using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Village;

/// <summary>
/// Follows the player to the village that was reached on another computer. Prices, albums and the map go with it, so all that belongs to
/// the player is loaded anew.
/// </summary>
public sealed class Relocation(IAccountSwitch accountSwitch, IWindowManager windows, Turns turns)
{
    private bool _isUnderWay;
    private string? _reached;

    /// <param name="village">The village that the player has reached. The same one isn't loaded twice in a row.</param>
    /// <param name="isDue">Whether the game still shows another village. That may have changed by the time of the turn.</param>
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

    private Task Load() => accountSwitch.Change(windows, Texts.VillageMoveText, accountSwitch.Run);
}
