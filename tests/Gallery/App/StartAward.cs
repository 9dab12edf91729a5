using HoardQuest.Engine.Hosting;
using HoardQuest.Gallery.Foundation;
using HoardQuest.Gallery.Rewards;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Gallery.App;

/// <summary>What a new player gets for the road.</summary>
public sealed class StartAward : WindowScene
{
    protected override void Open(GameSystems systems)
    {
        systems.Container.Bind<IEventsService>().FromInstance(Gifts.Of((ResourceType.Coins, 250_000), (ResourceType.Energy, 15)));
        Windows.Show(new StartAwardWindow());
    }
}

/// <summary>More than any gift holds.</summary>
public sealed class StartAwardLimits : WindowScene
{
    protected override void Open(GameSystems systems)
    {
        systems.Container.Bind<IEventsService>().FromInstance(
            Gifts.Of((ResourceType.Coins, 999_250_000), (ResourceType.Food, 3), (ResourceType.GoldenChest, 1)));
        Windows.Show(new StartAwardWindow());
    }
}
