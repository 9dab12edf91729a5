using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Windows;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.LiveEvents.GameEvents;

/// <summary>What an event is recognised by, wherever it shows.</summary>
/// <param name="ChipIcon">What is collected.</param>
/// <param name="Icon">What stands beside the reels and the village while it runs.</param>
/// <param name="Title">Its name.</param>
/// <param name="Theme">The look of its windows.</param>
/// <param name="WindowId">What its window is called.</param>
/// <param name="RewardWindowId">What the window with the prize of a step is called.</param>
public sealed record GameEventIconRecord(
    PictureId ChipIcon, PictureId Icon, TextKey Title, HeaderTheme Theme, string WindowId, string RewardWindowId)
{
    private static readonly Dictionary<string, GameEventIconRecord> Looks = new()
    {
        ["BarbarianGameEvent"] = new(
            Pictures.EventBarbarianChip, Pictures.EventBarbarianIcon, Texts.EventBarbarianTitle,
            new HeaderTheme(Pictures.EventBarbarianHeader, new Color(0xFF, 0xB2, 0x7A), new Color(0xA8, 0x30, 0x3C)),
            "BarbarianGameEventWindow",
            "BarbarianGameEventRewardWindow"),
        ["AncientGameEvent"] = new(
            Pictures.EventAncientChip, Pictures.EventAncientIcon, Texts.EventAncientTitle,
            new HeaderTheme(Pictures.EventAncientHeader, new Color(0xFF, 0xE0, 0xA0), new Color(0xB5, 0x62, 0x2A)),
            "AncientGameEventWindow",
            "AncientGameEventRewardWindow"),
        ["TropicalGameEvent"] = new(
            Pictures.EventTropicalChip, Pictures.EventTropicalIcon, Texts.EventTropicalTitle,
            new HeaderTheme(Pictures.EventTropicalHeader, new Color(0x9F, 0xF5, 0xD0), new Color(0x0F, 0x8F, 0x9C)),
            "TropicalGameEventWindow",
            "TropicalGameEventRewardWindow"),
        ["PowerTournamentGameEvent"] = new(
            Pictures.EventTournamentChip, Pictures.EventTournamentIcon, Texts.TournamentTitle,
            new HeaderTheme(Pictures.EventTournamentHeader, new Color(0xE6, 0xA0, 0xFF), new Color(0x4A, 0x1C, 0x9C)),
            "PowerTournamentWindow",
            "PowerTournamentStepRewardWindow"),
    };

    /// <summary>Null for an event that collects nothing, and for one that this game doesn't know yet.</summary>
    public static GameEventIconRecord? Of(string eventId) => Looks.GetValueOrDefault(eventId);
}
