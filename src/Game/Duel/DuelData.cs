using HoardQuest.Engine.Storage;
using HoardQuest.Protocol.Duel;

namespace HoardQuest.Game.Duel;

/// <summary>
/// The duel that the player has joined last. It is known until they have seen how it ended, even if the game is closed before.
/// </summary>
public sealed class DuelData
{
    private const string RoomKey = "duel_room";

    private readonly Preferences _preferences;
    private readonly TaskCompletionSource _recalled = new();

    public DuelData(Preferences preferences)
    {
        _preferences = preferences;
        if (RoomId.Length == 0)
        {
            _recalled.SetResult();
        }
    }

    /// <summary>
    /// Done when the player has seen the result of a duel that was cut off by closing the game, or if there is none. Chests that are
    /// still to be opened wait for it.
    /// </summary>
    public Task Recalled => _recalled.Task;

    public DuelSettings Settings { get; set; } = new();

    /// <summary>How often the player has looked for a rival since the game was started.</summary>
    public int Searches { get; set; }

    /// <summary>Empty when the player has seen the end of the last duel.</summary>
    public string RoomId
    {
        get => _preferences.GetString(RoomKey);
        set
        {
            _preferences.SetString(RoomKey, value);
            _preferences.Save();
        }
    }

    /// <summary>Forgets a duel whose end the player has seen, but not one that was joined since then.</summary>
    public void Forget(string room)
    {
        if (RoomId == room)
        {
            RoomId = "";
        }
    }

    /// <summary>Done when the duel is stored, so that the next start of the game knows of it.</summary>
    public Task Save() => _preferences.Save();

    public void EndRecall() => _recalled.TrySetResult();

    /// <summary>How much of a prize the winner gets.</summary>
    public int CountOf(DuelReward reward) => Settings.Rewards.FirstOrDefault(row => row.reward == reward)?.Count ?? 1;
}
