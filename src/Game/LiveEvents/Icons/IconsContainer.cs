using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Async;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.LiveEvents.Icons;

/// <summary>The icons on one side of the screen. They make room for each other.</summary>
public abstract class IconsContainer : Node
{
    private const float MoveTime = 0.2f;

    /// <summary>The upper left corners on the left side; those on the right mirror them.</summary>
    private static readonly Vector2[] Corners = [new(30, 146), new(30, 306), new(218, 306), new(406, 306)];

    private readonly bool _isOnRight;
    private readonly List<LiveIcon> _icons = [];

    protected IconsContainer(bool isOnRight) => (_isOnRight, Anchor) = (isOnRight, Anchor.Stretch);

    public IReadOnlyList<LiveIcon> Icons => _icons;

    /// <summary>Called with the number of icons whenever it changes.</summary>
    public Action<int>? Changed { get; set; }

    /// <summary>Puts an icon in its place; the others make room.</summary>
    public void Put(LiveIcon icon)
    {
        _icons.Insert(_icons.FindLastIndex(other => other.Rank <= icon.Rank) + 1, icon);
        Add(icon).Position = PlaceOf(icon);
        MakeRoom();
    }

    public void Remove(LiveIcon icon)
    {
        icon.Destroy();
        if (_icons.Remove(icon))
        {
            MakeRoom();
        }
    }

    /// <summary>Shows an icon for each thing in a list, except for those that have none.</summary>
    protected void Follow<T>(ILiveList<T> things, Func<T, LiveIcon?> createIcon)
        where T : class
    {
        Dictionary<T, LiveIcon> icons = [];
        things.Follow(
            thing =>
            {
                if (createIcon(thing) is { } icon)
                {
                    Put(icons[thing] = icon);
                }
            },
            thing =>
            {
                if (icons.Remove(thing, out var icon))
                {
                    Remove(icon);
                }
            }).AddTo(Lifetime);
    }

    private void MakeRoom()
    {
        Changed?.Invoke(_icons.Count);

        // An icon that is in its place moves there all the same: it may have been sent elsewhere in this very frame.
        foreach (var icon in _icons)
        {
            Motions.To(icon.Position, PlaceOf(icon), MoveTime, at => icon.Position = at).OwnedBy(icon);
        }
    }

    private Vector2 PlaceOf(LiveIcon icon)
    {
        var corner = Corners[Math.Min(_icons.IndexOf(icon), Corners.Length - 1)];
        float x = corner.X + (LiveIcon.Side / 2) - (Stage.Width / 2);
        return new Vector2(_isOnRight ? -x : x, (Stage.Height / 2) - corner.Y - (LiveIcon.Side / 2));
    }
}
