using HoardQuest.Engine.Injection;
using HoardQuest.Gallery.Monetisation;
using HoardQuest.Gallery.Rewards;
using HoardQuest.Gallery.Slot;
using HoardQuest.Gallery.Village;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.LiveEvents.GreatVillage;
using HoardQuest.Game.Monetisation.Offers;
using HoardQuest.Game.Rewards;

namespace HoardQuest.Gallery.LiveEvents;

/// <summary>An event runs: its icon, and its bar on the machine.</summary>
public class SlotLive : SlotScene
{
    protected const string EventId = "BarbarianGameEvent";

    protected virtual long Chips => 30 + 45;

    protected override void Prepare(Container container)
    {
        container.Rebind<IGameEventsManager>(new SampleEvents.Manager(SampleEvents.Run(EventId, Chips)));
        container.Rebind<IEventsService>(Gifts.Shipped);
        container.Rebind<IEventsOffersManager>(new SampleOffers("mega_sale_pack2", "common_sale_pack"));
    }

    protected override void Show()
    {
        View.SlotGameSkin.EventProgress.Hang(GameEventIconRecord.Of(EventId));
        View.SlotGameSkin.EventProgress.Show(SampleEvents.Run(EventId, Chips).Progress.CurrentValue);
    }
}

/// <summary>Chips on their way into the bar.</summary>
public sealed class EventChips : SlotLive
{
    public override double At => 1.1;

    protected override void Show()
    {
        base.Show();
        var bar = View.SlotGameSkin.EventProgress;
        var shown = SampleEvents.Run(EventId, Chips).Progress.CurrentValue;
        bar.Receive(View.Add(new ChipFlight()), shown, 10).Forget();
    }
}

/// <summary>A present is promised for the next village.</summary>
public class GreatVillage : SlotLive
{
    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    protected override void Show() => Windows.Show(new GreatVillageGameEventWindow());
}

/// <summary>The promised present is given.</summary>
public sealed class GreatVillageReward : GreatVillage
{
    protected override void Show() => Windows.Show(new GreatVillageGameEventRewardWindow());
}

/// <summary>The icons beside the village: the running event, and the present that is promised for the next village.</summary>
public sealed class VillageLive : OwnVillageScene
{
    protected override void Prepare(Container container) =>
        container.Rebind<IGameEventsManager>(
            new SampleEvents.Manager(SampleEvents.Run("BarbarianGameEvent", 75), SampleEvents.Run("GreatVillageEvent", 0)));
}

/// <summary>The icon of the running event beside the wheel.</summary>
public sealed class WheelLive : WheelScene
{
    protected override long TimeLeft => 28_752_000;

    protected override void Prepare(Container container) =>
        container.Rebind<IGameEventsManager>(new SampleEvents.Manager(SampleEvents.Run("TropicalGameEvent", 75)));
}
