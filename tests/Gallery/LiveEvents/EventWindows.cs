/*
 * Shows the window of an event and the window of its prize. EventAncient binds the events service
 * and opens the window for EventId and Chips, which its subclasses replace. EventReward builds on
 * SlotLive instead, so its EventId is that class's constant, and its subclasses change only
 * Reward.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Gallery.Foundation;
using HoardQuest.Gallery.Rewards;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Gallery.LiveEvents;

/// <summary>An event that many things bring chips for.</summary>
public class EventAncient : WindowScene
{
    protected virtual string EventId => "AncientGameEvent";

    protected virtual long Chips => 25 + 45 + 52;

    protected override void Open(GameSystems systems)
    {
        systems.Container.Bind<IEventsService>().FromInstance(Gifts.Shipped);
        Windows.Show(new GameEventWindow(SampleEvents.Run(EventId, Chips), GameEventIconRecord.Of(EventId)!));
    }
}

/// <summary>Only attacks count.</summary>
public sealed class EventBarbarian : EventAncient
{
    protected override string EventId => "BarbarianGameEvent";

    protected override long Chips => 30 + 45;
}

/// <summary>All its prizes are won.</summary>
public sealed class EventTropical : EventAncient
{
    protected override string EventId => "TropicalGameEvent";

    protected override long Chips => 10_000;
}

/// <summary>The prize of a step.</summary>
public class EventReward : SlotLive
{
    public override double At => 2;

    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    protected virtual RewardItem Reward => new(ResourceType.Energy, 15);

    /// <summary>
    /// Leaves out base.Show, so the event's icon isn't hung on the machine's bar and the bar isn't
    /// filled; only the window opens.
    /// </summary>
    protected override void Show() =>
        Windows.Show(new GameEventRewardWindow(GameEventIconRecord.Of(EventId)!, Reward, static () => new(800, 620)));
}

/// <summary>A longer sum than any event pays.</summary>
public sealed class EventRewardLimits : EventReward
{
    protected override RewardItem Reward => new(ResourceType.Coins, 188_880_000);
}

/// <summary>
/// A chest and not a sum of coins or energy; the event and its icon stay those of EventReward.
/// </summary>
public sealed class EventRewardChest : EventReward
{
    protected override RewardItem Reward => new(ResourceType.GoldenChest, 1);
}
