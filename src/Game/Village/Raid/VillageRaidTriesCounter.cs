/*
 * Shows the digs left as a row of shovels on a stretched background. Fill makes one shovel per dig
 * when a raid begins, and Show then only hides or reveals those, so Fill has to come first.
 */
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Raid;

/// <summary>A shovel for every dig that is left.</summary>
public sealed class VillageRaidTriesCounter : Node
{
    private const float IconSize = 80;

    private readonly Row _shovels = new() { Spacing = 4 };
    private readonly Row _content;

    public VillageRaidTriesCounter()
    {
        _content = new Row
        {
            Spacing = 26, Padding = 18,
            Children = [new Label(Texts.RaidDigsLabel) { Font = Fonts.Counter with { Size = 40, Capitals = true } }, _shovels],
        };
        Children = [new Picture(Pictures.HudCounter) { Anchor = Anchor.Stretch, Unit = 116f / 96 }, _content];
    }

    /// <summary>
    /// The size follows the row with the label and shovels, plus 68 in width for the ends of the
    /// background.
    /// </summary>
    protected override Vector2 ContentSize => new(_content.Width + 68, _content.Height);

    /// <summary>Begins with so many digs.</summary>
    public void Fill(int digs)
    {
        // The view is filled anew for each raid, and old shovels would add to the count.
        _shovels.DestroyChildren();
        for (int i = 0; i < digs; i++)
        {
            _shovels.Add(new Picture(Pictures.RaidDig) { Size = new Vector2(IconSize) });
        }
    }

    /// <summary>Takes away the shovels of digs that are over.</summary>
    public void Show(int left)
    {
        for (int i = 0; i < _shovels.Children.Count; i++)
        {
            // After Fill(5), Show(3) keeps shovels 0 to 2 and hides 3 and 4. A number above the
            // filled one shows them all and adds none.
            _shovels.Children[i].Visible = i < left;
        }
    }

    /// <summary>
    /// ContentSize depends on the children, so a change among them has to be passed on as a change
    /// of size.
    /// </summary>
    protected override void ChildrenChanged() => SizeChanged();
}
