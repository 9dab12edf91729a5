using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.LiveEvents.GameEvents;

/// <summary>Deeds of one kind that bring chips, and how many each brings. Without a picture of its own, its row shows the chip.</summary>
public sealed record LineType(PictureId? Picture, params (long Chips, TextKey Name)[] Deeds)
{
    public (long Chips, TextKey Name)[] Paid { get; } = [.. Deeds.Where(static deed => deed.Chips > 0)];
}

/// <summary>A row that shows an <see cref="LineType"/>.</summary>
public sealed class EventWindowMainLineView : Node
{
    /// <summary>From one row down to the next.</summary>
    public const float Step = 132;

    private const float Inside = 106;

    public EventWindowMainLineView(LineType line, PictureId chip)
    {
        float height = Inside / line.Paid.Length;
        Children =
        [
            new Picture(Pictures.WindowRow) { Anchor = Anchor.Stretch, Unit = 0.8f },
            new Picture(line.Picture ?? chip) { Place = (20, 6, 108, 108) },
            .. line.Paid.SelectMany((deed, i) => DeedOf(deed, chip, 8 + (i * height), height)),
        ];
    }

    /// <summary>All that brings chips in an event. A conquered city brings some as well, as a surprise.</summary>
    public static LineType[] LinesOf(GameEventModel model) =>
    [
        .. new LineType[]
        {
            new(
                Pictures.SymbolAttack,
                (model.ChipsForAttack, Texts.EventWindowLineAttack),
                (model.ChipsForBlockedAttack, Texts.EventWindowLineAttackBlock)),
            new(
                Pictures.SymbolRaid,
                (model.ChipsForRaid, Texts.EventWindowLineRaid),
                (model.ChipsForPerfectRaid, Texts.EventWindowLinePerfectRaid)),
            new(null, (model.ChipsForHit3Symbols, Texts.EventWindowLineSymbol)),
        }.Where(static line => line.Paid.Length > 0),
    ];

    /// <summary>The rows of a window, one below the other.</summary>
    public static IEnumerable<EventWindowMainLineView> Stack(LineType[] lines, PictureId chip, float top) =>
        lines.Select((line, i) => new EventWindowMainLineView(line, chip) { Place = (66, top + (i * Step), 828, 122) });

    private static IEnumerable<Node> DeedOf((long Chips, TextKey Name) deed, PictureId chip, float top, float height)
    {
        float size = Math.Min(height - 4, 76), middle = top + (height / 2);
        return
        [
            new Label(deed.Name) { Font = Fonts.Heading, FontSize = 42, Align = TextAlign.Left, Place = (150, middle - 28, 440, 56) },
            new Picture(chip) { Place = (668 - (size / 2), middle - (size / 2), size, size) },
            new Label($"{deed.Chips}") { Font = Fonts.Sum, FontSize = 46, Align = TextAlign.Left, Place = (716, middle - 30, 90, 60) },
        ];
    }
}
