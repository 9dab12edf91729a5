using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Monetisation.Offers;

namespace HoardQuest.Game.LiveEvents.Icons;

/// <summary>
/// The icons of all that is on at the moment, beside the reels, the wheel and the village: events on the left, offers on the right.
/// </summary>
public sealed class LiveIcons : Node
{
    private const float NodEvery = 4;

    private readonly EventsIconsContainer _events = new();
    private readonly SalesIconsContainer _sales = new();
    private int _next;

    public LiveIcons() => (Anchor, Children) = (Anchor.Stretch, [_events, _sales]);

    /// <inheritdoc cref="EventsIconsContainer.IsInVillage"/>
    public bool IsInVillage { init => _events.IsInVillage = value; }

    /// <summary>Called with the number of events, so that what stands beside them can make room.</summary>
    public Action<int>? EventsChanged { init => _events.Changed = value; }

    protected override void Created() => Motions.Sequence().Wait(NodEvery).Call(Nod).SetLoops(-1).OwnedBy(this);

    // Never two at once.
    private void Nod()
    {
        LiveIcon[] icons = [.. _events.Icons, .. _sales.Icons];
        if (icons.Length > 0)
        {
            _next = (_next + 1) % icons.Length;
            icons[_next].Nod();
        }
    }
}
