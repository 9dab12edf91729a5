using HoardQuest.Engine.Hosting;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Server;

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

/// <summary>Rivals roam between the cities, and one has something to say.</summary>
public sealed class CampaignRivals : CampaignMapScene
{
    public override double At => 6;

    protected override int Own => 8;

    protected override IResponse[] Answers => [.. base.Answers, new GetCampaignChestsResponse { chests = [.. Enumerable.Repeat(true, 36)] }];

    public override void Build(GameSystems systems)
    {
        base.Build(systems);
        systems.Loop.Motions.Wait(5, () =>
        {
            var rival = systems.Stage.FindAll<MapCatapult>().Last().Find<ClickListener>()!;
            systems.Stage.Touches.Press(rival.ToWindow(default));
            systems.Stage.Touches.Release(rival.ToWindow(default));
        });
    }
}

/// <summary>Just looking; all cities are the player's.</summary>
public sealed class CampaignEnd : CampaignMapScene
{
    protected override int Own => Cities;

    protected override long Taxes => 1_284_000;
}

/// <summary>The catapult is on its way.</summary>
public sealed class CampaignSiege : CampaignMapScene
{
    public override double At => 7;

    protected override EnterPoint EnterPoint => EnterPoint.SlotEnter;

    protected override IResponse[] Answers => [.. base.Answers, new AttackResponse { campaign = Describe(0, 1) with { attacks = 0 } }];

    public override void Build(GameSystems systems)
    {
        base.Build(systems);
        Attack(0).Forget();
    }
}

/// <summary>The last hit takes the city.</summary>
public sealed class CampaignConquest : CampaignMapScene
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
