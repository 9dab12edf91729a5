/*
 * Draws three pictures at eight fill levels each; a cell lays a clockwise part over a faint whole
 * of the same picture.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Gallery.Engine;

/// <summary>Pictures that fill round their middle, in eight steps.</summary>
public sealed class Countdowns : Exhibit
{
    public override void Build(GameSystems systems)
    {
        PictureId[] pictures = [Pictures.ButtonRound, Pictures.IconEnergy, Pictures.SymbolChest];
        var grid = new Grid(4, 240, 240) { Anchor = Anchor.Center };
        for (int i = 0; i < 24; i++)
        {
            // The quotient picks the picture and the remainder the share: i = 10 gives the second
            // picture and (2 + 1) / 8 = 0.375.
            grid.Add(new Node { Width = 200, Height = 200, Children = Steps(pictures[i / 8], (i % 8 + 1) / 8f) });
        }

        systems.Stage.Permanent.Children = [new ColorRect(Inks.Paper) { Anchor = Anchor.Stretch }, grid];
    }

    /// <summary>
    /// Taking off 0.04 leaves a gap even at the last step, which fills 0.96; the first fills 0.085.
    /// </summary>
    private static Picture[] Steps(PictureId picture, float share) =>
    [
        new(picture) { Anchor = Anchor.Stretch, Alpha = 0.25f },
        new(picture) { Anchor = Anchor.Stretch, Fill = share - 0.04f, FillFrom = FillFrom.Clockwise },
    ];
}
