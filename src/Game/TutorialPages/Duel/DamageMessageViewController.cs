/*
 * Builds a fixed panel with one card for each of three attackers, each showing the damage from the
 * duel's rules beside a heart. The panel handles no input itself. The duel lesson adds it at zero
 * alpha, fades it in and waits for a press on `Ok`, which also hides and destroys it.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Protocol.Duel;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.TutorialPages.Duel;

/// <summary>The pathfinder shows how hard the three attackers on the dice hit.</summary>
internal sealed class DamageMessageViewController : Node
{
    /// <summary>
    /// Cards are 214 wide, so this leaves gaps of 24.
    /// </summary>
    private const float CardStep = 238;

    // Makes the inset as ivory as the dice, so that the corners of a face don't show.
    private static readonly Color Ivory = new(243, 229, 213);

    /// <summary>
    /// The damage is turned into text here once, so a shown panel doesn't follow later changes to
    /// the rules.
    /// </summary>
    public DamageMessageViewController(DuelSettings rules)
    {
        Anchor = Anchor.Stretch;
        Children =
        [
            new Picture(Pictures.UiBubbleLeft) { Place = (236, 826, 810, 560) },
            new Label(Texts.TutorialDuelDamageText) { Font = Fonts.Heading, Place = (276, 852, 730, 70) },
            Card(0, Pictures.DuelFaceWarrior, rules.WarriorDamage),
            Card(1, Pictures.DuelFaceRider, rules.RiderDamage),
            Card(2, Pictures.DuelFaceCatapult, rules.CatapultDamage),
            new Picture(Pictures.GuideHappy) { Place = (-34, 1226, 400, 400) },
            Ok,
        ];
    }

    /// <summary>
    /// The initializer runs before the constructor's body, which can therefore put the button among
    /// the children.
    /// </summary>
    public Button Ok { get; } = new(Buttons.Green.Small(), Texts.CommonOk) { Place = (700, 1278, 280, 108) };

    /// <summary>
    /// `number` counts columns from 0: card 2 starts at 296 + 476 = 772 and ends at 986, 60 short
    /// of the bubble's right edge, like the margin on the left.
    /// </summary>
    private static Picture Card(int number, PictureId face, int damage) => new(Pictures.WindowRow)
    {
        Place = (296 + (CardStep * number), 942, 214, 300),
        Children =
        [
            new Picture(Pictures.WindowInset)
            {
                // 22 + 170 + 22 makes 214, which centres the inset across the card.
                Place = (22, 18, 170, 170), Unit = 0.7f, Color = Ivory, Children = [new Picture(face) { Width = 150, Height = 150 }],
            },
            new Label($"{damage}") { Font = Fonts.Heading with { Color = Inks.Mistake }, FontSize = 60, Place = (14, 194, 120, 80) },
            new Picture(Pictures.DuelHeart) { Place = (126, 202, 66, 62) },
        ],
    };
}
