using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Building;

/// <summary>What the next step of a building brings, and what it costs.</summary>
public sealed class OverlayBuildingHintView : Node
{
    /// <summary>No wider, or those at the sides of the village would leave the screen.</summary>
    public const float HintWidth = 404;

    private const float AppearTime = 0.22f;

    private readonly HouseIcon _next = new() { Place = (22, 18, 152, 152) };
    private readonly Label _action = new("") { Font = Fonts.Heading, FontSize = 42, Place = (184, 32, 148, 56) };

    public OverlayBuildingHintView()
    {
        (Width, Height, Pivot, TakesTouch, Enabled) = (HintWidth, 196, new Vector2(0.5f, 0), true, false);
        Children =
        [
            new Picture(Pictures.WindowRow) { Anchor = Anchor.Stretch },
            _next,
            _action,
            new Picture(Pictures.IconCoin) { Place = (184, 96, 50, 50) },
            PriceText,
            HintButton,
        ];
    }

    public Label PriceText { get; } = new("") { Font = Fonts.Sum, FontSize = 40, Align = TextAlign.Left, Place = (240, 94, 150, 56) };

    /// <summary>Leads to the story of the building.</summary>
    public Button HintButton { get; } = new(Buttons.Round.Heard(), new Label("?") { Font = Fonts.SmallButton }) { Place = (342, -14, 76, 76) };

    /// <summary>Shows what the building will look like, and the word for that step.</summary>
    public void Preview(PictureId? next, TextKey action)
    {
        if (next is { } picture)
        {
            _next.Id = picture;
        }

        _action.SetKey(action);
    }

    public void Appear() => this.ScaleTo(1, AppearTime, from: 0.5f).SetEase(Ease.BackOut).OwnedBy(this);
}
