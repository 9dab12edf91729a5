using HoardQuest.Engine.Motion;

namespace HoardQuest.Game.Tutorials;

/// <summary>An arrow that bounces on what it points at. It points down unless it is turned.</summary>
public sealed class TutorialArrowController : PointerController
{
    private const float Depth = -15;

    private Motion? _sequence;

    public TutorialArrowController()
        : base(Pictures.OverlayArrow, 0.5f, 0.05f)
    {
    }

    /// <summary>An arrow that points up, at something above it.</summary>
    public static TutorialArrowController Up() => new() { Rotation = 180 };

    protected override void Switched(bool on)
    {
        _sequence?.Kill();
        Picture.Y = 0;
        if (!on)
        {
            return;
        }

        _sequence = Motions.Sequence()
            .Append(Motions.To(0, Depth, 1, y => Picture.Y = y).SetEase(Ease.ExpoIn))
            .Append(Motions.To(Depth, 0, 1, y => Picture.Y = y).SetEase(Ease.ExpoOut))
            .SetLoops(-1).OwnedBy(this);
    }
}
