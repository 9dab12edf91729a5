/*
 * Builds a single card in large form and keeps it moving for as long as the window is open. The
 * constructor lays out everything from the card's rarity and count, read once, so a later change
 * of the count does not show. Begin then starts the motions, which act on the two nodes kept in
 * fields: the card as a whole and the gleam inside it. All motions belong to the window, and two
 * of them loop without end.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Protocol.PetsCollections;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>Shows one card from near by: it turns round, sways, and now and then a light runs over it.</summary>
public sealed class CollectionCardWindow : SpotlightWindow<CollectionCardWindow>, IWindowAnalytics
{
    private const float TurnTime = 0.45f;
    private const float SwayTime = 2.6f;
    private const float GleamTime = 0.9f;
    private const float GleamsApart = 2.4f;
    /// <summary>
    /// The gleam travels from -620 to 620 across a clip area 552 wide, so it begins and ends beyond
    /// the edges.
    /// </summary>
    private const float GleamWay = 620;

    private static readonly Color Gold = new(0xFF, 0xD0, 0x40);
    private static readonly Color Pink = new(0xFF, 0x70, 0xC4);
    private static readonly Color Clear = new(255, 255, 255, 0);
    private static readonly Color Bright = new(255, 255, 255, 120);

    private static readonly ParticleStyle Motes = new(Pictures.FxSpark)
    {
        Life = (1.4f, 2.4f), Speed = (40, 130), Direction = (70, 110), Size = (24, 64), Light = 0.6f, FadeIn = 0.3f, Spin = (-60, 60),
    };

    /// <summary>Two lines of it fit on the plate.</summary>
    private static readonly FontStyle Title = Fonts.Heading with { Size = 80, LineHeight = 0.92f };

    /// <summary>
    /// First among the children, so the motes rise behind the card.
    /// </summary>
    private readonly Emitter _motes = new(Motes) { Place = (140, 620, 800, 800) };
    private readonly Node _card;
    private readonly Node _gleam;

    /// <summary>
    /// Rarity chooses the glory, the frame and the gems; whether the player has the card chooses
    /// the picture and the title. A card with count 0 shows the missing picture and no title, and a
    /// card that is there but has no sprite shows the missing picture too.
    /// </summary>
    public CollectionCardWindow(CombinedCollectionCardModel card)
        : base(GloryOf(card.Rarity), lightHeight: 930)
    {
        bool isFound = card.Count.CurrentValue > 0;
        Row gems = new() { Spacing = 20, Place = (100, 861, 500, 96) };
        // The bound is inclusive, so the lowest rarity still has a gem: value 0 gives one, value 2
        // gives three.
        for (int i = 0; i <= (int)card.Rarity; i++)
        {
            gems.Add(new Picture(Pictures.CardNearGem) { Color = card.Rarity == CardRarity.Immortal ? Pink : Gold });
        }

        // Two gradients meet at the bright edge: one rises from clear to bright, the other falls
        // back to clear. At 110 high and shifted by 55 up and down they touch without a gap. The
        // node starts out of sight at the left.
        _gleam = new Node
        {
            Rotation = 68,
            Children =
            [
                new ColorRect(Clear) { Width = 1100, Height = 110, Y = 55, BottomColor = Bright },
                new ColorRect(Bright) { Width = 1100, Height = 110, Y = -55, BottomColor = Clear },
            ],
            X = -GleamWay,
        };
        // Order matters here: the gleam lies over the picture but under the frame, and its parent
        // clips it to the opening of the frame.
        _card = new Node
        {
            Place = (190, 435, 700, 990),
            Children =
            [
                new Picture(isFound && card.Sprite is { } sprite ? sprite : Pictures.CardMissing) { Place = (40, 74, 620, 620) },
                new Node { Place = (74, 84, 552, 610), Clips = true, Children = [_gleam] },
                new Picture(FrameOf(card.Rarity)) { Anchor = Anchor.Stretch },
                new Picture(Pictures.CardNearPlate) { Place = (41, 647, 618, 220) },
                new Label(card.Title) { Font = Title, Wraps = true, Place = (84, 665, 532, 174), Enabled = isFound },
                gems,
            ],
        };
        Children = [_motes, _card, new Button(Buttons.Close) { Place = (884, 250, 124, 124), Pressed = () => Close() }];
    }

    protected override void Begin()
    {
        // Stretches the width from 0 to full, which looks like a card turning to face the player.
        // BackOut overshoots a little before it settles.
        Motions.To(0, 1, TurnTime, share => _card.Stretching = new Vector2(share, 1)).SetEase(Ease.BackOut).OwnedBy(this);
        // Runs together with the turn. It drives the rotation and the turn drives the stretching,
        // so they do not disturb one another.
        Motions.To(-2, 2, SwayTime, angle => _card.Rotation = angle)
            .SetEase(Ease.QuadInOut).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this);
        // The first wait lets the turn finish, and it is part of the loop. One round thus takes
        // 0.45 + 0.9 + 2.4 = 3.75 seconds.
        Motions.Sequence().Wait(TurnTime).Append(Motions.To(-GleamWay, GleamWay, GleamTime, x => _gleam.X = x)).Wait(GleamsApart)
            .SetLoops(-1).OwnedBy(this);
        _motes.Stream(9);
    }

    private static PictureId FrameOf(CardRarity rarity) => rarity switch
    {
        CardRarity.Unusual => Pictures.CardNearFrameUnusual,
        CardRarity.Rare => Pictures.CardNearFrameRare,
        CardRarity.Immortal => Pictures.CardNearFrameImmortal,
        _ => Pictures.CardNearFrameNormal,
    };

    private static Glory GloryOf(CardRarity rarity) => rarity switch
    {
        CardRarity.Unusual => new(new Color(0x1C, 0x5C, 0xC8), new Color(0x6F, 0xC4, 0xFF)),
        CardRarity.Rare => Glory.Cards,
        CardRarity.Immortal => new(new Color(0xC8, 0x18, 0x4C), new Color(0xFF, 0xB0, 0x50)),
        _ => new(new Color(0x44, 0x58, 0xA0), new Color(0xC8, 0xD8, 0xFF)),
    };
}
