using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.Duel;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Backend.Slot;

/// <summary>Leaves to chance what a spin brings.</summary>
internal static class SpinOdds
{
    /// <summary>Draws an outcome; null is a spin that wins nothing.</summary>
    public static SlotType? Draw(Player player, int bet) =>
        IsSiegeByBet(player, bet) ? SlotType.Campaign : Admit(player, DrawByWeight(player.Call));

    /// <summary>Turns an outcome into nothing while there is no use for it.</summary>
    public static SlotType? Admit(Player player, SlotType? outcome) => outcome switch
    {
        SlotType.Duel when player.Level < player.Settings<DuelSettings>().availableFromLevel => null,
        SlotType.Bonus when !player.Events.PaysForThreeSymbols => null,
        _ => outcome,
    };

    // Only a siege leads on from a finished village. Its chance grows with the bet, so high bets need no more energy for it than low ones.
    private static bool IsSiegeByBet(Player player, int bet)
    {
        var spin = player.Call.Tuning.Server.Spin;
        return player.State.Village.IsComplete(player.Call.Tuning.Server.Building.Stages)
            && player.State.Campaign.HasEnemy
            && player.Call.Random.NextDouble() < Math.Min(spin.SiegeChanceMax, spin.SiegeChancePerBet * bet);
    }

    private static SlotType? DrawByWeight(Call call)
    {
        var slot = call.Tuning.Settings<SlotMachineSettings>();
        (SlotType? Outcome, int Weight)[] table =
        [
            (null, slot.nothingWeight),
            (SlotType.SingleCoin, slot.singleCoinWeight),
            (SlotType.DoubleCoins, slot.doubleCoinWeight),
            (SlotType.Coins, slot.coinsWeight),
            (SlotType.SingleChest, slot.singleChestWeight),
            (SlotType.DoubleChest, slot.doubleChestWeight),
            (SlotType.Chest, slot.chestWeight),
            (SlotType.Energy, slot.energyWeight),
            (SlotType.Defence, slot.defenceWeight),
            (SlotType.Attack, slot.attackWeight),
            (SlotType.Raid, slot.raidWeight),
            (SlotType.Campaign, slot.campaignWeight),
            (SlotType.Bonus, slot.bonusWeight),
            (SlotType.Duel, call.Tuning.Server.Spin.DuelWeight),
        ];
        return call.Random.Draw(table, static row => row.Weight).Outcome;
    }
}
