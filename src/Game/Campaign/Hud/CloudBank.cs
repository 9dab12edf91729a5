using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Campaign.Hud;

/// <summary>
/// Clouds along the foot of the map, behind its buttons. They rise towards the corners,
/// and leave more of the land free in the middle.
/// </summary>
public sealed class CloudBank : Node
{
    private const int Rows = 3;
    private const int Columns = 9;
    private const float RowHeight = 76;
    private const float Apart = 150;
    private const float CloudWidth = 330;
    private const float CloudHeight = 231;
    private const float Middle = 64;
    private const float Rise = 190;

    public CloudBank()
    {
        (Anchor, Touchable) = (Anchor.Stretch, false);
        Children = [.. from row in Enumerable.Range(0, Rows) from column in Enumerable.Range(0, Columns) select CloudAt(row, column)];
    }

    private static Picture CloudAt(int row, int column)
    {
        float middle = (column + (row % 2 / 2f)) * Apart;
        float aside = (middle / (Stage.Width / 2)) - 1;
        float top = Stage.Height - Middle + (row * RowHeight) - (Rise * aside * aside);
        return new Picture((row + column) % 2 == 0 ? Pictures.CampaignFogRim1 : Pictures.CampaignFogRim2)
        {
            Place = (middle - (CloudWidth / 2), top, CloudWidth, CloudHeight),
        };
    }
}
