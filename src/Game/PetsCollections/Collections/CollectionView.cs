using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>An album on the shelf, with how full it is.</summary>
public sealed class CollectionView : Node
{
    private static readonly PictureId[] Bindings =
        [Pictures.CollectionsAlbum1, Pictures.CollectionsAlbum2, Pictures.CollectionsAlbum3, Pictures.CollectionsAlbum4];

    private readonly Picture _fullBackground = new(Pictures.FxRays) { Place = (-98, -65, 460, 460), Light = 0.6f };

    public CollectionView(CombinedCollectionModel collection, Action open)
    {
        Size = new Vector2(264, 330);
        _fullBackground.Enabled = collection.CompletedCount == collection.NeedCount;
        Button button = new(new ButtonStyle(Cover(collection.Id), Cover(collection.Id), Cover(collection.Id)) { Sinks = 4, FaceIsHigher = 0, Sound = Sounds.ButtonOnclick.Id() })
        {
            Place = (0, 0, 264, 330), Pressed = open,
        };
        if (collection.Sprite is { } picture)
        {
            button.Face.Add(new Picture(picture) { Place = (84, 81, 112, 112) });
        }

        Bar bar = new(Pictures.BarFrame, Pictures.BarFillGold, unit: 0.6f) { Place = (42, 224, 196, 56), Value = (float)collection.CompletedCount / collection.NeedCount };
        bar.Add(new Label($"{collection.CompletedCount}/{collection.NeedCount}") { Font = Fonts.CaptionOnPicture, FontSize = 34, Anchor = Anchor.Center, Y = 1 });
        button.Face.Add(bar);
        Children = [_fullBackground, button, Plate(Pictures.CollectionsLabel, Fonts.Caption with { Color = Inks.Paper }, new Label(collection.Title))];
    }

    /// <summary>The plate below an album.</summary>
    public static Picture Plate(PictureId plate, FontStyle font, Label text)
    {
        (text.Font, text.FontSize, text.Wraps, text.Place) = (font, 36, true, (18, 6, 256, 62));
        return new Picture(plate) { Place = (-14, 326, 292, 74), Children = [text] };
    }

    protected override void Created()
    {
        if (_fullBackground.Enabled)
        {
            Motions.Sequence()
                .Append(_fullBackground.FadeTo(0.3f, 0.5f, from: 1))
                .Append(_fullBackground.FadeTo(1, 1, from: 0.3f))
                .SetLoops(-1).OwnedBy(this);
        }
    }

    private static PictureId Cover(int id) => Bindings[Math.Abs(id - 1) % Bindings.Length];
}

/// <summary>An album that another village opens.</summary>
public sealed class LockedCollectionView : Node
{
    public LockedCollectionView(CombinedCollectionModel collection)
    {
        Id = collection.Id;
        Size = new Vector2(264, 330);
        Children =
        [
            new Picture(Pictures.CollectionsAlbumLocked) { Place = (0, 0, 264, 330) },
            CollectionView.Plate(Pictures.CollectionsLabelLocked, Fonts.CaptionOnPicture, new Label(Texts.CollectionLock, $" {collection.VillageLevel + 1}")),
        ];
    }

    public int Id { get; }
}
