using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Rewards;

/// <summary>Where the prizes of a window lie: up to three in a group, more in two rows across the screen.</summary>
public static class PrizeRows
{
    private const float Width = 1000;
    private const float Top = 560;
    private const float RowStep = 330;
    private const float LargestInRow = 250;

    /// <summary>The places for one, two and three prizes.</summary>
    private static readonly (Vector2 Middle, float Size)[][] Groups =
    [
        [(new(540, 700), 380)],
        [(new(310, 740), 380), (new(770, 740), 380)],
        [(new(210, 790), 320), (new(540, 640), 360), (new(870, 790), 320)],
    ];

    /// <summary>The middles of so many prizes, and how large they can be.</summary>
    public static (Vector2 Middle, float Size)[] Of(int count)
    {
        if (count <= Groups.Length)
        {
            return count == 0 ? [] : Groups[count - 1];
        }

        int columns = (count + 1) / 2;
        float pitch = Width / columns, size = Math.Min(pitch, LargestInRow);
        return
        [
            .. Enumerable.Range(0, count).Chunk(columns).SelectMany(
                (row, y) => row.Select((_, x) => (new Vector2(540 + ((x - ((row.Length - 1) / 2f)) * pitch), Top + (y * RowStep)), size))),
        ];
    }
}
