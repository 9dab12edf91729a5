using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.LiveEvents.Tournaments;

/// <summary>Shows the prize for the player's place in a tournament: a box grows out of the tournament's icon and bursts.</summary>
/// <param name="place">The place, counted from 1.</param>
/// <param name="goods">What it pays.</param>
/// <param name="isSplendid">Whether it comes in the splendid box, not in a simple one.</param>
/// <param name="origin">The point of the window from which the box comes, if there is one.</param>
public sealed class PowerTournamentFullRewardWindow(
    int place, IEnumerable<RewardItem> goods, bool isSplendid = true, Func<Vector2>? origin = null)
    : PrizeBoxWindow<PowerTournamentFullRewardWindow>(
        isSplendid ? Figures.EventPrizeSplendid : Figures.EventPrize,
        Texts.TournamentRewardTitle,
        new Label(Texts.TournamentRewardText, place) { Font = Words, Wraps = true, Place = (140, 1706, 800, 140) },
        goods,
        (Pictures.PoseCorgiWinner, Pictures.PoseCubClapping),
        Pictures.EventTournamentChip,
        origin)
{
    private static readonly FontStyle Words = Fonts.SmallButton with { Size = 42, Color = new Color(0xFF, 0xE9, 0xD0) };

    protected override bool HasChest { get; } = goods.Any(static item => item.ChestId is not null);

    protected override (float First, float Apart) Throws => (1.25f, 0.75f);

    protected override float BurstsAfter(int goods) => 1.75f + (0.3f * (goods - 1));
}
