/*
 * Sets groups of overlapping pictures next to each other, so that the ways of fading them can be
 * compared. Group builds the same content each time; only its name, place, alpha and FadesAsOne
 * differ. Build puts three groups in a row, nests three more in a clipped node that fades as one
 * itself, and mirrors one of the first three.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Gallery.Engine;

/// <summary>The same group whole, faded part by part, and faded as one picture; below, groups within groups and cut ones.</summary>
public sealed class Fading : Exhibit
{
    public override void Build(GameSystems systems)
    {
        // Kept in a variable because the stage and the Mirror need the same node. The mirror's 240
        // by 448 is the group's 300 by 560 times 0.8.
        var asOne = Group("As one", 740, alpha: 0.5f, asOne: true);
        // The clipped node is 1000 by 500, so "Cut" at x = -150 crosses its left edge and "One in
        // one" at y = -100 its top.
        systems.Stage.Permanent.Children =
        [
            new Picture(Pictures.LoginBackground) { Anchor = Anchor.Stretch },
            Group("Whole", 40),
            Group("Part by part", 390, alpha: 0.5f),
            asOne,
            new Node
            {
                Place = (40, 800, 1000, 500), Clips = true, Alpha = 0.7f, FadesAsOne = true,
                Children =
                [
                    Group("Cut", -150, y: 150),
                    Group("One in one", 350, y: -100, alpha: 0.5f, asOne: true),
                    Group("Over it", 500, y: 60),
                ],
            },
            new Mirror(asOne) { Place = (100, 1400, 240, 448) },
        ];
    }

    private static Node Group(string name, float x, float y = 120, float alpha = 1, bool asOne = false) => new()
    {
        Place = (x, y, 300, 560),
        Alpha = alpha,
        FadesAsOne = asOne,
        Children =
        [
            new Picture(Pictures.WindowPanel) { Anchor = Anchor.Stretch, Unit = 0.7f },
            new Picture(Pictures.IconCoin) { Width = 200, Height = 200, Y = 60, X = -30 },
            new Picture(Pictures.IconStar) { Width = 200, Height = 200, Y = 20, X = 50 },
            new Picture(Pictures.FxMoteGold) { Width = 380, Height = 380, X = 60, Y = 130, Light = 1 },
            new Label(name) { Font = Fonts.SmallButton, Anchor = Anchor.StretchBottom, Y = 90, Width = -40, Height = 60 },
        ],
    };
}
