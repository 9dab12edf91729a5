/*
 * Draws a row of full and empty stars and animates those just gained. Show compares each star's
 * present picture with the wanted stage, so the pictures themselves are the only record of what
 * was shown before, and Pop plays the effect with one glow and one emitter shared by the row.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Building;

/// <summary>The stars of a building on their plate, one for each stage.</summary>
public sealed class StageStars : Node
{
    private const float StarSize = 34;
    private const float StarStep = 32;
    private const float PopTime = 0.4f;

    // The plate is dark, so that missing stars show too, and its rim dull: the building is what shines.
    private static readonly Color Shade = new(0xA8, 0x94, 0xD0);

    private static readonly ParticleStyle Sparks = new(Pictures.FxSpark, Pictures.FxStar)
    {
        Life = (0.4f, 0.8f), Speed = (140, 420), Size = (24, 52), Drag = 2, Spin = (-160, 160),
    };

    /// <summary>
    /// Star 2 is the middle: star 0 lies at (0 - 2) * 32 = -64 and star 3 at 32. Neighbours overlap
    /// by 34 - 32 = 2.
    /// </summary>
    private readonly Picture[] _stars =
    [
        .. Enumerable.Range(0, VillageSettingsRecord.Stages)
            .Select(star => new Picture(Pictures.IconStarEmpty) { Width = StarSize, Height = StarSize, X = (star - 2) * StarStep }),
    ];

    private readonly Picture _glow = new(Pictures.SymbolGlow) { Size = new Vector2(140, 140), Alpha = 0 };
    private readonly Emitter _sparks = new(Sparks);

    public StageStars()
    {
        Size = new Vector2(184, 40);
        Children =
        [
            new Picture(Pictures.CampaignName) { Anchor = Anchor.Stretch, Unit = 40f / 52, Color = Shade },
            _glow,
            .. _stars,
            _sparks,
        ];
    }

    /// <summary>Shows so many stars, and lets new ones pop in if wanted.</summary>
    public void Show(int stage, bool pops)
    {
        for (int number = 0; number < _stars.Length; number++)
        {
            var star = _stars[number];
            // Must be worked out before the id changes. Going from stage 1 to 2, only star 1 is
            // new; a repeated call finds none.
            bool isNew = number < stage && star.Id != Pictures.IconStar;
            star.Id = number < stage ? Pictures.IconStar : Pictures.IconStarEmpty;
            if (isNew && pops)
            {
                Pop(star);
            }
        }
    }

    private void Pop(Picture star)
    {
        // This changes the drawing order only; _stars keeps its order, so the numbers in Show
        // still fit.
        star.MoveToTop();
        _glow.Position = _sparks.Position = star.Position;
        // The star shrinks into place in 0.4, the sparks burst halfway at 0.2, and the glow fades
        // until 0.8.
        Motions.Sequence()
            .Append(star.ScaleTo(1, PopTime, from: 3.4f).SetEase(Ease.BackOut))
            .Join(_glow.FadeTo(0, 2 * PopTime, from: 1).SetEase(Ease.QuadIn))
            .InsertCall(PopTime / 2, () => _sparks.Burst(14))
            .OwnedBy(this);
    }
}
