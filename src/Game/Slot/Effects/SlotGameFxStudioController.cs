using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>Makes the moving pictures that stand for an outcome, on banners and as icons.</summary>
public sealed class SlotGameFxStudioController(IReadOnlyDictionary<SlotGameFxType, Func<Node>> templates)
{
    /// <summary>The pictures of the slot machine's own outcomes.</summary>
    public static SlotGameFxStudioController OfSlotMachine { get; } = new(new Dictionary<SlotGameFxType, Func<Node>>
    {
        [SlotGameFxType.AttackFx] = static () => Banner(Figures.BannerAttack, Texts.SlotAttak),
        [SlotGameFxType.RaidFx] = static () => Banner(Figures.BannerRaid, Texts.SlotRaid),
        [SlotGameFxType.CampaignFx] = static () => Banner(Figures.BannerSiege, Texts.SlotSiege),
        [SlotGameFxType.DuelTokenFX] = static () => Banner(Figures.BannerDuel, Texts.SlotDuel),
        [SlotGameFxType.EnergyFx] = static () => new LampPouring(),
        [SlotGameFxType.DefenceFx] = static () => new WingedShield(),
    });

    /// <summary>A new picture of this kind, alive from the moment it is added to something.</summary>
    public Node GetIconTexture(SlotGameFxType type) =>
        templates.TryGetValue(type, out var template)
            ? template()
            : throw new NotSupportedException($"There is no source for icon type {type}");

    private static Headline Banner(FigureId figure, TextKey title) =>
        new(figure, title, fontSize: 150, width: 720) { Size = new Vector2(1080, 800) };
}
