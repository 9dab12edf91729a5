/*
 * Builds the scene that the node tree draws in the comparison, and defines its layout for both
 * sides. Update moves the coins by a fixed step of time, while the labels stay where they are.
 * TextOf, PlaceOf and PositionOf depend on their arguments alone, so BareCrowd can call them and
 * get the same layout.
 */
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game;
using Microsoft.Xna.Framework;

namespace HoardQuest.Benchmarks.Engine;

/// <summary>1,000 coins that never rest, and 50 outlined labels above them.</summary>
internal sealed class Crowd : Node
{
    public const int Coins = 1000;
    public const int Labels = 50;
    public const float CoinSize = 48;
    public const float TextSize = 44;

    private readonly Picture[] _coins =
        [.. Enumerable.Range(0, Coins).Select(_ => new Picture(Pictures.IconCoin) { Width = CoinSize, Height = CoinSize })];
    private double _time;

    public Crowd()
    {
        Anchor = Anchor.Stretch;
        Children =
        [
            .. _coins,
            .. Enumerable.Range(0, Labels).Select(i =>
                new Label(TextOf(i)) { Font = new FontStyle { Size = TextSize }, Place = PlaceOf(i) }),
        ];
    }

    public static string TextOf(int label) => $"Label {label:00}";

    /// <summary>
    /// Five labels to a row: label 7 is in column 2 of row 1, at X = 20 + 2 * 205 = 430 and Y = 20
    /// + 180 = 200.
    /// </summary>
    public static Place PlaceOf(int label) => (20 + label % 5 * 205, 20 + label / 5 * 180, 200, 60);

    /// <summary>Where a coin is, from the middle of the window, y upward.</summary>
    public static Vector2 PositionOf(int coin, double time)
    {
        // The coin's number shifts its phase and sets its radii: coin 700 circles 200 wide and 700
        // high.
        var (sin, cos) = MathF.SinCos((float)time + coin);
        return new Vector2(cos * (coin % 500), sin * (coin % 900));
    }

    protected override void Update()
    {
        _time += 1 / 60.0;
        for (int i = 0; i < _coins.Length; i++)
        {
            _coins[i].Position = PositionOf(i, _time);
        }
    }
}
