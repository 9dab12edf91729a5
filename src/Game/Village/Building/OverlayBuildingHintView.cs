using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Building;

/// <summary>The card of a building: what its next step brings. It hangs from the building's foot by its tail.</summary>
public sealed class OverlayBuildingHintView : Node
{
    private const float AppearTime = 0.18f;
    private const float CardWidth = 620;
    private const float Border = 20;
    private const float StarSize = 48;
    private const float NewStarSize = 60;
    private const float StarsHeight = -78;
    private const float StarsBelowPrice = -90;

    private const float ButtonAside = 110;
    private const float PictureAside = 187;

    private readonly Picture _inset = new(Pictures.WindowView) { Size = new Vector2(212), Y = 2 };
    private readonly HouseIcon _next = new() { Size = new Vector2(184), Y = 4 };
    private readonly Row _stars = new() { Spacing = -4 };
    private readonly PriceTag _price = new(Pictures.IconCoin, "", size: 34) { Y = -38 };
    private readonly Node _card;

    public OverlayBuildingHintView()
    {
        Enabled = false;
        _card = new Node
        {
            Size = new Vector2(CardWidth, 250),
            Y = -188,
            TakesTouch = true,
            Children =
            [
                new Picture(Pictures.WindowRow) { Anchor = Anchor.Stretch },
                _inset,
                _next,
                _stars,
                _price,
                HintButton,
            ],
        };
        Children =
        [
            new Picture(Pictures.SymbolGlow) { Size = new Vector2(780, 480), Y = -193, Alpha = 0.75f },
            _card,
            new Picture(Pictures.UiTailUp) { Size = new Vector2(72, 44), Y = -50 },
        ];
    }

    /// <summary>Leads to the story of the building.</summary>
    public Button HintButton { get; } = new(Buttons.Round, new Label("?") { Font = Fonts.SmallButton })
    {
        Size = new Vector2(72), Y = 115,
    };

    /// <summary>Shows the price below a button that doesn't name it.</summary>
    public void ShowPrice(string price, bool canPay, bool isFree)
    {
        (_price.Price, _price.IsWithinReach, _price.Enabled) = (price, canPay, isFree);
        _stars.Y = isFree ? StarsBelowPrice : StarsHeight;
    }

    /// <summary>Where the button for the step lies, seen from the building's foot.</summary>
    public Vector2 ButtonPlace => _card.Position + new Vector2(_stars.X, 44);

    /// <summary>Shows what the building will look like, and its stars.</summary>
    /// <param name="next">The building after the step.</param>
    /// <param name="stage">Its stars now.</param>
    /// <param name="brings">Whether the step adds a star.</param>
    public void Preview(PictureId? next, int stage, bool brings)
    {
        _next.Id = next ?? _next.Id;
        _stars.DestroyChildren();
        for (int star = 0; star < VillageSettingsRecord.Stages; star++)
        {
            _stars.Add(star == stage && brings
                ? NewStar()
                : new Picture(star < stage ? Pictures.IconStar : Pictures.IconStarEmpty) { Size = new Vector2(StarSize) });
        }
    }

    /// <summary>
    /// Pops out of its tail and keeps within the screen. The button that was pressed stays so near that a second press at the same place
    /// takes the step.
    /// </summary>
    public void Appear(Node screen)
    {
        float middle = screen.FromRoot(Parent!.ToRoot(default)).X, room = ((screen.Width - CardWidth) / 2) - Border;
        float side = middle < 0 ? -1 : 1;
        _card.X = Math.Clamp(middle - (side * ButtonAside / 2), -room, room) - middle;
        _stars.X = _price.X = side * ButtonAside;
        _inset.X = _next.X = -side * PictureAside;
        HintButton.X = -side * (CardWidth / 2);
        this.ScaleTo(1, AppearTime, from: 0.4f).SetEase(Ease.BackOut).OwnedBy(this);
    }

    private static Node NewStar() => new()
    {
        Size = new Vector2(NewStarSize),
        Children =
        [
            new Picture(Pictures.SymbolGlow) { Size = new Vector2(92) },
            new Picture(Pictures.IconStar) { Anchor = Anchor.Stretch },
        ],
    };
}
