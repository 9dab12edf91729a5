using HoardQuest.Game.Slot.Effects;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Gallery.Slot;

/// <summary>The slot machine at rest.</summary>
public sealed class SlotMachine : SlotScene
{
    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];
}

/// <summary>Without energy the wisp sleeps.</summary>
public sealed class SlotAsleep : SlotScene
{
    public override double At => 2.5;

    protected override void Show() => Player.EnergyAmount.Value = 0;
}

/// <summary>Three stones: a fight begins.</summary>
public sealed class SlotAttack : SlotScene
{
    public override double At => 1.9;

    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    protected override IReadOnlyList<SlotType> Reels => [SlotType.Attack, SlotType.Attack, SlotType.Attack];

    protected override void Show() => View.Effects.ShowBanner(SlotGameFxType.AttackFx);
}

/// <summary>Three sacks lead to somebody's garden.</summary>
public sealed class SlotRaid : SlotScene
{
    public override double At => 1.9;

    protected override IReadOnlyList<SlotType> Reels => [SlotType.Raid, SlotType.Raid, SlotType.Raid];

    protected override void Show() => View.Effects.ShowBanner(SlotGameFxType.RaidFx);
}

/// <summary>Three castles open the map.</summary>
public sealed class SlotSiege : SlotScene
{
    public override double At => 1.9;

    protected override IReadOnlyList<SlotType> Reels => [SlotType.Campaign, SlotType.Campaign, SlotType.Campaign];

    protected override void Show() => View.Effects.ShowBanner(SlotGameFxType.CampaignFx);
}

/// <summary>Three piles of coins burst.</summary>
public sealed class SlotCoins : SlotScene
{
    public override double At => 0.5;

    protected override IReadOnlyList<SlotType> Reels => [SlotType.Coins, SlotType.Coins, SlotType.Coins];

    protected override void Show() => View.Effects.CoinWinEffect.Play(SlotType.Coins, 123_600, bet: 10);
}

/// <summary>Three chests are one large one.</summary>
public sealed class SlotChest : SlotScene
{
    public override double At => 1;

    protected override IReadOnlyList<SlotType> Reels => [SlotType.Chest, SlotType.Chest, SlotType.Chest];

    protected override void Show() => View.Effects.CoinWinEffect.Play(SlotType.Chest, 84_000, bet: 3);
}

/// <summary>A wisp pours energy into the bar.</summary>
public sealed class SlotEnergy : SlotScene
{
    public override double At => 1.3;

    protected override IReadOnlyList<SlotType> Reels => [SlotType.Energy, SlotType.Energy, SlotType.Energy];

    protected override void Show() => View.Effects.PlaySmokeEnergyAnimation(0, withIcon: true);
}

/// <summary>Shields fly to the village.</summary>
public sealed class SlotShield : SlotScene
{
    public override double At => 1.6;

    protected override IReadOnlyList<SlotType> Reels => [SlotType.Defence, SlotType.Defence, SlotType.Defence];

    protected override void Show()
    {
        View.Effects.ShieldFx.Enabled = true;
        View.Effects.ShieldFx.Scale = 1;
        View.Effects.PlayGuardAnimation(1, 0, 0, id: 2);
        View.Effects.PlayGuardAnimation(1, 0, 0.3f, id: 1);
    }
}
