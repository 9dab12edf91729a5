using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Gallery.Village;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Duel;
using HoardQuest.Game.Monetisation.Sales;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot.Effects;
using HoardQuest.Game.Slot.Windows;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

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

    protected override void Show() => (Player.EnergyAmount.Value, Player.DynamicEnergyAmount.Value) = (0, 0);
}

/// <summary>Three stones: a fight begins.</summary>
public sealed class SlotAttack : SlotScene
{
    public override double At => 1.9;

    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    protected override IReadOnlyList<SlotType> Reels => [SlotType.Attack, SlotType.Attack, SlotType.Attack];

    protected override void Show() => View.Effects.ShowBanner(
        SlotGameFxType.AttackFx,
        new AttackEnemyModel { Name = { Value = "Mirabel" }, Icon = { Value = Cast.PictureOf("Mirabel") }, Coin = { Value = 860_400 } });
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

/// <summary>Three castles before the village is finished.</summary>
public class SlotSiegeTooEarly : SlotScene
{
    public override double At => 2.2;

    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    protected override IReadOnlyList<SlotType> Reels => [SlotType.Campaign, SlotType.Campaign, SlotType.Campaign];

    protected override void Show() =>
        View.Effects.ShowBanner(SlotGameFxType.CampaignFx).InsertCall(0.9f, () => View.Effects.Add(new SiegeConsolation(10)));
}

/// <summary>The same, when all is built and waits for repairs.</summary>
public sealed class SlotSiegeInRuins : SlotSiegeTooEarly
{
    protected override void Prepare(Container container)
    {
        VillageBuildingParameters ruin = new() { stage = 5, status = HouseStatus.Broken, nextSkin = HouseSkin.Farmer };
        VillageParameters village = new() { townHall = ruin, home = ruin, marketPlace = ruin, statue = ruin, wall = ruin };
        container.Rebind(new VillageParametersToVillageModelAdapter(container, PaperServer.Levels).Convert(village));
    }
}

/// <summary>A siege was won, and all cities are the player's.</summary>
public sealed class SlotSiegeWithoutCity : SlotScene
{
    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    protected override IReadOnlyList<SlotType> Reels => [SlotType.Campaign, SlotType.Campaign, SlotType.Campaign];

    protected override void Show() =>
        Windows.Show(new CampaignCityNotFoundWindow(
            new SaleData { Id = "gift", Items = [new() { type = SaleItemType.Energy, value = 20 }] }));
}

/// <summary>Three piles of coins burst.</summary>
public sealed class SlotCoins : SlotScene
{
    public override double At => 1.2;

    protected override IReadOnlyList<SlotType> Reels => [SlotType.Coins, SlotType.Coins, SlotType.Coins];

    protected override void Show() => View.Effects.CoinWinEffect.Play(Result, 123_600, bet: 10);
}

/// <summary>Three chests are one large one.</summary>
public sealed class SlotChest : SlotScene
{
    public override double At => 1.5;

    protected override IReadOnlyList<SlotType> Reels => [SlotType.Chest, SlotType.Chest, SlotType.Chest];

    protected override void Show() => View.Effects.CoinWinEffect.Play(Result, 84_000, bet: 3);
}

/// <summary>A wisp pours energy into the bar.</summary>
public sealed class SlotEnergy : SlotScene
{
    public override double At => 1.3;

    protected override IReadOnlyList<SlotType> Reels => [SlotType.Energy, SlotType.Energy, SlotType.Energy];

    protected override void Show() => View.Effects.PlaySmokeEnergyAnimation(0, withIcon: true, won: 30);
}

/// <summary>Shields fly to the village.</summary>
public sealed class SlotShield : SlotScene
{
    public override double At => 1.6;

    protected override IReadOnlyList<SlotType> Reels => [SlotType.Defence, SlotType.Defence, SlotType.Defence];

    protected override void Show()
    {
        View.Effects.ShineOnShields();
        View.Effects.PlayGuardAnimation(1, 0, 0, id: 2);
        View.Effects.PlayGuardAnimation(1, 0, 0.3f, id: 1);
    }
}

/// <summary>Two of three shields find a place, and the third becomes energy.</summary>
public sealed class SlotSpareShield : SlotScene
{
    public override double At => 1.5;

    protected override IReadOnlyList<SlotType> Reels => [SlotType.Defence, SlotType.Defence, SlotType.Defence];

    protected override void Show()
    {
        View.Effects.ShineOnShields();
        View.Effects.PlayGuardAnimation(1, 0, 0, id: 3);
        View.Effects.PlayGuardAnimation(1, 0, 0.3f, id: 2);
        View.Effects.PlayGuardAnimation(0, 1, 0.6f);
    }
}

/// <summary>Two piles of coins are still a gain.</summary>
public sealed class SlotDoubleCoins : SlotScene
{
    public override double At => 0.6;

    protected override IReadOnlyList<SlotType> Reels => [SlotType.Coins, SlotType.Defence, SlotType.Coins];

    protected override void Show()
    {
        View.CurrentWinCoins.Text = "26,400";
        View.Effects.CoinWinEffect.Play(Result, 26_400);
    }
}

/// <summary>Three dice call to a duel.</summary>
public sealed class SlotDuelBegins : SlotDuel
{
    public override double At => 1.9;

    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];
}

/// <summary>Three dice bring a duel token, which flies to its button.</summary>
public class SlotDuel : SlotScene
{
    public override double At => 3.9;

    protected override IReadOnlyList<SlotType> Reels => [SlotType.Duel, SlotType.Duel, SlotType.Duel];

    protected override void Show() => View.Effects.ShowDuelToken(View.JoinDuel, View.JoinDuel.StartAnimation);
}

/// <summary>A sum that hardly fits.</summary>
public sealed class SlotJackpot : SlotScene
{
    public override double At => 1.5;

    protected override IReadOnlyList<SlotType> Reels => [SlotType.Coins, SlotType.Coins, SlotType.Coins];

    protected override void Show() => View.Effects.CoinWinEffect.Play(Result, 1_234_560_000, bet: 100);
}

/// <summary>Help for whoever has run out of energy for the first time.</summary>
public sealed class SlotGift : SlotScene
{
    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    public override double At => 1.5;

    protected override void Show() => Windows.Show(new ZeroEnergyRewardWindow());
}

/// <summary>The same, as it flies to the counters.</summary>
public sealed class SlotGiftTaken : SlotScene
{
    public override double At => 1.85;

    protected override void Prepare(Container container) => container.Rebind<IRESTService>(new PaperServer(new ZeroEnergyRewardResponse()));

    protected override void Show()
    {
        var window = Windows.Show(new ZeroEnergyRewardWindow());
        GameLoop.Current.Motions.Wait(1.5f, window.CollectButton.Click);
    }
}

/// <summary>The wheel's button says which village opens the wheel; the duel's button says how many tokens there are, in full.</summary>
public sealed class SlotHints : SlotScene
{
    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    protected override void Show()
    {
        Player.DuelTokensAmount.Value = 1250;
        View.SlotGameSkin.AdsButton.ShowTooltip();
        View.Find<DuelButtonController>()!.ShowHint();
    }
}

/// <summary>Coins gush up for a reward.</summary>
public sealed class SlotFountain : SlotScene
{
    public override double At => 1.5;

    protected override void Show() => View.CoinsSystem.Play(3);
}
