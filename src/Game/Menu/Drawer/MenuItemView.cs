/*
 * Draws one menu entry and reports when it is chosen. The group in its data decides between tile
 * and row, which differ in size, font and places; both share the badge and the click handling.
 * Everything is drawn once from Data, so a changed entry needs a new view. A click runs Choose,
 * which plays the sound and then raises Chosen; what follows is up to the subscriber.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Menu.Drawer;

/// <summary>An entry of the menu: a tile for a place, a row for anything else.</summary>
internal sealed class MenuItemView : TouchArea
{
    public const float TileWidth = 204;
    public const float TileHeight = 156;
    /// <summary>
    /// Equals two tiles and the gap between them in MenuGroupView: 2 * 204 + 8 = 416. Change one
    /// and the grid no longer lines up with the rows.
    /// </summary>
    public const float RowWidth = 416;
    public const float RowHeight = 98;

    private const float PressedScale = 0.95f;
    private const float LabelWidth = 294;

    private static readonly FontStyle RowFont = new() { Size = 42 };
    private static readonly FontStyle TileFont = new() { Size = 32 };

    private readonly Node _face;
    [Inject] private readonly IAudioManager _audio = null!;

    public MenuItemView(MenuItemData data)
    {
        // Has to be set before the children are built, because Tile, Row and BadgeAt read it.
        Data = data;
        bool isTile = data.Group == MenuGroup.Places;
        (Width, Height) = isTile ? (TileWidth, TileHeight) : (RowWidth, RowHeight);
        Children =
        [
            _face = new Node
            {
                Anchor = Anchor.Stretch,
                Children = isTile ? Tile() : Row(),
            },
        ];
        // Only the face shrinks, so the touch area itself keeps its size while it is pressed.
        Pressed += _ => _face.Scale = PressedScale;
        Released += _ => _face.Scale = 1;
        Clicked += Choose;
    }

    public MenuItemData Data { get; }

    /// <summary>Raised when the player chooses the entry.</summary>
    public event Action<MenuItemData>? Chosen;

    /// <summary>
    /// MenuGroupView may widen a tile to 416. The background stretches with it, while the inner
    /// node keeps the tile's usual size and stays centred, so icon, label and badge keep their
    /// distances.
    /// </summary>
    private Node[] Tile() =>
    [
        new Picture(Pictures.MenuTile) { Anchor = Anchor.Stretch },
        new Node
        {
            Anchor = Anchor.Center, Width = TileWidth, Height = TileHeight,
            Children =
            [
                new Picture(Data.Icon) { Place = (54, 6, 96, 96) },
                new Label(Data.Text) { Font = TileFont, Place = (24, 94, TileWidth - 48, 46) },
                BadgeAt((136, 8, 52, 52)),
            ],
        },
    ];

    private Node[] Row() =>
    [
        new Picture(Data.Icon) { Place = (18, 10, 78, 78) },
        new Label(Data.Text) { Font = RowFont, Align = TextAlign.Left, Place = (112, 19, LabelWidth, 60) },
        BadgeAt((66, 4, 46, 46)),
    ];

    private Picture BadgeAt(Place place) => new(Pictures.HudBadge)
    {
        Place = place,
        Enabled = Data.HasNews,
        Children = [new Label("!") { Font = Fonts.Caption, Anchor = Anchor.Center, Y = 1 }],
    };

    private void Choose()
    {
        _audio.PlaySound(Sounds.ButtonOnclick);
        Chosen?.Invoke(Data);
    }
}
