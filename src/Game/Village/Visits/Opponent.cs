using HoardQuest.Engine.Text;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village.Visits;

/// <summary>Somebody who has been to the player's village.</summary>
/// <param name="Enemy">Who it was.</param>
/// <param name="Type">What the visitor did there.</param>
/// <param name="Timestamp">Milliseconds that have passed since.</param>
public sealed record Opponent(IEnemyModel Enemy, InteractionType Type, long Timestamp)
{
    /// <summary>What the visitor did, in a sentence that begins with the visitor's name.</summary>
    public TextKey Story => Type switch
    {
        InteractionType.AttackSuccessful => Texts.NewsAttackText,
        InteractionType.AttackFailed => Texts.NewsBlockedText,
        _ => Texts.NewsRaidText,
    };
}
