using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Foundation.Clouds;

/// <summary>Three banks of cloud that come in from each side, one row after the other.</summary>
public sealed class CloudsOverlayView : Node
{
    private const float RowTime = 0.45f;
    private const float RowsApart = 0.06f;
    private const float GatherTime = 0.3f;
    private const float ClearTime = 0.15f;
    private const float Way = 860;

    // Closed clouds go on crowding in, so that a long wait doesn't look like a standstill.
    private const float Crowding = 40;
    private const float CrowdingTime = 4;

    private static readonly PictureId[] Left = [Pictures.OverlayCloudLeft1, Pictures.OverlayCloudLeft2, Pictures.OverlayCloudLeft3];
    private static readonly PictureId[] Right = [Pictures.OverlayCloudRight1, Pictures.OverlayCloudRight2, Pictures.OverlayCloudRight3];

    private readonly CloudRow[] _rows;
    private readonly Node _clouds;
    private Motion? _motion;
    private Motion? _tint;

    public CloudsOverlayView()
    {
        Anchor = Anchor.Stretch;
        _rows = [.. Enumerable.Range(0, Left.Length).Select(static row => new CloudRow(Left[row], Right[row], -125 + (660 * row)))];
        _clouds = new Node { Anchor = Anchor.Stretch, Alpha = 0, FadesAsOne = true, Children = [.. _rows] };
        Children = [_clouds, ClickBlocker];
    }

    /// <summary>Swallows every touch while it is switched on.</summary>
    public Blocker ClickBlocker { get; } = new() { Enabled = false };

    public void Close(Action closed)
    {
        Tint(1, GatherTime);
        Play(0, () =>
        {
            _motion = Motions.To(0, -Crowding, CrowdingTime, Spread).OwnedBy(this);
            closed();
        });
    }

    public void Open(Action opened) => Play(Way, () =>
    {
        Tint(0, ClearTime);
        opened();
    });

    public void HoldClosed() => Hold(0, 1);

    public void HoldOpen() => Hold(Way, 0);

    private void Hold(float apart, float alpha)
    {
        _motion?.Kill();
        _tint?.Kill();
        Spread(apart);
        _clouds.Alpha = alpha;
    }

    private void Play(float apart, Action ended)
    {
        _motion?.Kill();
        var rows = Motions.Sequence().OwnedBy(this).OnComplete(ended);
        for (int i = 0; i < _rows.Length; i++)
        {
            var row = _rows[i];
            rows.Insert(i * RowsApart, Motions.To(row.Apart, apart, RowTime, value => row.Apart = value));
        }

        _motion = rows;
    }

    private void Spread(float apart)
    {
        foreach (var row in _rows)
        {
            row.Apart = apart;
        }
    }

    private void Tint(float alpha, float seconds)
    {
        _tint?.Kill();
        _tint = _clouds.FadeTo(alpha, seconds).SetEase(Ease.ExpoOut).OwnedBy(this);
    }

    private sealed class CloudRow : Node
    {
        private readonly Node _left;
        private readonly Node _right;

        public CloudRow(PictureId left, PictureId right, float top)
        {
            Anchor = Anchor.Stretch;
            Children = [_left = Bank(left, -40, top), _right = Bank(right, 260, top)];
            Apart = Way;
        }

        /// <summary>How far the two banks have still to go until they meet.</summary>
        public float Apart
        {
            get;
            set
            {
                field = value;
                (_left.X, _right.X) = (-value, value);
            }
        }

        private static Node Bank(PictureId picture, float left, float top) =>
            new() { Anchor = Anchor.Stretch, Children = [new Picture(picture) { Place = (left, top, 860, 800) }] };
    }
}
