using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Dice;

/// <summary>Where a die is and how it is turned. A die is 2 wide; x goes right, y away from the player, z up from the table.</summary>
public readonly record struct CubePose(Vector3 Place, Quaternion Turn)
{
    public static CubePose Between(in CubePose from, in CubePose to, float share) =>
        new(Vector3.Lerp(from.Place, to.Place, share), Quaternion.Slerp(from.Turn, to.Turn, share));

    /// <summary>The same pose after the table has been turned and moved.</summary>
    public CubePose On(Quaternion table, Vector3 middle) =>
        new(Vector3.Transform(Place, table) + middle, Quaternion.Normalize(table * Turn));
}
