/*
 * Draws what stands on the album shelf: open albums, locked ones and the chests that follow them.
 * All three have the same size and share the plate below, so they line up. An open album reads its
 * model once, in the constructor, and picks its parts from that; Created then starts the looping
 * motions for the parts that are there. To show a changed album, a new view has to be made. The
 * static helpers for cover, plate and emblem keep the looks alike.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>
/// An album on the shelf. Its cards stand out at the top, the higher the fuller it is. A full one shines, and sparkles until it has paid.
/// </summary>
public sealed class CollectionView : Node
{
    private const float SparkTime = 1.5f;
    private const float DimAlpha = 0.3f;
    private const float DimTime = 0.5f;
    private const float BrightenTime = 1;

    /// <summary>Where an album has its emblem.</summary>
    public static readonly Place EmblemPlace = (73, 71, 132, 132);

    private static readonly Color Gold = new(0xFF, 0xC8, 0x3C);

    /// <summary>
    /// CoverOf picks from these by id, so a change in their order gives the albums other covers.
    /// </summary>
    private static readonly PictureId[] Bindings =
        [Pictures.CollectionsAlbum1, Pictures.CollectionsAlbum2, Pictures.CollectionsAlbum3, Pictures.CollectionsAlbum4];

    private static readonly ParticleStyle Spark = new(Pictures.FxSpark)
    {
        Speed = 0, Life = (0.6f, 0.9f), Size = (56, 80), EndSize = 0.5f, FadeIn = 0.3f, FadeOut = 0.5f, Spin = 60,
    };

    /// <summary>
    /// Added to the tree only when the album is full, and Created fades it as a whole.
    /// </summary>
    private readonly Node _fullBackground = new()
    {
        Anchor = Anchor.Stretch,
        Children =
        [
            new Spinner(Pictures.FxRaysWhite) { Place = (-130, -90, 520, 520), DegreesPerSecond = 15, Color = Gold },
            new Picture(Pictures.SymbolGlow) { Place = (-80, -50, 420, 420) },
        ],
    };

    private readonly Emitter _sparks = new(Spark) { Place = (10, 10, 244, 260) };
    private readonly bool _isFull;
    /// <summary>
    /// Full and waiting are kept apart: an album that has paid stays full and shines, but no longer
    /// sparkles.
    /// </summary>
    private readonly bool _waits;

    /// <summary>
    /// Children are drawn in the order they are added: shine or cards at the back, then the button
    /// with the cover, then the plate, and the sparks and badge in front.
    /// </summary>
    public CollectionView(CombinedCollectionModel collection, Action open)
    {
        Size = new Vector2(264, 330);
        (_isFull, _waits) = (collection.CompletedCount == collection.NeedCount, collection.CanBeCollected);
        var cover = _isFull ? Pictures.CollectionsAlbumFull : CoverOf(collection.Id);
        // One picture serves for all states of the button, so a press shows by sinking and not by
        // a change of face. The emblem and the bar are its children and sink with it.
        Button button = new(
            new ButtonStyle(cover, cover, cover) { Sinks = 4, FaceIsHigher = 0 }.Heard(),
            [.. Emblem(collection), ProgressBar(collection)])
        {
            Place = (0, 0, 264, 330), Pressed = open,
        };
        if (_isFull)
        {
            Add(_fullBackground);
        }
        else if (collection.CompletedCount > 0)
        {
            // The cards rise by up to 20 as the album fills: at 3 of 12 the share is 0.25 and Y is
            // 2 - 5 = -3. The cast comes before the division, or whole numbers would give 0 for
            // every album that is not full.
            float share = (float)collection.CompletedCount / collection.NeedCount;
            Add(new Picture(Pictures.CollectionsCards) { Place = (14, 2 - (20 * share), 227, 85) });
        }

        Add(button);
        Add(Plate(Pictures.CollectionsLabel, Inks.Paper, new Label(collection.Title)));
        if (_waits)
        {
            // The exclamation mark and the sparks go together: both say that a reward is waiting.
            Add(_sparks);
            Add(new Picture(Pictures.HudBadge)
            {
                Place = (196, -14, 84, 84),
                Children =
                [
                    new Label("!") { Font = Fonts.Counter with { HasOutline = false }, FontSize = 48, Anchor = Anchor.Center, Y = 2 },
                ],
            });
        }
    }

    /// <summary>The emblem of an album, and how many of its cards are there.</summary>
    public static IEnumerable<Node> Cover(CombinedCollectionModel collection) =>
    [
        .. Emblem(collection),
        new Label(CountOf(collection)) { Font = Fonts.Heading, FontSize = 36, Place = (60, 232, 160, 48) },
    ];

    /// <summary>
    /// Ids from 1 go round the four bindings: 1 gives the first, 4 the last, 5 the first again. Abs
    /// keeps the index from turning negative for ids below 1. Open and locked views both use it, so
    /// an album keeps its binding when it opens.
    /// </summary>
    public static PictureId CoverOf(int id) => Bindings[Math.Abs(id - 1) % Bindings.Length];

    /// <summary>The plate below an album.</summary>
    public static Picture Plate(PictureId plate, Color color, Label text)
    {
        (text.Font, text.FontSize, text.Color, text.Place) = (Fonts.Heading, 36, color, (24, 4, 244, 66));
        // The label now belongs to the plate, and the line above has replaced its font, size,
        // colour and place, so callers need not set them.
        return new Picture(plate) { Place = (-14, 326, 292, 74), Children = [text] };
    }

    protected override void Created()
    {
        if (_waits)
        {
            // Waits first, so the first two sparks come 1.5 seconds after the album appears.
            Motions.Sequence().Wait(SparkTime).Call(() => _sparks.Burst(2)).SetLoops(-1).OwnedBy(this);
        }

        if (_isFull)
        {
            // Dims in 0.5 seconds and brightens in 1. It ends at the alpha where it began, so the
            // loop has no jump.
            Motions.Sequence()
                .Append(_fullBackground.FadeTo(DimAlpha, DimTime, from: 1))
                .Append(_fullBackground.FadeTo(1, BrightenTime, from: DimAlpha))
                .SetLoops(-1).OwnedBy(this);
        }
    }

    /// <summary>
    /// An album without a sprite gives an empty sequence, which lets callers spread the result
    /// without a check.
    /// </summary>
    private static IEnumerable<Node> Emblem(CombinedCollectionModel collection) =>
        collection.Sprite is { } emblem ? [new Picture(emblem) { Place = EmblemPlace }] : [];

    private static string CountOf(CombinedCollectionModel collection) => $"{collection.CompletedCount}/{collection.NeedCount}";

    /// <summary>
    /// The bar and its label use the same two counts: 3 of 12 fills a quarter and reads "3/12".
    /// </summary>
    private static Bar ProgressBar(CombinedCollectionModel collection) => new(Pictures.BarFrame, Pictures.BarFillGold, unit: 0.6f)
    {
        Place = (48, 226, 184, 60),
        Value = (float)collection.CompletedCount / collection.NeedCount,
        Children = [new Label(CountOf(collection)) { Font = Fonts.Counter, FontSize = 36, Anchor = Anchor.Center }],
    };
}

/// <summary>An album that a later village opens. Its emblem shows through the chains.</summary>
public sealed class LockedCollectionView : Node
{
    private static readonly Color Shut = new(0x3B, 0x2A, 0x5C);
    private static readonly Color Dusk = new(0xBE, 0xB4, 0xDC);

    /// <summary>
    /// Has no button, so a locked album cannot be opened from here. The village level is shown one
    /// higher than the model holds it: 4 reads as 5.
    /// </summary>
    public LockedCollectionView(CombinedCollectionModel collection)
    {
        Id = collection.Id;
        Size = new Vector2(264, 330);
        Children =
        [
            new Picture(CollectionView.CoverOf(collection.Id)) { Place = (0, 0, 264, 330), Color = Dusk },
            new Picture(Pictures.CollectionsAlbumChains) { Place = (0, 0, 264, 330) },
            CollectionView.Plate(Pictures.CollectionsLabelLocked, Shut, new Label(Texts.CollectionLock, $" {collection.VillageLevel + 1}")),
        ];
        if (collection.Sprite is { } emblem)
        {
            // Between the cover at 0 and the chains, so the chains stay in front of the emblem.
            Insert(1, new Picture(emblem) { Place = CollectionView.EmblemPlace, Color = Dusk });
        }
    }

    /// <summary>
    /// Kept so that others can tell which album the view stands for, since the model itself is not
    /// stored.
    /// </summary>
    public int Id { get; }
}

/// <summary>After the last album: the way to the chests, which hold the cards.</summary>
public sealed class ChestsView : Node
{
    public ChestsView(Action open)
    {
        // As large as an album, so it fits into the same row.
        Size = new Vector2(264, 330);
        Children =
        [
            new Button(new ButtonStyle(Pictures.ResourceGoldenChest, Pictures.ResourceGoldenChest, Pictures.ResourceGoldenChest)
            {
                Sinks = 4, FaceIsHigher = 0,
            }.Heard())
            {
                Place = (12, 92, 240, 240), Pressed = open,
            },
            CollectionView.Plate(Pictures.CollectionsLabel, Inks.Paper, new Label(Texts.ShopChestsLabel)),
        ];
    }
}
