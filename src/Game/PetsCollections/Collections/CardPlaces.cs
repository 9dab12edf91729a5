using Microsoft.Xna.Framework;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>Where a card stands above its chest, and how large it is there.</summary>
internal readonly record struct CardPlace(Vector2 Middle, float Scale);

/// <summary>Arranges the cards of a chest: up to three side by side, more in two rows.</summary>
internal static class CardPlaces
{
    /// <summary>More cards than this take two rows.</summary>
    public const int LargestRow = 3;

    private const float ScreenMiddle = 540;

    public static CardPlace Of(int card, int count)
    {
        if (count <= LargestRow)
        {
            return new(new Vector2(ScreenMiddle + ((card - ((count - 1) / 2f)) * 330), -680), 1);
        }

        int columns = (count + 1) / 2, row = card / columns, inRow = row == 0 ? columns : count - columns;
        float step = Math.Min(324, 1000f / columns);
        float x = ScreenMiddle + (((card % columns) - ((inRow - 1) / 2f)) * step);
        return new(new Vector2(x, -545 - (row * 404)), step / 372);
    }
}
