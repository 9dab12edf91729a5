using HoardQuest.Engine.Drawing;
using HoardQuest.Protocol.Duel;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Dice;

/// <summary>A face of a die, each with its picture.</summary>
public enum CubeSide
{
    One = 0,
    Two = 1,
    Three = 2,
    Four = 3,
    Five = 4,
    Six = 5,
}

/// <summary>Where the faces of a die look, and what they stand for.</summary>
public static class CubeSides
{
    private static readonly PictureId[] Faces =
    [
        Pictures.DuelFaceCatapult, Pictures.DuelFaceRider, Pictures.DuelFaceWarrior,
        Pictures.DuelFaceGate, Pictures.DuelFaceMoney, Pictures.DuelFaceLamp,
    ];

    private static readonly Vector3[] Normals =
        [Vector3.UnitZ, -Vector3.UnitZ, Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY];

    // Where the upper edge of each picture lies.
    private static readonly Vector3[] Tops = [Vector3.UnitY, Vector3.UnitY, Vector3.UnitZ, Vector3.UnitZ, Vector3.UnitZ, Vector3.UnitZ];

    /// <summary>The face that shows a result. Results without a face of their own show money.</summary>
    public static CubeSide Of(DiceResult result) =>
        result is >= DiceResult.Catapults and <= DiceResult.Lamp ? (CubeSide)(result - DiceResult.Catapults) : CubeSide.Five;

    public static PictureId Picture(this CubeSide side) => Faces[(int)side];

    public static Vector3 Normal(this CubeSide side) => Normals[(int)side];

    public static Vector3 Top(this CubeSide side) => Tops[(int)side];
}
