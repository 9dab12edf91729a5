using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.LiveEvents.Tournaments;

/// <summary>Shows the prize for the player's place in a tournament: a great box grows out of the tournament's icon and bursts.</summary>
public sealed class PowerTournamentFullRewardWindow : PrizeBoxWindow<PowerTournamentFullRewardWindow>
{
    private static readonly FontStyle Words = Fonts.SmallButton with { Size = 42, Color = new Color(0xFF, 0xE9, 0xD0) };

    /// <param name="place">The place, counted from 1.</param>
    /// <param name="goods">What it pays.</param>
    /// <param name="origin">The point of the window from which the box comes, if there is one.</param>
    public PowerTournamentFullRewardWindow(int place, IEnumerable<RewardItem> goods, Func<Vector2>? origin = null)
        : base(
            Figures.EventPrizeSplendid,
            Texts.TournamentRewardTitle,
            goods,
            (Pictures.PoseCorgiWinner, Pictures.PoseCubClapping),
            origin) =>
        Children =
        [
            new Picture(Pictures.EventTournamentChip) { Place = (445, 24, 190, 190) },
            new Label(Texts.TournamentRewardText, place) { Font = Words, Wraps = true, Place = (140, 1706, 800, 140) },
        ];
}
