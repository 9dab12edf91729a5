using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.App;

/// <summary>One of the company on the title, who breathes where he stands until he is told to do something.</summary>
public sealed class Companion : Figure
{
    private const string Idle = "idle";
    private const int Eyes = 1;
    private const int Belongings = 2;

    /// <param name="id">His figure, which ends at his feet.</param>
    /// <param name="feet">Where he stands on the window, y downward.</param>
    public Companion(FigureId id, Vector2 feet)
        : base(id)
    {
        Clip = Idle;
        Anchor = Anchor.TopLeft;
        Pivot = new Vector2(0.5f, 0);
        Position = new Vector2(feet.X, -feet.Y);
    }

    /// <summary>A clip that goes on whatever he does.</summary>
    public string? Always { get; init; }

    /// <summary>Plays a clip once, then he stands as before.</summary>
    public void Do(string clip)
    {
        Player.Play(clip, blend: 0.15f);
        Player.Queue(Idle, blend: 0.25f);
    }

    /// <summary>Closes his eyes for a moment, unless he is busy with another clip.</summary>
    public void Blink()
    {
        if (Player.ClipOn(0) == Idle)
        {
            Player.Play("blink", Eyes, 0);
        }
    }

    protected override void Created()
    {
        base.Created();
        if (Always is not null)
        {
            Player.Play(Always, Belongings, 0);
        }
    }
}
