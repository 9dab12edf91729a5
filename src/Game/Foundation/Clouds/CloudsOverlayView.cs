using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Clouds;

/// <summary>
/// Clouds that come in from both sides, one row after the other, and lie over each other until nothing is seen between them.
/// </summary>
public sealed class CloudsOverlayView : Node
{
    private const float RowTime = 0.38f;
    private const float RowsApart = 0.02f;
    private const float GatherTime = 0.3f;
    private const float ClearTime = 0.15f;
    private const float Way = 900;

    // Closed clouds go on crowding in, so that a long wait doesn't look like a standstill.
    private const float Crowding = 40;
    private const float CrowdingTime = 4;

    // In each row the second lies in front and reaches over the middle, now from the left, now from the right: the sky has no seam.
    private static readonly (Billow Behind, Billow InFront)[] Sky =
    [
        (new(Pictures.CloudBillow2, -330, 930, 1.8f, Inks.CloudFarthest),
            new(Pictures.CloudBillow1, 320, 900, 1.7f, Inks.CloudFar, IsFlipped: true)),
        (new(Pictures.CloudBillow3, 450, 620, 2, Inks.CloudFarthest),
            new(Pictures.CloudBillow1, -240, 640, 1.8f, Color.White, IsFlipped: true)),
        (new(Pictures.CloudBillow2, -440, 320, 1.8f, Inks.CloudFar),
            new(Pictures.CloudBillow1, 260, 340, 1.9f, Inks.CloudBehind, IsFlipped: true)),
        (new(Pictures.CloudBillow1, 450, 30, 1.6f, Inks.CloudFarthest),
            new(Pictures.CloudBillow2, -240, -10, 1.9f, Color.White, IsFlipped: true)),
        (new(Pictures.CloudBillow3, -450, -320, 2, Inks.CloudFarthest),
            new(Pictures.CloudBillow2, 250, -310, 2, Color.White)),
        (new(Pictures.CloudBillow1, 440, -650, 1.6f, Inks.CloudFar, IsFlipped: true),
            new(Pictures.CloudBillow1, -260, -640, 1.8f, Inks.CloudBehind)),
        (new(Pictures.CloudBillow2, -420, -960, 1.7f, Inks.CloudFar, IsFlipped: true),
            new(Pictures.CloudBillow1, 280, -940, 1.8f, Color.White)),
    ];

    private readonly CloudRow[] _rows = [.. Sky.Select(static row => new CloudRow(row.Behind, row.InFront))];
    private readonly Node _clouds;
    private Motion? _motion;
    private Motion? _tint;

    public CloudsOverlayView()
    {
        Anchor = Anchor.Stretch;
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
            Crowd();
            closed();
        });
    }

    public void Open(Action opened) => Play(Way, () =>
    {
        Tint(0, ClearTime);
        opened();
    });

    public void HoldClosed()
    {
        Hold(0, 1);
        Crowd();
    }

    public void HoldOpen() => Hold(Way, 0);

    private void Crowd() => _motion = Motions.To(0, -Crowding, CrowdingTime, Spread).OwnedBy(this);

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

    /// <param name="X">Its distance from the middle of the closed sky. The cloud comes in from the side on which it then lies.</param>
    private sealed record Billow(PictureId Picture, float X, float Y, float Size, Color Color, bool IsFlipped = false)
    {
        public Picture Draw() => new(Picture) { Position = new(X, Y), Scale = Size, Color = Color, IsFlipped = IsFlipped };
    }

    private sealed class CloudRow : Node
    {
        private readonly Billow[] _billows;
        private readonly Picture[] _clouds;

        public CloudRow(params Billow[] billows)
        {
            _billows = billows;
            Children = _clouds = [.. billows.Select(static billow => billow.Draw())];
            Apart = Way;
        }

        /// <summary>How far the clouds are from their places in the closed sky.</summary>
        public float Apart
        {
            get;
            set
            {
                field = value;
                for (int i = 0; i < _clouds.Length; i++)
                {
                    _clouds[i].X = _billows[i].X + (MathF.Sign(_billows[i].X) * value);
                }
            }
        }
    }
}
