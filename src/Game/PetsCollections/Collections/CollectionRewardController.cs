/*
 * Lays out a framed reward picture with an empty label below it, scaled to the width its window
 * gives it. The owner fills the label through SetKey, which may be called again and again while a
 * sum counts up.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>One of the things that a full album pays, with a line below its picture.</summary>
public sealed class CollectionRewardController : Node
{
    private const float PictureSize = 214;
    private const float MarginShare = 0.115f;

    private readonly Label _translation;

    public CollectionRewardController(PictureId picture, float width)
    {
        (Width, Height) = (width, 300);
        // The text keeps clear of the frame on both sides: at a width of 320 the margin is 36.8,
        // which leaves 246.4 for the label.
        float margin = MarginShare * width;
        Children =
        [
            new Picture(Pictures.WindowGoods) { Anchor = Anchor.Stretch },
            new Picture(picture) { Place = ((width - PictureSize) / 2, 4, PictureSize, PictureSize) },
            _translation = new Label("") { Font = Fonts.Heading, Place = (margin, 220, width - (2 * margin), 60) },
        ];
    }

    public void SetKey(TextKey key, params object?[] parameters) => _translation.SetKey(key, parameters);
}
