using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Raid;

/// <summary>A shovel for every dig; used ones fade.</summary>
public sealed class VillageRaidTriesCounter : Node
{
    private const float IconSize = 104;

    private readonly Row _shovels = new() { Spacing = 8 };

    public VillageRaidTriesCounter() => Children = [_shovels];

    /// <summary>Begins with so many digs.</summary>
    public void Fill(int digs)
    {
        _shovels.DestroyChildren();
        for (int i = 0; i < digs; i++)
        {
            _shovels.Add(new Picture(Pictures.RaidDig) { Size = new Vector2(IconSize) });
        }
    }

    public void Show(int left)
    {
        for (int i = 0; i < _shovels.Children.Count; i++)
        {
            ((Picture)_shovels.Children[i]).Id = i < left ? Pictures.RaidDig : Pictures.RaidDigUsed;
        }
    }
}
