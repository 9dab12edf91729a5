using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.LiveEvents.GreatVillage;
using HoardQuest.Game.Monetisation.Offers;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.LiveEvents.Icons;

/// <summary>
/// The icons of all that is on at the moment, beside the reels, the wheel and the village: events on the left, offers on the right.
/// Each feature adds its own, and has a line in <see cref="Features"/>.
/// </summary>
public sealed class LiveIcons : Node
{
    private const float MoveTime = 0.2f;
    private const float NodEvery = 4;

    /// <summary>Each adds the icons of its feature, and keeps them up to date while this node exists.</summary>
    private static readonly Action<LiveIcons, Container>[] Features =
    [
        GameEventIcons.Fill,
        GreatVillageIcon.Fill,
        OfferIcons.Fill,
    ];

    /// <summary>The upper left corners on the left side; those on the right mirror them.</summary>
    private static readonly Vector2[] Corners = [new(30, 146), new(30, 306), new(218, 306), new(406, 306)];

    private readonly List<LiveIcon> _left = [];
    private readonly List<LiveIcon> _right = [];
    private int _next;

    public LiveIcons() => Anchor = Anchor.Stretch;

    /// <summary>Whether the icons stand beside the village. Some are shown only there.</summary>
    public bool IsInVillage { get; init; }

    /// <summary>Called with the number of events, so that what stands beside them can make room.</summary>
    public Action<int>? EventsChanged { get; init; }

    /// <summary>Puts an event's icon in its place; the others make room.</summary>
    public void AddEvent(LiveIcon icon) => Put(icon, _left);

    public void AddOffer(LiveIcon icon) => Put(icon, _right);

    public void Remove(LiveIcon icon)
    {
        icon.Destroy();
        if (_left.Remove(icon) | _right.Remove(icon))
        {
            MakeRoom();
        }
    }

    protected override void Created()
    {
        foreach (var fill in Features)
        {
            fill(this, Container!);
        }

        Motions.Sequence().Wait(NodEvery).Call(Nod).SetLoops(-1).OwnedBy(this);
    }

    private void Put(LiveIcon icon, List<LiveIcon> side)
    {
        int place = side.FindLastIndex(other => other.Rank <= icon.Rank) + 1;
        side.Insert(place, icon);
        Add(icon).Position = PlaceOf(icon);
        MakeRoom();
    }

    private void MakeRoom()
    {
        EventsChanged?.Invoke(_left.Count);

        // An icon that is in its place moves there all the same: it may have been sent elsewhere in this very frame.
        foreach (var icon in _left.Concat(_right))
        {
            Motions.To(icon.Position, PlaceOf(icon), MoveTime, at => icon.Position = at).OwnedBy(icon);
        }
    }

    private Vector2 PlaceOf(LiveIcon icon)
    {
        int left = _left.IndexOf(icon);
        var corner = Corners[Math.Min(left < 0 ? _right.IndexOf(icon) : left, Corners.Length - 1)];
        float x = corner.X + (LiveIcon.Side / 2) - (Stage.Width / 2);
        return new Vector2(left < 0 ? -x : x, (Stage.Height / 2) - corner.Y - (LiveIcon.Side / 2));
    }

    // Never two at once.
    private void Nod()
    {
        if (_left.Count + _right.Count > 0)
        {
            _next = (_next + 1) % (_left.Count + _right.Count);
            (_next < _left.Count ? _left[_next] : _right[_next - _left.Count]).Nod();
        }
    }
}
