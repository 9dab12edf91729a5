using HoardQuest.Engine.Nodes;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Slot.Reels;

/// <summary>The strip of a reel: every symbol once, one above the other, and then from the beginning.</summary>
public sealed class SlotListView : Node
{
    public const float Spacing = 236;

    private readonly SlotIconView[] _images;
    private readonly Dictionary<SlotType, SlotIconView> _icons;

    /// <param name="order">The symbols from below; no two that look alike are neighbours.</param>
    public SlotListView(IEnumerable<SlotType> order)
    {
        Anchor = Anchor.Stretch;
        Children = _images = [.. order.Select((type, place) => new SlotIconView(type, place * Spacing))];
        _icons = _images.ToDictionary(icon => icon.Type);
    }

    public IReadOnlyDictionary<SlotType, SlotIconView> Icons => _icons;

    /// <summary>The symbols as they follow one another from below.</summary>
    public IReadOnlyList<SlotIconView> Images => _images;

    /// <summary>After so many units it looks the same again.</summary>
    public float ListHeight => _images.Length * Spacing;

    /// <summary>Moves the strip, which has no end: a symbol that leaves it on one side comes back on the other.</summary>
    /// <param name="position">How far the strip is moved up.</param>
    public void Scroll(float position)
    {
        foreach (var icon in _images)
        {
            float y = icon.StripPlace + position;
            icon.Y = y - (ListHeight * MathF.Round(y / ListHeight));
        }
    }

    public void Blur(float share)
    {
        foreach (var icon in _images)
        {
            icon.Blur(share);
        }
    }
}
