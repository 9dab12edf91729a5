using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Menu.Drawer;

/// <summary>A row of the menu. One that is locked shakes its head.</summary>
internal sealed class MenuItemView : TouchArea
{
    private const float RowWidth = 460;
    private const float LockedAlpha = 0.5f;
    private const float PressedScale = 0.95f;
    private const float LabelWidth = 290;
    private const float LockedLabelWidth = 226;

    private static readonly FontStyle Font = new() { Size = 42 };
    private static readonly Color Groove = new(0x1B, 0x0F, 0x4A, 0x59);
    private static readonly Color Edge = new(0x7C, 0x5B, 0xD6, 0x59);

    private readonly Node _face;
    [Inject] private readonly IAudioManager _audio = null!;

    public MenuItemView(MenuItemData data, float height, bool isLast)
    {
        (Width, Height, Data) = (RowWidth, height, data);
        float middle = height / 2;
        _face = new Node
        {
            Anchor = Anchor.Stretch,
            Alpha = data.IsUnlocked ? 1 : LockedAlpha,
            Children =
            [
                new Picture(data.Icon) { Place = (36, middle - 42, 84, 84) },
                new Label(data.Text) { Font = Font, Align = TextAlign.Left, Place = (142, middle - 30, data.IsUnlocked ? LabelWidth : LockedLabelWidth, 60) },
                new Picture(Pictures.IconLock) { Place = (376, middle - 27, 54, 54), Enabled = !data.IsUnlocked },
                new Picture(Pictures.HudBadge)
                {
                    Place = (88, middle - 50, 46, 46),
                    Enabled = data is { HasNews: true, IsUnlocked: true },
                    Children = [new Label("!") { Font = Fonts.Caption, Anchor = Anchor.Center, Y = 1 }],
                },
            ],
        };
        Children = [_face];
        if (!isLast)
        {
            Add(new ColorRect(Groove) { Place = (32, height - 3, 396, 3) });
            Add(new ColorRect(Edge) { Place = (32, height, 396, 2) });
        }

        Pressed += _ => _face.Scale = PressedScale;
        Released += _ => _face.Scale = 1;
        Clicked += Choose;
    }

    public MenuItemData Data { get; }

    /// <summary>The player wants to go there, and may.</summary>
    public event Action<MenuItemData>? Chosen;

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
