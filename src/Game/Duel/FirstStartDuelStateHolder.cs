using HoardQuest.Protocol.Duel;

namespace HoardQuest.Game.Duel;

/// <summary>Keeps the duel's rules once the slot machine has loaded them. The first duel's rewards are read from them.</summary>
public sealed class FirstStartDuelStateHolder
{
    public DuelSettings? Settings { get; set; }
}
