/*
 * Answers the calls of the reels. A random spin and a chosen one share the private Spin and differ
 * only in the delegate that picks the outcome. Spin checks the bet, takes the energy, draws, has
 * SpinPrizes pay, and lets Describe add the reels and the player's progress to the prize. Describe
 * comes last, so it reads the player's state after the payment.
 */
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Backend.Slot;

/// <summary>The reels, and whom they send the player to.</summary>
internal static class SpinCalls
{
    // How often the lessons may choose the same outcome, even if they start again. The single coin may come more often.
    private const int MostChosenOfAKind = 6;

    // Of the guided steps, only these still come when higher bets are open.
    private static readonly SlotType[] ChosenAtAnyBet = [SlotType.SingleCoin, SlotType.Campaign, SlotType.Duel];

    public static void Add(CallMap calls)
    {
        calls.Play<SlotMachineTurnRequest>("guest/random", Spin);
        calls.Play<SlotMachineTurnDebugRequest>(
            "guest/random_debug",
            (player, request) => Spin(player, request.multiplier, request.activeGameEvents, () => Choose(player, request)));
        calls.Play("guest/victim/attack", Rivals.DescribeAttackVictim);
        calls.Play("guest/victim/raid", ShowRaidVictim);
    }

    internal static SlotMachineTurnResponse Spin(Player player, SlotMachineTurnRequest request) =>
        Spin(player, request.multiplier, request.activeGameEvents, () => SpinOdds.Draw(player, request.multiplier));

    private static SlotMachineTurnResponse Spin(Player player, int bet, IReadOnlyList<string> events, Func<SlotType?> draw)
    {
        // The bet is checked first, so one that isn't allowed takes no energy. Both refusals give
        // the same answer, with reels that win nothing. The spin isn't counted and draw doesn't
        // run, so Choose uses up nothing.
        if (!MayBet(player, bet) || !player.TakeEnergy(bet))
        {
            return Describe(player, new() { outOfEnergy = true }, null, events);
        }

        player.State.Spins.Count++;
        var outcome = draw();
        return Describe(player, new SpinPrizes(player, bet).Pay(outcome), outcome, events);
    }

    /// <summary>
    /// Free bets are open at any level, the others only from the unlock level on.
    /// </summary>
    private static bool MayBet(Player player, int bet)
    {
        var spin = player.Call.Tuning.Server.Spin;
        int level = player.Settings<MechanicsUnlockSettings>().unlockBetXNecessaryLevel;
        return spin.FreeBets.Contains(bet) || (spin.Bets.Contains(bet) && player.Level >= level);
    }

    // The guided steps choose their outcomes. A game that asks for more than they need gets random ones.
    private static SlotType? Choose(Player player, SlotMachineTurnDebugRequest request)
    {
        var chosen = player.State.Spins.Chosen;
        int times = chosen.GetValueOrDefault(request.slotType);
        // Three limits hold outside development: the bet must be a free one unless the symbol is
        // in ChosenAtAnyBet, all choices together stay below debugSpinsLimit, and each kind has
        // its own cap. After six chosen raids the seventh is random, while single coins count only
        // towards the total.
        bool isUsedUp = !player.Call.IsForDevelopers
            && (!(ChosenAtAnyBet.Contains(request.slotType) || player.Call.Tuning.Server.Spin.FreeBets.Contains(request.multiplier))
                || chosen.Values.Sum() >= player.Settings<SlotMachineSettings>().debugSpinsLimit
                || (times >= MostChosenOfAKind && request.slotType != SlotType.SingleCoin));
        // Developers skip the limits but not this check, since the symbol comes from the request
        // and may be a number without a name.
        if (isUsedUp || !Enum.IsDefined(request.slotType))
        {
            return SpinOdds.Draw(player, request.multiplier);
        }

        // Counted before Admit, so a choice is used up even if Admit turns it into nothing.
        chosen[request.slotType] = times + 1;
        return SpinOdds.Admit(player, request.slotType);
    }

    private static SlotMachineTurnResponse Describe(
        Player player,
        SlotMachineTurnParameters prize,
        SlotType? outcome,
        IReadOnlyList<string> events)
    {
        // Show shuffles, so the effect depends on the order: coins, coins, raid slows the last
        // reel, but coins, raid, coins doesn't.
        var symbols = Reels.Show(outcome, player.Call.Random);
        var pet = player.State.Pets.Companion;
        return new()
        {
            slotMachineTurn = prize with
            {
                leftTarget = symbols[0],
                middleTarget = symbols[1],
                rightTarget = symbols[2],
                effect = symbols[0] == symbols[1] ? RollEndEffect.SlowLast : RollEndEffect.Default,
                numSpins = player.State.Spins.Count,
                petExp = pet.Experience,
                petNeedExp = pet.NeedOf(player.Call.Tuning.Server.Pets),
                petLevel = pet.Level,
                petBoosters = player.State.Pets.ShownExperience,
                raidVictimIsChanged = player.State.Victims.RaidIsNew,
                primaryGameEvent = player.Events.ChoosePrimary(events),
            },
        };
    }

    private static VictimResponse ShowRaidVictim(Player player)
    {
        player.State.Victims.RaidIsNew = false;
        return Rivals.DescribeRaidVictim(player);
    }
}
