using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Attack;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Gallery.Village;

/// <summary>An attack: choosing a building, and what follows.</summary>
public abstract class EnemyVillageAttack : EnemyVillageScene
{
    private readonly PlayerAttackResponse _attack;

    protected EnemyVillageAttack(bool isGuarded = false, bool hasDog = false, bool hasLion = false)
        : base(VillageType.Attack)
    {
        PlayerAttackRewardsBuilding Reward(long level, long coins) =>
            new() { nextLevel = level, coins = coins, nextStatus = HouseStatus.Broken };
        _attack = new PlayerAttackResponse
        {
            village = VillageAt(7),
            victim = Victim,
            multiplier = 3,
            isDefenceAvailable = isGuarded,
            isDefenceCalledByDefencePet = hasDog,
            isDefenceAvoidedByAttackPet = hasLion,
            rewards = new PlayerAttackRewards
            {
                townHall = Reward(5, 411_730),
                home = Reward(3, 159_600),
                marketPlace = Reward(4, 333_330),
                statue = Reward(2, 56_000),
                wall = Reward(4, 240_000),
            },
        };
    }

    protected override PaperServer Server => new(_attack);

    protected override void Play() =>
        After(0.5f, () => Systems.Container.Resolve<IVillageController>().OnHouseClicked(HouseBonus.TownHall));
}

/// <summary>The town hall is hit.</summary>
public sealed class EnemyVillageHit : EnemyVillageAttack
{
    public override double At => 2;
}

/// <summary>What the attack has brought.</summary>
public sealed class EnemyVillageStruck : EnemyVillageAttack
{
    public override double At => 4;

    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];
}

/// <summary>The same where the player can tell others of it.</summary>
public sealed class EnemyVillageShowOff : EnemyVillageAttack
{
    public override double At => 4;

    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    protected override void Play()
    {
        base.Play();
        After(3, () => Controls.AttackUI.Find<AttackEndPanel>()!.CanShare = true);
    }
}

/// <summary>A shield stops the stone.</summary>
public sealed class EnemyVillageGuarded() : EnemyVillageAttack(isGuarded: true)
{
    public override double At => 1.5;
}

/// <summary>A corgi sends the catapult away.</summary>
public sealed class EnemyVillageDefended() : EnemyVillageAttack(isGuarded: true, hasDog: true)
{
    public override double At => 2;
}

/// <summary>The player's lion strikes.</summary>
public sealed class EnemyVillagePounced() : EnemyVillageAttack(hasLion: true)
{
    public override double At => 2.3;
}

/// <summary>The catapult has turned round for the wall.</summary>
public sealed class EnemyVillageThrow : EnemyVillageAttack
{
    public override double At => 0.75;

    protected override void Play() => After(0.5f, () => Systems.Container.Resolve<IVillageController>().OnHouseClicked(HouseBonus.Wall));
}

/// <summary>The player takes aim.</summary>
public sealed class EnemyVillageAim : EnemyVillageAttack
{
    protected override void Play()
    {
    }
}
