/*
 * Stages single moments of a duel on the real DuelScreen. Build installs the look and services,
 * fills the screen with two players and then starts Act, which derived scenes override to play
 * their moment. They vary the starting point through Skin, Self and Rival, mostly by copying the
 * base's player with one value changed.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Game;
using HoardQuest.Game.App;
using HoardQuest.Game.Duel.Arena;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot.Effects;
using HoardQuest.Protocol.Duel;

namespace HoardQuest.Gallery.Duel;

/// <summary>The duel's screen with two players whose castles have seen better days.</summary>
public abstract class DuelArenaScene : Exhibit
{
    protected virtual int Skin => 0;

    protected virtual DuelPlayer Self => new()
    {
        playerName = "Marina", avatarUrl = Cast.FaceOf("Marina"), hp = 85,
        coins = 1_284_500, townHallCost = 2_400_000,
    };

    protected virtual DuelPlayer Rival => new() { playerName = "Mirabel", avatarUrl = Cast.FaceOf("Mirabel"), hp = 85 };

    protected DuelScreen Screen { get; private set; } = null!;

    public override void Build(GameSystems systems)
    {
        var container = systems.Container;
        GameInstaller.InstallLook(systems);
        GameInstaller.InstallServices(container, ServerSettings.At("http://127.0.0.1:9"));
        // The fixed seed gives the same random sequence on every run.
        Screen = systems.Stage.Permanent.Add(new DuelScreen(new Random(3)));
        Screen.Arena.SetSkin(Skin);
        Screen.Show(Self, Rival);
        Screen.ShowRepair(240_000, 15);
        Screen.ShowTokens(7);
        Screen.ShowSeconds(7);
        // Act begins only after the screen is filled, so it may overwrite what Build has shown.
        // Build doesn't wait for it, and the animations go on after Build returns.
        Act().Forget();
    }

    /// <summary>
    /// By default it is the player's turn: the buttons work and the dice button comes in. An
    /// override that doesn't call the base gets none of this.
    /// </summary>
    protected virtual async Task Act()
    {
        Screen.ShowEnemyTurnText(Texts.DuelTurnYour);
        Screen.EnableButtons(true);
        await Screen.ShowDiceButton();
    }

    /// <summary>The player throws this, and it hits the rival's castle.</summary>
    protected async Task Throw(DiceResult result, int hp)
    {
        Screen.ShowEnemyTurnText(Texts.DuelTurnYour);
        // The hit waits until the attack is over, so the castle doesn't suffer before anything
        // reaches it. The hp is what the rival has left: 35 after the catapults, from 85 at the
        // start.
        await Screen.Arena.Player1.Attack(result, Screen.Arena.Player2);
        Screen.Arena.Player2.TakeHit(result, hp);
    }
}

public sealed class DuelNoon : DuelArenaScene;

public sealed class DuelCatapultAttack : DuelArenaScene
{
    public override double At => 2.4;

    protected override Task Act() => Throw(DiceResult.Catapults, 35);
}

public sealed class DuelRiderAttack : DuelArenaScene
{
    public override double At => 1.45;

    protected override Task Act() => Throw(DiceResult.Rider, 50);
}

public sealed class DuelWarriorAttack : DuelArenaScene
{
    public override double At => 1.6;

    protected override Task Act() => Throw(DiceResult.Warrior, 65);
}

/// <summary>A gate drops in front of the castle.</summary>
public sealed class DuelGate : DuelArenaScene
{
    public override double At => 0.5;

    protected override int Skin => 1;

    protected override async Task Act()
    {
        // The gate is raised only after the effect has finished.
        await Screen.Arena.PlayGuardAnimation(SlotGameFxType.DuelGateFx, Screen.Arena.Player1, moveAfter: true);
        Screen.Arena.Player1.RaiseGate();
    }
}

/// <summary>A gate swallows a boulder.</summary>
public sealed class DuelGateHit : DuelArenaScene
{
    public override double At => 2.4;

    protected override int Skin => 1;

    protected override DuelPlayer Rival => base.Rival with { hasGates = true };

    /// <summary>
    /// The gate takes the blow, so the hp passed is the 85 that the rival already has.
    /// </summary>
    protected override Task Act() => Throw(DiceResult.Catapults, 85);
}

/// <summary>The lamp pours its light over a ruin.</summary>
public sealed class DuelLamp : DuelArenaScene
{
    public override double At => 2.3;

    protected override int Skin => 2;

    protected override DuelPlayer Self => base.Self with { hp = 24 };

    protected override async Task Act()
    {
        await Screen.Arena.PlayGuardAnimation(SlotGameFxType.DuelHealFx, Screen.Arena.Player1, moveAfter: true);
        // The healing is started but not awaited, so the hp goes from 24 to 34 while it runs and
        // not after it.
        _ = Screen.Arena.Player1.StartHealAnimation(Sounds.DuelLamp);
        Screen.Arena.Player1.ChangeHP(34);
    }
}

/// <summary>Both dice show money.</summary>
public sealed class DuelMoney : DuelArenaScene
{
    public override double At => 0.7;

    /// <summary>
    /// The second amount is the new total: the 1_284_500 coins that Self starts with and the
    /// 120_000 won make 1_404_500.
    /// </summary>
    protected override async Task Act() => await Screen.PlayCoinsAnimation(isRivals: false, 120_000, 1_404_500, isTreasure: true);
}

/// <summary>The last seconds of the player's turn.</summary>
public sealed class DuelLastSeconds : DuelArenaScene
{
    public override double At => 0.5;

    protected override int Skin => 2;

    protected override DuelPlayer Self => base.Self with { hp = 62 };

    protected override DuelPlayer Rival => base.Rival with { hp = 24 };

    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    protected override Task Act()
    {
        // The base's turn is started but not awaited here, so the seconds and the alarm don't wait
        // for the dice button. ShowSeconds(3) replaces the 7 that Build has shown, and the task
        // goes back to Build's caller chain unfinished if need be.
        var buttonStands = base.Act();
        Screen.ShowSeconds(3);
        Screen.Press(isAlarm: true);
        return buttonStands;
    }
}

/// <summary>The rival shakes the dice before throwing them.</summary>
public sealed class DuelRivalsTurn : DuelArenaScene
{
    public override double At => 1.1;

    protected override Task Act()
    {
        Screen.ShowEnemyTurnText(Texts.DuelTurnEnemy);
        Screen.RivalsHud.Breathe(true);
        Screen.Arena.Dice.Shake();
        // Nothing here is awaited; the calls only set things going, so the task is complete at
        // once.
        return Task.CompletedTask;
    }
}

/// <summary>The player has let a turn pass.</summary>
public sealed class DuelMissedTurn : DuelArenaScene
{
    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    protected override DuelPlayer Self => base.Self with { hp = 15 };

    protected override DuelPlayer Rival => base.Rival with { hp = 30 };

    protected override Task Act()
    {
        Screen.Warning.Enabled = true;
        Screen.ShowEnemyTurnText(Texts.DuelTurnEnemy);
        return Task.CompletedTask;
    }
}

/// <summary>The rival's castle falls.</summary>
public sealed class DuelTriumph : DuelArenaScene
{
    public override double At => 1;

    protected override DuelPlayer Rival => base.Rival with { hp = 20 };

    protected override Task Act()
    {
        // The fall is called for directly and doesn't follow from a throw or from the rival's 20
        // hp.
        Screen.Arena.Player2.Fall();
        Screen.Arena.Player1.Cheer();
        return Task.CompletedTask;
    }
}

/// <summary>The duel begins in three seconds.</summary>
public sealed class DuelCountdown : DuelArenaScene
{
    public override double At => 0.6;

    protected override Task Act() => Screen.Add(new StartCounterController()).Count(3);
}

/// <summary>A repair costs more than the player has.</summary>
public sealed class DuelTooExpensive : DuelArenaScene
{
    protected override Task Act()
    {
        // The message is asked for outright, without a comparison of price and purse; the player's
        // coins stay as they are in Self.
        Screen.ShowNotEnoughMoney();
        return base.Act();
    }
}

/// <summary>Asks whether the player really wants to leave.</summary>
public sealed class DuelLeaving : DuelArenaScene
{
    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    public override void Build(GameSystems systems)
    {
        base.Build(systems);
        // The window manager is resolved after the base's Build, which installs the services.
        systems.Container.Resolve<IWindowManager>().Show(new DuelExitWindow(static () => { }));
    }
}
