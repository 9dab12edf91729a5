/*
 * Plays a figure's "show" animation, then its "idle", and keeps a separate text label glued to the
 * figure's "title" part. Created looks that part up once, and LateUpdate copies its place, scale
 * and alpha to the label on each frame. The figure's "landed" event is passed on as Landed.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>Announces a fight: a picture that builds itself up, and what it is called.</summary>
public sealed class OutcomeSign : Node
{
    private const string TitlePart = "title";
    private const string LandedEvent = "landed";
    private const float TitleSize = 150;
    private const float TitleWidth = 720;

    private readonly Figure _figure;
    private readonly Label _title;
    private int _titlePart;

    public OutcomeSign(FigureId figure, TextKey title)
    {
        Size = new Vector2(1080, 800);
        _figure = new Figure(figure) { Anchor = Anchor.Stretch };
        _title = new Label(title) { Font = Fonts.Spin, FontSize = TitleSize, Width = TitleWidth, Height = TitleSize * 1.3f, Alpha = 0 };
        Children = [_figure, _title];
    }

    /// <summary>The heaviest part has come down.</summary>
    public event Action? Landed;

    protected override void Created()
    {
        // Subscribed before Play, so that no event from the start of the animation is missed.
        _figure.Player.Heard += (what, _) =>
        {
            if (what == LandedEvent)
            {
                Landed?.Invoke();
            }
        };
        _titlePart = _figure.Player.Part(TitlePart);
        _figure.Player.Play("show", blend: 0);
        _figure.Player.Queue("idle");
    }

    // The letters lie on a part of the picture and go wherever it goes.
    protected override void LateUpdate()
    {
        var canvas = _figure.Player.Figure.Size;
        bool shows = _figure.Player.TryPlace(_titlePart, out var place, out float alpha);
        var middle = place.Map(_figure.Player.Figure.Parts[_titlePart].Pivot);
        // Turns figure coordinates, from a corner with y downwards, into node coordinates, from
        // the centre with y upwards: on a 1080 by 800 canvas, (540, 300) becomes (0, 100).
        _title.Position = new Vector2(middle.X - (canvas.X / 2), (canvas.Y / 2) - middle.Y);
        // The matrix diagonal is the part's scale as long as the part is neither turned nor
        // skewed.
        _title.Stretching = new Vector2(place.M11, place.M22);
        _title.Alpha = shows ? alpha : 0;
    }
}
