using HoardQuest.Engine.Drawing;

namespace HoardQuest.Game.Village.Raid;

/// <summary>What a dig brings to light.</summary>
/// <param name="Coins">The coins of this pit.</param>
/// <param name="Chest">The picture of a chest, if there is one.</param>
/// <param name="ByPet">The pet digs, and needs no shovel.</param>
public sealed record DigFind(long Coins, PictureId? Chest, bool ByPet)
{
    public bool IsEmpty => Coins == 0 && Chest is null;
}
