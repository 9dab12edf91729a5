using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Rewards;

/// <summary>Two rows across the screen, for more prizes than a window has places of their own for.</summary>
public static class PrizeRows
{
    private const float Width = 1000;

    /// <summary>The middles of so many prizes, and how large they can be.</summary>
    public static (Vector2 Middle, float Size)[] Of(int count, float top, float step, float largest)
    {
        int columns = (count + 1) / 2;
        float pitch = Width / columns, size = Math.Min(pitch, largest);
        return
        [
            .. Enumerable.Range(0, count).Chunk(columns).SelectMany(
                (row, y) => row.Select((_, x) => (new Vector2(540 + ((x - ((row.Length - 1) / 2f)) * pitch), top + (y * step)), size))),
        ];
    }
}
