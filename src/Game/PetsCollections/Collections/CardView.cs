using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Protocol.PetsCollections;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>A card in the frame of its rarity. One that isn't uncovered shows a keyhole.</summary>
public sealed class CardView : Node
{
    private const float MissingTitleAlpha = 0.55f;

    /// <summary>Two lines of it fit on the plate.</summary>
    private static readonly FontStyle Title = Fonts.Heading with { Size = 35, LineHeight = 0.92f };

    private readonly Picture? _picture;
    private readonly Label _title;

    public CardView(CardRarity rarity, TextKey title, PictureId? picture)
    {
        Size = new Vector2(300, 420);
        Add(new Picture(Pictures.CardMissing) { Place = (22, 36, 256, 256) });
        if (picture is { } found)
        {
            Add(_picture = new Picture(found) { Place = (22, 36, 256, 256), FillFrom = FillFrom.Top, Fill = 0 });
        }

        Add(new Picture(FrameOf(rarity)) { Place = (0, 0, 300, 420) });
        Add(_title = new Label(title) { Font = Title, Wraps = true, Place = (40, 280, 220, 72), Alpha = MissingTitleAlpha });
    }

    /// <summary>How much of the picture is seen, from 0 to 1.</summary>
    public void Uncover(float share)
    {
        _title.Alpha = MathHelper.Lerp(MissingTitleAlpha, 1, share);
        if (_picture is not null)
        {
            _picture.Fill = share;
        }
    }

    private static PictureId FrameOf(CardRarity rarity) => rarity switch
    {
        CardRarity.Unusual => Pictures.CardRare,
        CardRarity.Rare => Pictures.CardEpic,
        CardRarity.Immortal => Pictures.CardLegendary,
        _ => Pictures.CardCommon,
    };
}
