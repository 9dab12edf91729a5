using HoardQuest.Protocol.Duel;

namespace HoardQuest.Game.Duel;

/// <summary>The duel that the player has joined last.</summary>
public sealed class DuelData
{
    public DuelSettings Settings { get; set; } = new();

    public string RoomId { get; set; } = "";
}
