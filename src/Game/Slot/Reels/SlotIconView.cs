using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Slot.Reels;

/// <summary>What a symbol looks like at rest, and what is left of it for the eye at full speed.</summary>
public readonly record struct SlotIconLook(PictureId Sharp, PictureId Blurred);

/// <summary>One symbol on a reel's strip.</summary>
public sealed class SlotIconView : Node
{
    private const float IconSize = 240;

    private readonly Picture _sharp;
    private readonly Picture _blurred;
    private SlotIconLook _look;

    public SlotIconView(SlotType type, float place)
    {
        (Type, StripPlace) = (type, place);
        _look = LookOf(type);
        Size = new(IconSize, IconSize);
        Children =
        [
            _sharp = new Picture(_look.Sharp) { Anchor = Anchor.Stretch },
            _blurred = new Picture(_look.Blurred) { Anchor = Anchor.Stretch, Alpha = 0 },
        ];
    }

    public SlotType Type { get; }

    /// <summary>How far up the strip it is.</summary>
    public float StripPlace { get; }

    /// <summary>The bonus symbol may look like another one.</summary>
    public SlotIconLook Look
    {
        get => _look;
        set
        {
            _look = value;
            (_sharp.Id, _blurred.Id) = (value.Sharp, value.Blurred);
        }
    }

    /// <param name="share">0 for a symbol that can be made out, 1 for one that can't.</param>
    public void Blur(float share)
    {
        // Between the two both are strong, or the symbol would grow pale.
        _blurred.Alpha = Math.Min(1, share * 1.6f);
        _sharp.Alpha = Math.Min(1, (1 - share) * 1.6f);
    }

    private static SlotIconLook LookOf(SlotType type) => type switch
    {
        SlotType.Attack or SlotType.FakeAttack => new(Pictures.SymbolAttack, Pictures.SymbolAttackBlurred),
        SlotType.Defence => new(Pictures.SymbolShield, Pictures.SymbolShieldBlurred),
        SlotType.Raid or SlotType.FakeRaid => new(Pictures.SymbolRaid, Pictures.SymbolRaidBlurred),
        SlotType.Campaign => new(Pictures.SymbolSiege, Pictures.SymbolSiegeBlurred),
        SlotType.Coins => new(Pictures.SymbolCoins, Pictures.SymbolCoinsBlurred),
        SlotType.Chest => new(Pictures.SymbolChest, Pictures.SymbolChestBlurred),
        SlotType.Energy => new(Pictures.SymbolEnergy, Pictures.SymbolEnergyBlurred),
        SlotType.Bonus => new(Pictures.SymbolBonus, Pictures.SymbolBonusBlurred),
        SlotType.Duel => new(Pictures.SymbolDuel, Pictures.SymbolDuelBlurred),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "This is an outcome, not a symbol."),
    };
}
