using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Backend.Slot;

/// <summary>Energy for players who have run out of it.</summary>
internal static class EnergyCalls
{
    // The game fills the energy up to this amount for its guided spins.
    private const long GuidedStore = 10;

    public static void Add(CallMap calls)
    {
        calls.Play("guest/getFreeEnergy/{count}", FillForGuidedSpins);
        calls.Play("guest/profile/zero/energy/reward", GiveOnce);
    }

    private static GetFreeEnergyResponse FillForGuidedSpins(Player player)
    {
        var gifts = player.State.Gifts;
        long left = player.Settings<SlotMachineSettings>().freeEnergyLimit - gifts.GuidedEnergy;
        long missing = GuidedStore - player.Energy;
        long given = Math.Max(0, Math.Min(player.Call.Number("count"), Math.Min(missing, left)));
        gifts.GuidedEnergy += given;
        player.AddEnergy(given);
        player.Call.SynchroniseBalances();
        return new() { energyReceived = given };
    }

    private static ZeroEnergyRewardResponse? GiveOnce(Player player)
    {
        // Some energy may have come back by the time the gift is opened, so it isn't the present store that counts.
        if (!player.State.Gifts.HasRunOutOfEnergy)
        {
            return null;
        }

        // The game offers the gift again until it gets an answer, even if the player has taken it on another computer.
        player.Call.SynchroniseBalances();
        if (player.State.Gifts.ZeroEnergyTaken)
        {
            return new() { refused = true };
        }

        var gift = player.Call.Tuning.Server.Gifts.ZeroEnergy;
        player.State.Gifts.ZeroEnergyTaken = true;
        player.AddEnergy(gift.Energy);
        player.AddCoins(gift.Coins);
        return new();
    }
}
