/*
 * Fills widgets with extreme values to see whether they still hold together. Build installs the
 * texts, sets out the sums, names, links, buttons and scalers, and then switches the states that
 * are set by calls. Plate and Ordinals supply the counters and the ordinal numbers. The exhibit
 * has no Play, so only its picture tells whether something overflows.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;

namespace HoardQuest.Gallery.Foundation;

/// <summary>The widgets with the largest numbers and the longest texts that they may meet.</summary>
public sealed class WidgetLimits : Exhibit
{
    /// <summary>
    /// Runs from zero to the largest long, 9,223,372,036,854,775,807. Seven rows of 92 with six
    /// gaps of 12 need 716 of the column's 800; an eighth would need 820.
    /// </summary>
    private static readonly long[] Amounts = [0, 999, 10_000, 1_284_500, 987_654_321, 1_234_567_890_123, long.MaxValue];

    /// <summary>
    /// The 28 characters end in W and M, which are among the widest letters.
    /// </summary>
    private readonly UidView _uid = new() { UId = "7Kd0Qm4Rx81B7Kd0Qm4Rx81BWWMM", Place = (340, 1790, 400, 76) };
    private readonly ButtonExt _missing = new(Buttons.Green, Texts.SettingsCopy) { Place = (560, 1200, 440, 128) };

    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    /// <summary>
    /// Needed because long numbers may have to shrink a lot to fit their plates.
    /// </summary>
    public override bool MayBeSmall => true;

    public override void Build(GameSystems systems)
    {
        InstallTexts(systems);
        Column sums = new() { Spacing = 12, Place = (60, 60, 960, 800) };
        foreach (long amount in Amounts)
        {
            // Each amount appears in full, with a suffix, and with a suffix and two digits. The
            // row takes 390 + 232 + 232 and two gaps of 40, 934 of 960.
            sums.Add(new Row
            {
                Spacing = 40,
                Children = [Plate(390, amount), Plate(232, amount, suffixed: true), Plate(232, amount, suffixed: true, digits: 2)],
            });
        }

        systems.Stage.Permanent.Children =
        [
            new Picture(Pictures.SlotBackground) { Anchor = Anchor.Stretch },
            sums,
            new Label(string.Join("   ", Ordinals(systems))) { Font = Fonts.Counter, Place = (60, 900, 960, 60) },
            new Label("Константинопольский".CutNameToSize(8)) { Font = Fonts.Counter, Place = (60, 980, 960, 60) },
            new Picture(Pictures.UiField)
            {
                Place = (60, 1060, 960, 110),
                Children =
                [
                    new OpenTMPHyperlinks(new TextKey("<color=#2F8FF2><link=https://example.com>https://example.com</link></color>"))
                    {
                        Font = Fonts.Heading, Anchor = Anchor.Stretch,
                    },
                ],
            },
            new ButtonExt(Buttons.Green, Texts.SettingsCopy) { Place = (80, 1200, 440, 128) },
            _missing,
            new GlyphNumber(110) { Text = "+1,234,567", Place = (700, 1370, 340, 110), Scale = 0.7f },
            new AspectRatioScaler
            {
                Place = (80, 1370, 300, 180), AspectMode = AspectMode.FitInParent, AspectRatio = 1,
                Children = [new Picture(Pictures.Avatar7)],
            },
            new HorizontalLerpScaler { Place = (420, 1370, 300, 180), Children = [new Picture(Pictures.Avatar3)] },
            _uid,
        ];
        // Has the same style, text and size as the button to its left, so the picture shows both
        // states side by side.
        _missing.SwitchCurrentState(false);
        _uid.Enabled = true;
        _uid.Show();
    }

    private static Picture Plate(float width, long amount, bool suffixed = false, int digits = 1) => new(Pictures.HudCounter)
    {
        Width = width,
        Height = 92,
        Unit = 0.95f,
        Children =
        [
            new AnimatedCounter
            {
                // The number leaves 60 of the plate's width free: 330 of 390, or 172 of 232.
                // Initializers run in order, so the format is already set when Value arrives.
                Font = Fonts.Counter, Width = width - 60, Height = 64,
                ConvertToSuffixedFormat = suffixed, FloatingDigits = digits, Value = amount,
            },
        ],
    };

    private static IEnumerable<string> Ordinals(GameSystems systems)
    {
        // Relies on InstallTexts having bound a LocalService, which also serves as ILocaleService;
        // with another text table the cast would throw.
        var language = ((ILocaleService)systems.Container.Resolve<ITextTable>()).CurrentLanguage;
        // The endings depend on more than the last digit: in English 11 and 111 take "th", but 1
        // and 121 take "st", and 1003 takes "rd".
        return new[] { 1, 2, 3, 11, 111, 121, 1003 }.Select(number => StringExtensions.AddNumeralEndingInGenitive(number, language));
    }
}
