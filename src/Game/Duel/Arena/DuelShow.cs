using HoardQuest.Game.Player;
using HoardQuest.Game.Slot.Effects;
using HoardQuest.Protocol.Duel;

namespace HoardQuest.Game.Duel.Arena;

/// <summary>Shows in the arena what has happened in the duel.</summary>
internal sealed class DuelShow(DuelScreen screen, DuelSettings settings, IPlayerModel player)
{
    private readonly DuelArena _arena = screen.Arena;
    private long _rivalCoins;

    /// <summary>Shows the duel as the player finds it.</summary>
    public void Begin(DuelStanding duel)
    {
        _arena.SetSkin(duel.Room.roomSkin);
        screen.Show(duel.Self, duel.Rival);
        screen.ShowSeconds((int)(settings.roundTime / 1000));
        screen.ShowTokens(player.DuelTokensAmount.CurrentValue);
        screen.ShowRepair(settings.RepairPrice(duel.Self.townHallCost), settings.RestoreHPCount);

        // On a late arrival only the rival's current coins are known, not what was won before.
        _rivalCoins = duel.Rival.coins;
    }

    /// <summary>Lets the dice roll, or takes them away if there is no throw to see.</summary>
    public async Task RollDice(DuelStanding duel, bool isSeen)
    {
        if (duel.IsPlayersMove)
        {
            // Two missed turns in a row lose the duel.
            screen.Warning.Enabled = duel is { Self.result: DiceResult.NotDiced, Room: { isTutorial: false, sessionEnd: false } };
        }

        if (isSeen)
        {
            int blank = duel.Room.id.Sum(static letter => letter) + duel.Round;
            await _arena.Dice.Play(duel.Active.result, isRivals: !duel.IsPlayersMove, blank);
        }
        else
        {
            _arena.Dice.TakeUp();
        }
    }

    /// <summary>Shows what the dice bring.</summary>
    public async Task PlayThrow(DuelStanding duel)
    {
        bool isRivals = !duel.IsPlayersMove;
        var (attacker, victim) = isRivals ? (_arena.Player2, _arena.Player1) : (_arena.Player1, _arena.Player2);
        var active = duel.Active;
        bool isGate = active.result == DiceResult.Gates;

        // Only a gate or a lamp can be needed.
        bool isNeeded = isGate ? !attacker.HasGate : active.result == DiceResult.Lamp && attacker.IsDamaged;
        if (active.result is DiceResult.Gates or DiceResult.Lamp)
        {
            await _arena.PlayGuardAnimation(
                isGate ? SlotGameFxType.DuelGateFx : SlotGameFxType.DuelHealFx, attacker, moveAfter: isNeeded);
        }

        switch (active.result)
        {
            case DiceResult.Catapults or DiceResult.Rider or DiceResult.Warrior:
                await attacker.Attack(active.result, victim);
                victim.TakeHit(active.result, (isRivals ? duel.Self : duel.Rival).hp);
                break;
            case DiceResult.Gates when isNeeded:
                attacker.RaiseGate();
                break;
            case DiceResult.Lamp when isNeeded:
                var healing = attacker.StartHealAnimation(Sounds.DuelLamp);
                attacker.ChangeHP(active.hp);
                await healing;
                break;
            default:
                long won = active.coins - (isRivals ? _rivalCoins : screen.Coins.Value);
                // A lesson that is taken again pays nothing.
                if (won > 0)
                {
                    await screen.PlayCoinsAnimation(isRivals, won, active.coins, active.result == DiceResult.Money);
                }

                break;
        }
    }

    /// <summary>Brings both sides into the state that the server has sent.</summary>
    public void Settle(DuelStanding duel)
    {
        _arena.Player1.Settle(duel.Self);
        _arena.Player2.Settle(duel.Rival);
        _rivalCoins = duel.Rival.coins;
        if (duel.Room is not { isTutorial: true, sessionEnd: true })
        {
            screen.Coins.Value = duel.Self.coins;
        }
    }

    /// <summary>One castle falls, and the other one cheers. After a draw both stand.</summary>
    public void End(DuelGameResult result)
    {
        screen.HideDiceButton();
        if (result != DuelGameResult.Draw)
        {
            (result == DuelGameResult.Win ? _arena.Player2 : _arena.Player1).Fall();
            (result == DuelGameResult.Win ? _arena.Player1 : _arena.Player2).Cheer();
        }
    }
}
