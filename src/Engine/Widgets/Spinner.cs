using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Loop;

namespace HoardQuest.Engine.Widgets;

/// <summary>Turns while something takes its time, also while the game stands still.</summary>
public class Spinner(PictureId picture) : Picture(picture)
{
    public float DegreesPerSecond { get; set; } = 360;

    protected override void Update() => Rotation = (Rotation - DegreesPerSecond * GameLoop.Current.RealDelta) % 360;
}
