/*
 * Builds one row of the news list from one opponent: the kind of interaction picks the badge and
 * the sentence, and the age picks the unit of the label at the bottom. Name and icon are read once
 * in the constructor, so a row doesn't follow later changes.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.App.Startup;

/// <summary>One piece of news: who was there, what he did, and when.</summary>
public sealed class InteractionView : Node
{
    public const float RowWidth = 828;
    /// <summary>
    /// VillageInteractionsWindow computes the height of its scroll list from this, and the children
    /// below have fixed places, so a new height needs new places too.
    /// </summary>
    public const float RowHeight = 176;

    public InteractionView(Opponent opponent)
    {
        (Width, Height) = (RowWidth, RowHeight);
        var (picture, text) = LookOf(opponent.Type);
        // The timestamp is taken as an age in milliseconds, not as a date: 5,400,000 is 90
        // minutes.
        var (time, count) = Ago(TimeSpan.FromMilliseconds(opponent.Timestamp));
        Children =
        [
            new Picture(Pictures.WindowRow) { Anchor = Anchor.Stretch },
            new Picture(opponent.Enemy.Icon.CurrentValue ?? GuestProfileSettings.Unknown) { Place = (28, 22, 132, 132), IsRound = true },
            new Picture(Pictures.AvatarFrame) { Place = (22, 16, 144, 144) },
            new Picture(picture) { Place = (114, 92, 72, 72) },
            new Label(text, opponent.Enemy.Name.CurrentValue) { Font = Fonts.Body, FontSize = 32, Align = TextAlign.Left, Wraps = true, Place = (204, 16, 596, 100) },
            new Label(time, count) { Font = Fonts.Heading, FontSize = 30, Align = TextAlign.Right, Place = (500, 122, 300, 40) },
        ];
    }

    /// <summary>
    /// Any type without a case of its own reads as a plain attack.
    /// </summary>
    private static (PictureId Picture, TextKey Text) LookOf(InteractionType type) => type switch
    {
        InteractionType.Raid => (Pictures.RaidDig, Texts.NewsRaidText),
        InteractionType.AttackFailed => (Pictures.HudShield, Texts.NewsBlockedText),
        _ => (Pictures.BattleStone, Texts.NewsAttackText),
    };

    /// <summary>
    /// The casts cut fractions off: 40 seconds give 0 minutes, 90 minutes 1 hour, and 47 hours 1
    /// day.
    /// </summary>
    private static (TextKey Text, int Count) Ago(TimeSpan time) =>
        time < TimeSpan.FromHours(1) ? (Texts.NewsMinutesLabel, (int)time.TotalMinutes)
        : time < TimeSpan.FromDays(1) ? (Texts.NewsHoursLabel, (int)time.TotalHours)
        : (Texts.NewsDaysLabel, (int)time.TotalDays);
}
