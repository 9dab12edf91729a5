using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Campaign.Hud;

/// <summary>Clouds along the foot of the map, on which its buttons stand. They rise below the buttons and lie low between them.</summary>
public sealed class CloudBank : Node
{
    private const int Rows = 3;
    private const float RowHeight = 76;
    private const float Apart = 150;
    private const float CloudWidth = 330;
    private const float CloudHeight = 231;
    private const float Rise = 104;

    public CloudBank()
    {
        (Anchor, Touchable) = (Anchor.Stretch, false);
        Children = [.. Enumerable.Range(0, Rows).SelectMany(RowOf)];
    }

    private static IEnumerable<Picture> RowOf(int row)
    {
        int number = row;
        for (float middle = row % 2 * Apart / 2; middle < Stage.Width + Apart; middle += Apart)
        {
            float aside = Math.Abs(middle - (Stage.Width / 2)) / (Stage.Width / 2);
            float top = Stage.Height - CampaignHud.FootHeight + (row * RowHeight) - (Rise * aside * aside);
            yield return new Picture(number++ % 2 == 0 ? Pictures.CampaignFogRim1 : Pictures.CampaignFogRim2)
            {
                Place = (middle - (CloudWidth / 2), top, CloudWidth, CloudHeight),
            };
        }
    }
}
