using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;

namespace HoardQuest.Game.Menu.Drawer;

/// <summary>
/// An entry of the menu: a tile for a place, a row for anything else. A locked tile says what unlocks it, and shakes when it is pressed.
/// </summary>
internal sealed class MenuItemView : TouchArea
{
    public const float TileWidth = 204;
    public const float TileHeight = 156;
    public const float RowWidth = 416;
    public const float RowHeight = 98;

    private const float LockedAlpha = 0.5f;
    private const float PressedScale = 0.95f;
    private const float LabelWidth = 294;

    private static readonly FontStyle RowFont = new() { Size = 42 };
    private static readonly FontStyle TileFont = new() { Size = 32 };
    private static readonly FontStyle LockFont = new() { Size = 31 };

    private readonly Node _face;
    [Inject] private readonly IAudioManager _audio = null!;

    public MenuItemView(MenuItemData data)
    {
        Data = data;
        bool isTile = data.Group == MenuGroup.Places;
        (Width, Height) = isTile ? (TileWidth, TileHeight) : (RowWidth, RowHeight);
        Children =
        [
            _face = new Node
            {
                Anchor = Anchor.Stretch,
                Children = data.Lock is { } reason ? LockedTile(reason.Text, reason.Number) : isTile ? Tile() : Row(),
            },
        ];
        Pressed += _ => _face.Scale = PressedScale;
        Released += _ => _face.Scale = 1;
        Clicked += Choose;
    }

    public MenuItemData Data { get; }

    /// <summary>Raised when the player chooses the entry, unless it is locked.</summary>
    public event Action<MenuItemData>? Chosen;

    private Node[] Tile() =>
    [
        new Picture(Pictures.MenuTile) { Anchor = Anchor.Stretch },
        new Picture(Data.Icon) { Place = (54, 6, 96, 96) },
        new Label(Data.Text) { Font = TileFont, Place = (24, 94, TileWidth - 48, 46) },
        BadgeAt((136, 8, 52, 52)),
    ];

    private Node[] LockedTile(TextKey reason, string number) =>
    [
        new Node
        {
            Anchor = Anchor.Stretch,
            Alpha = LockedAlpha,
            Children =
            [
                new Picture(Pictures.MenuTile) { Anchor = Anchor.Stretch },
                new Picture(Data.Icon) { Place = (68, 6, 68, 68) },
                new Label(Data.Text) { Font = TileFont, Place = (24, 68, TileWidth - 48, 42) },
                new Picture(Pictures.IconLock) { Place = (142, 10, 52, 52) },
            ],
        },
        new Label(reason, number) { Font = LockFont, Place = (8, 102, TileWidth - 16, 42) },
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
        if (!Data.IsUnlocked)
        {
            _audio.PlaySound(Sounds.Refuse);
            _face.Refuse();
            return;
        }

        _audio.PlaySound(Sounds.ButtonOnclick);
        Chosen?.Invoke(Data);
    }
}
