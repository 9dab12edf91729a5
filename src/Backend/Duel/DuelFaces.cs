/*
 * Settles one throw: picks a face, notes it on the active side, then applies damage, gates,
 * healing or coins to the room. DuelRounds checks beforehand that a throw is due, and afterwards
 * lets DuelEnd judge whether the duel is over. Nothing is saved or ended here.
 */
using HoardQuest.Backend.Calls;
using HoardQuest.Protocol.Duel;

namespace HoardQuest.Backend.Duel;

/// <summary>What each face of the dice does.</summary>
internal static class DuelFaces
{
    /// <summary>Rolls for the side whose turn it is.</summary>
    public static DiceResult Throw(DuelTable table, DiceResult? chosen)
    {
        // Without a chosen face, one is drawn by its weight. The keys of FaceWeights must be names
        // of DiceResult, or Parse throws.
        DiceResult face = chosen
            ?? Enum.Parse<DiceResult>(table.Call.Random.Draw([.. table.Call.Tuning.Server.Duel.FaceWeights], face => face.Value).Key);
        // This must come before Apply, which copies the active side with its result. The result
        // also closes the turn, since DuelRounds allows a throw only while it is WaitingToDice.
        table.Change(table.Active with { result = face });
        Apply(table, face);
        return face;
    }

    private static void Apply(DuelTable table, DiceResult face)
    {
        var rules = table.Rules;
        var side = table.Active;
        switch (face)
        {
            case DiceResult.Catapults:
                Strike(table, rules.CatapultDamage);
                break;
            case DiceResult.Rider:
                Strike(table, rules.RiderDamage);
                break;
            case DiceResult.Warrior:
                Strike(table, rules.WarriorDamage);
                break;
            case DiceResult.Gates when !side.hasGates:
                table.Change(side with { hasGates = true });
                break;
            case DiceResult.Gates:
                Pay(table, rules.GatesCompensation);
                break;
            // Healing stops at playerHp: with 9 of 10 and a heal of 3, the side ends at 10. A side
            // that is already full gets coins instead.
            case DiceResult.Lamp when side.hp < rules.playerHp:
                table.Change(side with { hp = Math.Min(side.hp + rules.LampHeal, rules.playerHp) });
                break;
            case DiceResult.Lamp:
                Pay(table, rules.LampCompensation);
                break;
            case DiceResult.Money:
                Pay(table, rules.Money);
                break;
            case DiceResult.Nothing:
                Pay(table, rules.NothingCompensation);
                break;
        }
    }

    /// <summary>
    /// Gates take a whole strike, whatever its damage, and are gone afterwards. Health stops at 0,
    /// which DuelEnd.Judge reads as a fallen castle.
    /// </summary>
    private static void Strike(DuelTable table, int damage)
    {
        var victim = table.Other(table.Active);
        table.Change(victim.hasGates
            ? victim with { hasGates = false, gatesUsed = true }
            : victim with { hp = Math.Max(0, victim.hp - damage) });
    }

    private static void Pay(DuelTable table, float share)
    {
        // A lesson that is taken again has been paid already.
        if (table.Room.isTutorial && table.Player.State.Gifts.FirstDuelTaken)
        {
            return;
        }

        var side = table.Active;
        long coins = DuelSettings.Share(share, side.townHallCost);
        table.Change(side with { coins = side.coins + coins });
        // A side without a player behind it only has the coins counted in the room.
        table.PlayerOf(side)?.AddCoins(coins);
    }
}
