using HoardQuest.Engine.Hosting;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Player;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Gallery.Campaign;

/// <summary>The first siege: one city, and fog all round.</summary>
public sealed class CampaignStart : CampaignMapScene
{
    protected override EnterPoint EnterPoint => EnterPoint.SlotEnter;
}

/// <summary>Half of the road is behind the player, one city is besieged and another riots.</summary>
public sealed class CampaignMiddle : CampaignMapScene
{
    protected override EnterPoint EnterPoint => EnterPoint.SlotEnter;

    protected override int Own => 12;

    protected override int Hits => 2;

    protected override int? Riot => 5;

    protected override long Taxes => 84_000;
}

/// <summary>The city that riots lies at the map's upper edge, where the message about it would usually be.</summary>
public sealed class CampaignRiotAtEdge : CampaignMapScene
{
    protected override EnterPoint EnterPoint => EnterPoint.SlotEnter;

    protected override int Own => 18;

    protected override int? Riot => 17;
}

/// <summary>Rivals roam between the cities, and one has something to say.</summary>
public sealed class CampaignRivals : CampaignMapScene
{
    public override double At => 6;

    protected override int Own => 8;

    protected override IResponse[] Answers =>
        [.. base.Answers, new GetCampaignChestsResponse { chests = [.. Enumerable.Repeat(true, 36)] }];

    public override void Build(GameSystems systems)
    {
        base.Build(systems);
        systems.Loop.Motions.Wait(5, () =>
        {
            var rival = systems.Stage.FindAll<CatapultController>().First();
            systems.Stage.Find<CampaignScrollCameraController>()!.LookAt(rival.Position);
            Press(rival.Find<ClickListener>()!);
        });
    }
}

/// <summary>Just looking; all cities are the player's.</summary>
public sealed class CampaignEnd : CampaignMapScene
{
    protected override int Own => Cities;

    protected override long Taxes => 1_284_000;
}

/// <summary>A boulder is on its way.</summary>
public sealed class CampaignSiege : CampaignMapScene
{
    public override double At => 8.5;

    protected override EnterPoint EnterPoint => EnterPoint.SlotEnter;

    protected override IResponse[] Answers => [.. base.Answers, new AttackResponse { campaign = Describe(0, 1) with { attacks = 0 } }];

    public override void Build(GameSystems systems)
    {
        base.Build(systems);
        Attack(0).Forget();
    }
}

/// <summary>The village waits for repairs, and the catapult for the village.</summary>
public sealed class CampaignInRuins : CampaignMapScene
{
    protected override EnterPoint EnterPoint => EnterPoint.SlotEnter;

    protected override HouseStatus Houses => HouseStatus.Broken;

    public override void Build(GameSystems systems)
    {
        base.Build(systems);
        Attack(0).Forget();
    }
}

/// <summary>The city is celebrated, and the fog gives way to the next one.</summary>
public sealed class CampaignGoesOn : CampaignConquest
{
    public override double At => 11;

    public override void Build(GameSystems systems)
    {
        base.Build(systems);
        Later(7, () => Press(Systems.Stage.Find<CampaignHud>()!.CityCapturedCongrats)).Forget();
    }
}

/// <summary>The last hit takes the city.</summary>
public class CampaignConquest : CampaignMapScene
{
    public override double At => 8;

    protected override EnterPoint EnterPoint => EnterPoint.SlotEnter;

    protected override int Hits => 2;

    protected override IResponse[] Answers => [.. base.Answers, new AttackResponse { campaign = Describe(1, 0) with { attacks = 0 } }];

    public override void Build(GameSystems systems)
    {
        base.Build(systems);
        Attack(0).Forget();
    }
}

/// <summary>A calm city begins to riot while the player looks at the map.</summary>
public sealed class CampaignRiotBegins : CampaignMapScene
{
    public override double At => 8;

    protected override int Own => 2;

    public override void Build(GameSystems systems)
    {
        base.Build(systems);
        Later(2, () =>
            Systems.Stage.Scene!.Container.Resolve<CampaignModel>().UpdateCities([new CityModel(0, CityState.Resistance)])).Forget();
    }
}

/// <summary>The player makes peace with a city that riots.</summary>
public sealed class CampaignRiotEnds : CampaignMapScene
{
    public override double At => 3.4;

    protected override EnterPoint EnterPoint => EnterPoint.SlotEnter;

    protected override int Own => 2;

    protected override int? Riot => 1;

    protected override IResponse[] Answers =>
        [.. base.Answers, new DefeatResponse { cities = [new() { id = 1, status = CityState.Player, health = 3 }] }];

    public override void Build(GameSystems systems)
    {
        base.Build(systems);
        systems.Preferences.SetString("riot_reminder", systems.Loop.RealTime.GetUtcNow().ToString("O"));
        Later(2, () => Systems.Stage.Scene!.Container.Resolve<ICampaignController>().Defeat(1)).Forget();
    }
}

/// <summary>A chest from the map has something in it.</summary>
public sealed class CampaignMapChest : CampaignMapScene
{
    public override double At => 5.2;

    protected override int Own => 2;

    protected override IResponse[] Answers =>
    [
        .. base.Answers,
        new GetCampaignChestsResponse { chests = [.. Enumerable.Repeat(true, 36)] },
        new OpenCampaignChestsResponse { reward = new() { count = 12_500 }, timeToNext = 60 },
    ];

    public override void Build(GameSystems systems)
    {
        base.Build(systems);
        Later(2.5f, () => Press(Systems.Stage.FindAll<CampaignChest>().First(IsInView))).Forget();
        Later(4, () => Press(Systems.Stage.Find<ChestRewardController>()!)).Forget();
    }
}

/// <summary>Coins leave the tower for the player's purse.</summary>
public sealed class CampaignTaxes : CampaignMapScene
{
    public override double At => 3.3;

    protected override int Own => 5;

    protected override long Taxes => 84_000;

    protected override IResponse[] Answers => [.. base.Answers, new CollectTaxesResponse { successful = true }];

    public override void Build(GameSystems systems)
    {
        base.Build(systems);
        Later(2, () => Press(Systems.Stage.Find<CollectAnimationController>()!)).Forget();
        Later(3.3f, () => Systems.Container.Resolve<IPlayerController>().SetCoinsValue(1_368_500)).Forget();
    }
}

/// <summary>The map can't be shown.</summary>
public sealed class CampaignNotYet : CampaignMapScene
{
    public override void Build(GameSystems systems)
    {
        base.Build(systems);
        Later(0.5f, () => Systems.Stage.Scene!.Interface.Add(new CampaignSoon(static () => { }))).Forget();
    }
}

/// <summary>The player was away too long: the besieged city has mended its walls.</summary>
public sealed class CampaignRepaired : CampaignMapScene
{
    protected override EnterPoint EnterPoint => EnterPoint.SlotEnter;

    protected override int Own => 5;

    protected override IResponse[] Answers => [new CheckForAttacksResponse { campaign = Describe(Own, 0), reset = true }];
}
