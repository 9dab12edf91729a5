/*
 * Builds the layered scene behind the reels: a camp picture, one field of stars, two patches of
 * glints and four wisps. The particle streams start in Created, while VillageLevel may be set at
 * any time and changes only the picture and its colour.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>
/// The camp behind the machine. It moves on with the villages, and lies in another light at each; stars twinkle, and a few wisps are
/// up late.
/// </summary>
public sealed class SlotBackdrop : Node
{
    /// <summary>
    /// Without speed a star stays where it appears, so the fading in and out alone makes it
    /// twinkle.
    /// </summary>
    private static readonly ParticleStyle Stars = new(Pictures.FxSpark)
    {
        Speed = 0, Life = (1.4f, 2.8f), Size = (8, 24), EndSize = 1, FadeIn = 0.5f, FadeOut = 0.5f, Light = 1,
    };

    private static readonly ParticleStyle Glints = new(Pictures.FxSpark)
    {
        Speed = 0, Life = (0.6f, 1.1f), Size = (30, 66), EndSize = 0.5f, FadeIn = 0.4f, FadeOut = 0.5f, Spin = (-60, 60), Light = 0.5f,
    };

    /// <summary>
    /// The number of colours is also the number of villages that share a camp, so adding one shifts
    /// every later village.
    /// </summary>
    private static readonly Color[] Lights =
    [
        Color.White, new(0xFF, 0xD6, 0xB8), new(0xC4, 0xE4, 0xFF), new(0xFF, 0xCC, 0xE4), new(0xE2, 0xD2, 0xFF),
    ];

    private static readonly PictureId[] Camps = [Pictures.SlotBackground, Pictures.CampJungle, Pictures.CampBlossom, Pictures.CampSnow];

    private readonly Picture _camp = new(Camps[0]) { Anchor = Anchor.Stretch };
    private readonly Emitter _stars = new(Stars) { Place = (0, 160, 1080, 560) };
    private readonly Emitter[] _glints = [new(Glints) { Place = (0, 1340, 220, 350) }, new(Glints) { Place = (860, 1340, 220, 350) }];

    public SlotBackdrop()
    {
        Anchor = Anchor.Stretch;
        Children =
        [
            _camp,
            _stars,
            .. _glints,
            Wisp(160, 1630, 64, 2.4f),
            Wisp(395, 1652, 42, 3.1f),
            Wisp(690, 1640, 50, 2.7f),
            Wisp(925, 1655, 60, 3.4f),
        ];
    }

    /// <summary>The player's village, counted from 0.</summary>
    public int VillageLevel
    {
        // Five villages pass in one camp before the next one comes. Level 7 gives camp 7 / 5 = 1
        // and light 7 % 5 = 2; level 20 starts again with the first of both. A level such as -1
        // would give a negative index and throw.
        set => (_camp.Id, _camp.Color) = (Camps[value / Lights.Length % Camps.Length], Lights[value % Lights.Length]);
    }

    protected override void Created()
    {
        _stars.Stream(5);
        foreach (var heap in _glints)
        {
            heap.Stream(1.5f);
        }
    }

    /// <summary>
    /// Takes the centre, whereas Place wants the corner: (160, 1630) with size 64 becomes (128,
    /// 1598, 64, 64).
    /// </summary>
    private static Wisp Wisp(float x, float y, float size, float seconds) =>
        new() { Place = (x - (size / 2), y - (size / 2), size, size), Seconds = seconds };
}
