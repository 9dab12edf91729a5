/*
 * Lights a card with two tinted pictures that start out invisible; the rarity decides their colour
 * and whether the rays appear. DoIdle turns the rays without end, and DoAction plays the burst
 * once. The two change different properties, so they can run together.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Protocol.PetsCollections;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>The light behind a new card: a ring that bursts when it is uncovered, and rays that stay round rare ones.</summary>
public sealed class CardLight : Node
{
    public const float ActionTime = 0.8f;

    private const float TurnTime = 16;
    private const float RaysAlpha = 0.75f;

    private readonly bool _hasRays;
    private readonly Picture _rays;
    private readonly Picture _ring;

    public CardLight(CardRarity rarity)
    {
        var color = ColorOf(rarity);
        // Rests on the order of the CardRarity values: those from Rare upwards get rays.
        _hasRays = rarity >= CardRarity.Rare;
        Children =
        [
            _rays = new Picture(Pictures.FxRaysWhite) { Size = new Vector2(640, 640), Color = color, Light = 1, Alpha = 0 },
            _ring = new Picture(Pictures.FxRing) { Size = new Vector2(560, 560), Color = color, Light = 1, Alpha = 0 },
        ];
    }

    public void DoIdle() => Motions.To(0, -360, TurnTime, turn => _rays.Rotation = turn).SetEase(Ease.Linear).SetLoops(-1).OwnedBy(this);

    /// <summary>
    /// Halfway, at a share of 0.5, the ring has scale 0.8 and alpha 0.5, and the rays of a rare
    /// card have alpha 0.375. At the end the ring has faded out and the rays stay.
    /// </summary>
    public void DoAction() => Motions.To(0, 1, ActionTime, share =>
    {
        (_ring.Scale, _ring.Alpha) = (0.4f + (0.8f * share), 1 - share);
        _rays.Alpha = _hasRays ? RaysAlpha * share : 0;
    }).OwnedBy(this);

    /// <summary>The colour by which a rarity is known.</summary>
    public static Color ColorOf(CardRarity rarity) => rarity switch
    {
        CardRarity.Unusual => new Color(0x6F, 0xC4, 0xFF),
        CardRarity.Rare => new Color(0xD0, 0x8A, 0xFF),
        CardRarity.Immortal => new Color(0xFF, 0xD2, 0x3F),
        _ => new Color(0xE9, 0xE4, 0xF2),
    };
}
