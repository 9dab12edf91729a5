/*
 * Tries four places around a pit for a text and takes the one that covers the least area of pits
 * and houses. PutClear works in the village's coordinates, clamps each place sideways, lets
 * HiddenBy add up the overlaps, and turns the winner back into a position relative to the text's
 * parent.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Raid;

/// <summary>Finds the place for a text that says what was in a pit.</summary>
internal static class FindPlace
{
    private const float Margin = 40;

    private static readonly Vector2 Hole = new(220, 150);
    /// <summary>
    /// The order settles ties: MinBy keeps the first of equal places, so above comes before below,
    /// left and right.
    /// </summary>
    private static readonly Vector2[] Ways = [new(0, 1), new(0, -1), new(-1, 0), new(1, 0)];

    /// <summary>Puts a text above, below or beside its pit, where it is on the screen and hides least of the village.</summary>
    public static void PutClear(this Node text, VillageView village)
    {
        var pit = village.FromRoot(text.Parent!.ToRoot(default));
        // In a village 1080 wide, a text of 300 may have its middle up to 350 from the centre. If
        // the text is wider than the village less both margins, Clamp throws.
        float room = ((village.Width - text.Width) / 2) - Margin;
        text.Position = Ways
            .Select(way => pit + (way * (Hole + text.Size) / 2))
            .Select(place => new Vector2(Math.Clamp(place.X, -room, room), place.Y))
            .MinBy(place => HiddenBy(village, place, text.Size)) - pit;
    }

    private static float HiddenBy(VillageView village, Vector2 place, Vector2 size)
    {
        var area = Around(place, size);
        float hidden = 0;
        foreach (var pit in village.PitWorldTransforms)
        {
            var common = area.Within(Around(village.FromRoot(pit.ToRoot(default)), Hole));
            hidden += common.IsEmpty ? 0 : common.Width * common.Height;
        }

        foreach (var plot in village.HouseContainerViews)
        {
            // The silhouette is asked in coordinates that begin at the plot's bottom left corner;
            // a plot without a house adds nothing.
            var corner = village.FromRoot(plot.ToRoot(new(plot.Rectangle.Left, plot.Rectangle.Bottom)));
            hidden += plot.House?.Silhouette.HiddenBy(Around(place - corner, size)) ?? 0;
        }

        return hidden;
    }

    private static Bounds Around(Vector2 middle, Vector2 size) =>
        new(middle.X - (size.X / 2), middle.Y - (size.Y / 2), middle.X + (size.X / 2), middle.Y + (size.Y / 2));
}
