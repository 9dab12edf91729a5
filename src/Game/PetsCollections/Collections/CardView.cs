using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Protocol.PetsCollections;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>A card in the frame of its rarity. One that isn't uncovered shows a keyhole and no name.</summary>
public sealed class CardView : Node
{
    /// <summary>Two lines of it fit on the plate.</summary>
    private static readonly FontStyle Title = Fonts.Heading with { Size = 35, LineHeight = 0.92f };

    private static readonly Color Dusk = new(0xBE, 0xB4, 0xDC);

    private readonly Picture? _picture;
    private readonly Picture _frame;
    private readonly Label _title;

    public CardView(CardRarity rarity, TextKey title, PictureId? picture)
    {
        Size = new Vector2(300, 420);
        Add(new Picture(Pictures.CardMissing) { Place = (22, 36, 256, 256) });
        if (picture is { } found)
        {
            Add(_picture = new Picture(found) { Place = (22, 36, 256, 256), FillFrom = FillFrom.Top, Fill = 0 });
        }

        Add(_frame = new Picture(FrameOf(rarity)) { Place = (0, 0, 300, 420), Color = Dusk });
        Add(_title = new Label(title) { Font = Title, Wraps = true, Place = (40, 280, 220, 72), Enabled = false });
    }

    /// <summary>How much of the picture and the name is seen, from 0 to 1.</summary>
    public void Uncover(float share)
    {
        (_title.Enabled, _title.Alpha, _frame.Color) = (share > 0, share, Color.Lerp(Dusk, Color.White, share));
        _picture?.Fill = share;
    }

    private static PictureId FrameOf(CardRarity rarity) => rarity switch
    {
        CardRarity.Unusual => Pictures.CardUnusual,
        CardRarity.Rare => Pictures.CardRare,
        CardRarity.Immortal => Pictures.CardImmortal,
        _ => Pictures.CardNormal,
    };
}
