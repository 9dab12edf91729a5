using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.App;

/// <summary>One of the company on the title, who breathes and sways a little where he stands.</summary>
public sealed class Companion : Picture
{
    private const float Breath = 0.014f;
    private const float Sway = 0.9f;

    private readonly float _seconds;

    /// <param name="id">The picture, which ends at his feet.</param>
    /// <param name="feet">Where he stands on the window, y downward.</param>
    /// <param name="seconds">From one breath to the next.</param>
    public Companion(PictureId id, Vector2 feet, float seconds)
        : base(id)
    {
        _seconds = seconds;
        Anchor = Anchor.TopLeft;
        Pivot = new Vector2(0.5f, 0);
        Position = new Vector2(feet.X, -feet.Y);
    }

    protected override void Update()
    {
        double now = GameLoop.Current.GameTime.Seconds;
        float height = 1 + (Breath * Wave(now, _seconds));
        Stretching = new Vector2(1 / height, height);
        Rotation = Sway * Wave(now, _seconds * 2);
    }

    private static float Wave(double now, double seconds) => MathF.Sin((float)(now % seconds / seconds) * MathF.Tau);
}
