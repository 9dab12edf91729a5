using HoardQuest.Engine.Drawing;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village;

/// <summary>The outline of a building, in units from the lower left corner of its place. It is known strip by strip.</summary>
/// <param name="Picture">How the building looks.</param>
/// <param name="Size">How large it is shown.</param>
/// <param name="Lean">How far it leans to the right, for each unit of height.</param>
public readonly record struct Silhouette(Sprite Picture, Vector2 Size, float Lean = 0)
{
    public int Strips => Picture.Skyline.Length;

    /// <summary>Where the roof of a strip is, from the left.</summary>
    public float MiddleOf(int strip) => ((strip + 0.5f) * Size.X / Strips) + (Lean * (RoofAt(strip) - (HouseView.Foot.Y * Size.Y)));

    /// <summary>The building's least height over a strip and so many on either side of it; 0 if one of them is empty.</summary>
    public float RoofAt(int strip, int reach = 0)
    {
        short down = 0;
        for (int i = Math.Max(0, strip - reach); i <= Math.Min(Strips - 1, strip + reach); i++)
        {
            down = Math.Max(down, Picture.Skyline[i]);
        }

        return (1 - (down / Picture.Size.Y)) * Size.Y;
    }

    /// <summary>How much of the building lies behind an area.</summary>
    public float HiddenBy(in Bounds area)
    {
        float hidden = 0, width = Size.X / Strips;
        for (int strip = 0; strip < Strips; strip++)
        {
            hidden += Math.Max(0, Math.Min(area.Right, (strip + 1) * width) - Math.Max(area.Left, strip * width))
                * Math.Max(0, Math.Min(area.Top, RoofAt(strip)) - Math.Max(area.Bottom, 0));
        }

        return hidden;
    }
}
