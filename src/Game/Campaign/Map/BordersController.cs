/*
 * Draws one picture for each piece of border and keeps, under the same number, a count of the
 * cities beside it, so that opening a city lowers the counts of its pieces and fades out those
 * that reach zero.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Map;

/// <summary>The borders between cities. A piece goes when all cities beside it are the player's.</summary>
public sealed class BordersController : Node
{
    private const float FadeTime = 0.3f;

    private readonly CampaignMap _map;
    /// <summary>
    /// Cities beside each piece that are still to open: between two cities it goes 2, 1, 0.
    /// </summary>
    private readonly int[] _owners;

    public BordersController(CampaignMap map)
    {
        _map = map;
        _owners = [.. map.BordersToAdd.Select((_, piece) => map.Borders.Count(city => city.Borders.Contains(piece)))];
        Children = [.. map.BordersToAdd.Select(Create)];
    }

    public void OpenCity(int id)
    {
        // An unknown id changes nothing. Open each city only once, because a repeat would lower
        // the counts again.
        foreach (int number in _map.Borders.FirstOrDefault(city => city.Id == id)?.Borders ?? [])
        {
            if (--_owners[number] == 0)
            {
                var piece = Children[number];
                piece.FadeTo(0, FadeTime, from: 1).OwnedBy(piece);
            }
        }
    }

    private static Picture Create(MapBorder border) => new(border.Sprite == 0 ? Pictures.CampaignBorder : Pictures.CampaignBorderBuoy)
    {
        Position = border.Position,
        Rotation = border.Turn,
        Size = (border.Sprite == 0 ? new Vector2(1.3f, 0.33f) : new Vector2(0.8f, 0.53f)) * CampaignMap.Unit,
    };
}
