using HoardQuest.Protocol.Duel;

namespace HoardQuest.Game.Duel;

/// <summary>Keeps what a duel has won until the slot machine is back on screen.</summary>
public sealed class DuelStateHolder
{
    /// <summary>None when there is nothing to hand out.</summary>
    public IReadOnlyList<int>? DuelRewards { get; set; }

    public string RoomId { get; set; } = "";

    /// <summary>The rewards come from the duel that teaches.</summary>
    public bool IsTutorial { get; set; }
}

/// <summary>Keeps the duel's rules from the slot machine for the first duel.</summary>
public sealed class FirstStartDuelStateHolder
{
    public DuelSettings? Settings { get; set; }
}
