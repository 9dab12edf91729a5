using HoardQuest.Engine.Storage;
using HoardQuest.Protocol.Duel;

namespace HoardQuest.Game.Duel;

/// <summary>The duel that the player has joined last. It is known until he has seen how it ended, even if the game is closed before.</summary>
public sealed class DuelData(Preferences preferences)
{
    private const string RoomKey = "duel_room";

    public DuelSettings Settings { get; set; } = new();

    /// <summary>Empty when the player has seen the end of his last duel.</summary>
    public string RoomId
    {
        get => preferences.GetString(RoomKey);
        set
        {
            preferences.SetString(RoomKey, value);
            preferences.Save();
        }
    }

    /// <summary>How much of a prize the winner gets.</summary>
    public int CountOf(DuelReward reward) => Settings.Rewards.FirstOrDefault(row => row.reward == reward)?.Count ?? 1;
}
