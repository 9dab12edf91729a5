using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Raid;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Gallery.Village;

/// <summary>A raid, pit after pit. Negative sums are chests.</summary>
public abstract class EnemyVillageRaid(bool hasPet = false, params long[] coins) : EnemyVillageScene(VillageType.Raid)
{
    private const float DigTime = 2;

    protected override PaperServer Server { get; } = new(
        new PlayerRaidResponse
        {
            village = VillageAt(1),
            victim = Victim,
            multiplier = 2,
            availableDigs = hasPet ? coins.Length - 1 : coins.Length,
            isPetAvailable = hasPet,
            pits = [.. coins.Select(sum =>
                sum < 0 ? new PitParameters { gameObject = $"chest_{-sum}" } : new PitParameters { coins = sum })],
            clearCoins = coins.Sum(sum => Math.Max(0, sum)),
        });

    protected override void Play()
    {
        for (int dig = 0; dig < coins.Length; dig++)
        {
            After(0.5f + (dig * DigTime), Dig);
        }
    }

    private void Dig()
    {
        if (((RaidVillageController)Systems.Container.Resolve<IVillageController>()).UndiggedPits is [.., var pit])
        {
            pit.Click();
        }
    }
}

/// <summary>The second pit pays, and the hand still points at others.</summary>
public sealed class EnemyVillageDigging() : EnemyVillageRaid(false, 130_000, 214_500, 0)
{
    public override double At => 3.6;
}

/// <summary>Every pit has paid.</summary>
public sealed class EnemyVillageDugUp() : EnemyVillageRaid(false, 130_000, 214_500, 99_000)
{
    public override double At => 9;

    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];
}

/// <summary>The player has no digs left, and the racoon digs once more.</summary>
public sealed class EnemyVillagePetDig() : EnemyVillageRaid(true, 130_000, 0, 99_000, 45_000)
{
    public override double At => 8.6;
}

/// <summary>Somebody has buried a chest.</summary>
public sealed class EnemyVillageChest() : EnemyVillageRaid(false, 130_000, -1, -3)
{
    public override double At => 5.2;
}
