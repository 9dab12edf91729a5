/*
 * Turns the outcome of one spin into changes of the player's state, and returns the part of the
 * answer that tells of them. SpinCalls makes one instance per spin, after the energy for the bet
 * has been taken, and fills in the reels afterwards. Pay must run once per spin, because each call
 * pays again.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tuning;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Backend.Slot;

/// <summary>Gives the player what an outcome of the reels pays, and describes it for the answer.</summary>
internal sealed class SpinPrizes(Player player, int bet)
{
    private readonly SpinTuning _spin = player.Call.Tuning.Server.Spin;
    private readonly SlotMachineSettings _slot = player.Settings<SlotMachineSettings>();

    public SlotMachineTurnParameters Pay(SlotType? outcome) => outcome switch
    {
        SlotType.SingleCoin => PayCoins(_slot.singleCoinMoneyMin, _slot.singleCoinMoneyMax),
        SlotType.DoubleCoins => PayCoins(_slot.doubleCoinMoneyMin, _slot.doubleCoinMoneyMax),
        SlotType.Coins => PayCoins(_slot.tripleCoinMoneyMin, _slot.tripleCoinMoneyMax),
        SlotType.SingleChest => PayCoins(_slot.singleChestMoneyMin, _slot.singleChestMoneyMax),
        SlotType.DoubleChest => PayCoins(_slot.doubleChestMoneyMin, _slot.doubleChestMoneyMax),
        SlotType.Chest => PayCoins(_slot.tripleChestMoneyMin, _slot.tripleChestMoneyMax),
        SlotType.Energy => PayEnergy(player.Call.Random.Next(_slot.energyMin, _slot.energyMax + 1) * bet),
        SlotType.Defence => RaiseShields(),
        SlotType.Attack or SlotType.FakeAttack => GrantVisit(SlotType.Attack, player.State.Victims.Attack),
        SlotType.Raid or SlotType.FakeRaid => GrantVisit(SlotType.Raid, player.State.Victims.Raid),
        SlotType.Campaign => GrantSiege(),
        SlotType.Duel => PayDuelTokens(),
        SlotType.Bonus => CollectChips(),
        _ => new(),
    };

    private SlotMachineTurnParameters PayCoins(int least, int most)
    {
        // The upper bound is exclusive, so one is added to let the highest amount come up; as a
        // long, it can't overflow.
        double drawn = player.Call.Random.NextInt64(least, most + 1L) * player.CoinFactor;
        // Rounded down before the bet multiplies it. With steps of 100, a drawn 1,875 becomes
        // 1,800, and a bet of 3 pays 5,400.
        long coins = (long)(drawn / _spin.RoundCoinsTo) * _spin.RoundCoinsTo * bet;
        player.AddCoins(coins);
        return new() { coins = coins };
    }

    private SlotMachineTurnParameters PayEnergy(int energy)
    {
        player.AddEnergy(energy);
        return new() { energy = energy };
    }

    private SlotMachineTurnParameters RaiseShields()
    {
        // With 2 shields, a bet of 3 and a cap of 4, the player ends at 4 and the spare one is
        // paid as energy. The answer still names all 3. The spare must be worked out before the
        // state changes.
        int raised = Math.Min(player.State.Shields + bet, _spin.ShieldCap);
        int spare = player.State.Shields + bet - raised;
        player.State.Shields = raised;
        return PayEnergy(spare * _spin.EnergyPerSpareShield) with { shield = bet };
    }

    /// <summary>
    /// The visit granted before moves to EarlierVisit, and the one that was there is dropped.
    /// </summary>
    private SlotMachineTurnParameters GrantVisit(SlotType kind, string victim)
    {
        (player.State.EarlierVisit, player.State.Visit) = (player.State.Visit, new VisitState(kind, bet, victim));
        return new();
    }

    private SlotMachineTurnParameters GrantSiege()
    {
        bool isComplete = player.State.Village.IsComplete(player.Call.Tuning.Server.Building.Stages);
        // A riot gives a target even while the village is unfinished; an enemy counts only once it
        // is complete.
        bool hasCity = player.State.Campaign.HasRiot || (isComplete && player.State.Campaign.HasEnemy);
        if (hasCity)
        {
            player.State.Campaign.Attacks++;
        }
        else if (isComplete)
        {
            player.State.Gifts.SiegesWithoutCity++;
        }
        else
        {
            return PayEnergy(_spin.SiegeConsolationEnergy * bet);
        }

        // Spin took the whole bet, so a siege costs one energy at any bet: of 5 taken, 4 come
        // back. The consolation above returns before this.
        player.AddEnergy(bet - 1);
        return new() { returnedEnergyFromTowerPrice = bet - 1, showCampaignNotEnoughCities = !hasCity };
    }

    private SlotMachineTurnParameters PayDuelTokens()
    {
        // Widened before multiplying, so the product can't overflow an int.
        player.AddDuelTokens((long)_spin.DuelTokensPerBet * bet);
        return new();
    }

    private SlotMachineTurnParameters CollectChips()
    {
        player.Events.AddChips(static game => game.ChipsForHit3Symbols);
        return new();
    }
}
