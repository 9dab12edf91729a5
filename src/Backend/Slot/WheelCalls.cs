/*
 * Turns the wheel, either for free after a cooldown or for energy. Both ways check that the wheel
 * is unlocked, then go through Turn, which draws a sector and pays its coins. Tell fills in the
 * fields that accepted and refused turns share, and Turn puts the sector and the win over it. Only
 * the free turn moves FreeWheelTurnAt, so paid turns don't delay it.
 */
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Backend.Slot;

/// <summary>The wheel of fortune: free now and then, for energy at any time. A turn that is refused stops at no sector.</summary>
internal static class WheelCalls
{
    private const int NoSector = -1;

    public static void Add(CallMap calls)
    {
        calls.Play("guest/wheel/random/free", TurnForFree);
        calls.Play("guest/wheel/random/energy", TurnForEnergy);
    }

    public static WheelResponse Describe(Player player) => new()
    {
        energyPrice = player.Settings<WheelSettings>().energyPrice,
        eliteWheelWinFactor = player.Call.Tuning.Server.Wheel.EliteWinFactor,
        timeLeftUntilFreeSpin = TimeLeft(player),
    };

    private static WheelFreeSpinResponse TurnForFree(Player player)
    {
        if (!IsOpen(player) || TimeLeft(player) > 0)
        {
            return Tell(player, new WheelFreeSpinResponse());
        }

        // Set before Turn, because the answer reads the time left from it. The cooldown runs from
        // now, so free turns that were missed don't add up.
        player.State.FreeWheelTurnAt = player.Call.NowMilliseconds + player.Settings<WheelSettings>().freeSpinCooldownInMilliseconds;
        return Turn(player, new WheelFreeSpinResponse(), factor: 1);
    }

    /// <summary>
    /// The unlock level is checked first, so a closed wheel takes no energy. Only paid turns
    /// multiply the reward by EliteWinFactor.
    /// </summary>
    private static WheelSpinForEnergyResponse TurnForEnergy(Player player) =>
        IsOpen(player) && player.TakeEnergy(player.Settings<WheelSettings>().energyPrice)
            ? Turn(player, new WheelSpinForEnergyResponse(), player.Call.Tuning.Server.Wheel.EliteWinFactor)
            : Tell(player, new WheelSpinForEnergyResponse());

    private static T Turn<T>(Player player, T answer, int factor)
        where T : WheelSpinResponse
    {
        // Sectors are drawn by weight from the player's level, which must have an entry in the
        // settings.
        SectorSettings sector = player.Call.Random.Draw(
            player.Settings<WheelSettings>().levelSectorsSettings[player.Level].sectorsSettings,
            sector => sector.possibility);
        long coins = sector.reward * factor;
        player.AddCoins(coins);
        return Tell(player, answer) with { sector = sector.item, winAmount = coins };
    }

    // Also after a refusal the game must know when to ask again, and for how much.
    private static T Tell<T>(Player player, T answer)
        where T : WheelSpinResponse =>
        answer with
        {
            sector = NoSector,
            timeLeftUntilFreeSpin = TimeLeft(player),
            energy = player.Energy,
            startupCostPerEnergy = player.Settings<WheelSettings>().energyPrice,
        };

    public static bool IsOpen(Player player) =>
        player.Level >= player.Settings<MechanicsUnlockSettings>().unlockWheelNecessaryLevel;

    // Below 0, the free turn is ready.
    private static long TimeLeft(Player player)
    {
        // With the turn due at 10,000, a call at 7,000 gets 3,000, and one at 10,000 or later gets
        // -1; 0 isn't returned.
        long left = player.State.FreeWheelTurnAt - player.Call.NowMilliseconds;
        return left > 0 ? left : -1;
    }
}
