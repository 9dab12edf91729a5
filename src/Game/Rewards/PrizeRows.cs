using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Rewards;

/// <summary>Where the prizes of a window lie: in places of its own, or in two rows across the screen if there are more.</summary>
public static class PrizeRows
{
    private const float Width = 1000;

    /// <summary>The middles of so many prizes, and how large they can be.</summary>
    /// <param name="count">How many there are.</param>
    /// <param name="own">The window's places for one, for two and so on.</param>
    /// <param name="top">The middle of the upper row.</param>
    /// <param name="step">How far below it the other one is.</param>
    /// <param name="largest">How large a prize in a row may be.</param>
    public static (Vector2 Middle, float Size)[] Of(int count, (Vector2 Middle, float Size)[][] own, float top, float step, float largest)
    {
        if (count <= own.Length)
        {
            return count == 0 ? [] : own[count - 1];
        }

        int columns = (count + 1) / 2;
        float pitch = Width / columns, size = Math.Min(pitch, largest);
        return
        [
            .. Enumerable.Range(0, count).Chunk(columns).SelectMany(
                (row, y) => row.Select((_, x) => (new Vector2(540 + ((x - ((row.Length - 1) / 2f)) * pitch), top + (y * step)), size))),
        ];
    }
}
