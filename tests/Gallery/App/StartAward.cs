/*
 * Opens the window with a new player's gift, backed by a made-up events service and a PaperServer.
 * Open binds both services before it shows the window.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Gallery.Foundation;
using HoardQuest.Gallery.Rewards;
using HoardQuest.Gallery.Village;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Gallery.App;

/// <summary>What a new player gets for the road.</summary>
public class StartAward : WindowScene
{
    protected virtual IEventsService Award => Gifts.Of((ResourceType.Coins, 250_000), (ResourceType.Energy, 15));

    protected override void Open(GameSystems systems)
    {
        systems.Container.Bind<IEventsService>().FromInstance(Award);
        systems.Container.Bind<IRESTService>().FromInstance(new PaperServer());
        Windows.Show(new StartAwardWindow());
    }
}

/// <summary>More than any gift holds.</summary>
public sealed class StartAwardLimits : StartAward
{
    /// <summary>
    /// Replaces only the gift: Open reads this property when it binds the service, so the rest of
    /// the scene stays the same.
    /// </summary>
    protected override IEventsService Award =>
        Gifts.Of((ResourceType.Coins, 999_250_000), (ResourceType.Food, 3), (ResourceType.GoldenChest, 1));
}
