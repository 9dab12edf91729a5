using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Widgets;

/// <summary>A picture that builds itself up, with a word on its part "title".</summary>
public sealed class Headline : Node
{
    private const string TitlePart = "title";
    private const string LandedEvent = "landed";

    private readonly Figure _figure;
    private readonly Label _title;
    private int _titlePart;

    /// <param name="figure">A figure with the clips "show" and "idle".</param>
    /// <param name="title">The word on the picture.</param>
    /// <param name="fontSize">How large the letters are.</param>
    /// <param name="width">How wide the word may be.</param>
    public Headline(FigureId figure, TextKey title, float fontSize, float width)
    {
        _figure = new Figure(figure) { Anchor = Anchor.Stretch };
        _title = new Label(title) { Font = Fonts.Spin, FontSize = fontSize, Width = width, Height = fontSize * 1.3f, Alpha = 0 };
        Children = [_figure, _title];
    }

    /// <summary>Parts of the picture that stay hidden, such as the stars if the result isn't perfect.</summary>
    public IReadOnlyList<string> Without { get; init; } = [];

    /// <summary>The heaviest part has come down.</summary>
    public event Action? Landed;

    protected override void Created()
    {
        _figure.Player.Heard += (what, _) =>
        {
            if (what == LandedEvent)
            {
                Landed?.Invoke();
            }
        };
        foreach (string part in Without)
        {
            _figure.Player.Show(_figure.Player.Part(part), false);
        }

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
        _title.Position = new Vector2(middle.X - (canvas.X / 2), (canvas.Y / 2) - middle.Y) * Size / canvas;
        _title.Stretching = new Vector2(place.M11, place.M22);
        _title.Alpha = shows ? alpha : 0;
    }
}
