/*
 * Turns an event's chip prices into rows for a window. LinesOf builds the lines from the model and
 * drops those that pay nothing, Stack makes a view for each and sets them below one another, and
 * the view's constructor lays out picture, name and one Case per price.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.LiveEvents.GameEvents;

/// <summary>Something that brings chips, and how many in each case. Without a picture of its own, its row shows the chip.</summary>
public sealed record EventLine(PictureId? Picture, TextKey Name, params (long Chips, TextKey? Case)[] Cases)
{
    /// <summary>
    /// Cases that bring no chips are left out here, once, at construction. A copy made using "with"
    /// keeps the old Prices even if its Cases differ.
    /// </summary>
    public (long Chips, TextKey? Case)[] Prices { get; } = [.. Cases.Where(static price => price.Chips > 0)];
}

/// <summary>A row that shows an <see cref="EventLine"/>.</summary>
public sealed class EventLineView : Node
{
    /// <summary>From one row down to the next.</summary>
    public const float Step = 132;

    /// <summary>
    /// Cases are lined up from the right edge of a row 828 wide: two begin at 428 and 628, a single
    /// one at 628. The name gets the rest, 270 or 470 wide, so more cases mean less room for it.
    /// </summary>
    private const float CaseWidth = 200;

    public EventLineView(EventLine line, PictureId chip)
    {
        Children =
        [
            new Picture(Pictures.WindowRow) { Anchor = Anchor.Stretch, Unit = 0.8f },
            new Picture(line.Picture ?? chip) { Place = (20, 6, 108, 108) },
            new Label(line.Name)
            {
                Font = Fonts.Heading, FontSize = 44, Align = TextAlign.Left,
                Place = (150, 26, 840 - (line.Prices.Length * CaseWidth) - 170, 70),
            },
            .. line.Prices.Select((price, i) => Case(price, chip, 828 - ((line.Prices.Length - i) * CaseWidth))),
        ];
    }

    /// <summary>All that brings chips in an event.</summary>
    public static EventLine[] LinesOf(GameEventModel model) =>
    [
        .. new EventLine[]
        {
            new(
                Pictures.SymbolAttack,
                Texts.EventWindowLineAttack,
                (model.ChipsForAttack, Texts.EventHitLabel),
                (model.ChipsForBlockedAttack, Texts.EventBlockedLabel)),
            new(
                Pictures.SymbolRaid,
                Texts.EventWindowLineRaid,
                (model.ChipsForRaid, Texts.EventRaidLabel),
                (model.ChipsForPerfectRaid, Texts.EventPerfectLabel)),
            new(null, Texts.EventWindowLineSymbol, (model.ChipsForHit3Symbols, null)),
            new(Pictures.SymbolSiege, Texts.EventWindowLineCity, (model.ChipsForConquerCity, null)),
        }.Where(static line => line.Prices.Length > 0),
    ];

    /// <summary>The rows of a window, one below the other.</summary>
    public static IEnumerable<EventLineView> Stack(EventLine[] lines, PictureId chip, float top) =>
        lines.Select((line, i) => new EventLineView(line, chip) { Place = (66, top + (i * Step), 828, 122) });

    /// <summary>
    /// Builds one price with its chip and number, and its name below if it has one.
    /// </summary>
    private static Node Case((long Chips, TextKey? Name) price, PictureId chip, float left)
    {
        // Without a name the chip sits near the middle of the row, from 20 to 96 of 122. With one
        // it moves up to 6, to make room for the label at 72.
        float top = price.Name is null ? 18 : 4;
        Node node = new()
        {
            Place = (left, 0, CaseWidth, 122),
            Children =
            [
                new Picture(chip) { Place = (22, top + 2, 76, 76) },
                new Label($"{price.Chips}") { Font = Fonts.Sum, FontSize = 52, Place = (100, top + 6, 90, 68) },
            ],
        };
        if (price.Name is { } name)
        {
            node.Add(new Label(name) { Font = Fonts.Heading, FontSize = 32, Place = (6, 72, CaseWidth - 12, 40) });
        }

        return node;
    }
}
