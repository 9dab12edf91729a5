/*
 * Lays out the start board from the event's progress as it stands during construction; after that
 * only the countdown changes, through a subscription that Created opens and Lifetime ends. The
 * public constructor looks up the lines once and hands them to the private one, because the height
 * passed to the base and the layout both need them. The rules button goes through ShowRules, which
 * adds the rules as a child of this window and clears them away when they close.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.GameEvents;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.LiveEvents.Tournaments;

/// <summary>A tournament has begun: how long it lasts, and what brings chips.</summary>
public sealed class PowerTournamentStartWindow : HeaderWindow<PowerTournamentStartWindow>
{
    /// <summary>
    /// The button starts 10 below the last line and is 112 high, so it ends at 436 + 10 + 112 = 558
    /// plus the lines. That leaves 54 of the 612 as a margin, whatever the number of lines.
    /// </summary>
    private const float PanelWithoutLines = 612;
    private const float LinesTop = 436;

    private static readonly FontStyle Words = Fonts.Heading with { Size = 44, Color = new Color(0xFF, 0xF3, 0xC9) };

    private readonly IGameEvent _game;
    private readonly Label _time = new("") { Font = Fonts.Counter, FontSize = 42, Place = (414, 138, 196, 60) };
    [Inject] private readonly IAudioManager _audio = null!;

    public PowerTournamentStartWindow(IGameEvent game, GameEventIconRecord look)
        : this(game, look, EventWindowMainLineView.LinesOf(game.Model))
    {
    }

    private PowerTournamentStartWindow(IGameEvent game, GameEventIconRecord look, LineType[] lines)
        : base(
            look.Theme,
            Texts.TournamentStartTitle,
            PanelWithoutLines + (lines.Length * EventWindowMainLineView.Step),
            Pictures.WindowBoard)
    {
        _game = game;
        // Read once, so the score, the need and the bar belong together but don't follow chips won
        // while the window is open.
        var progress = game.Progress.CurrentValue;
        Panel.Children =
        [
            new Picture(Pictures.OfferTime) { Place = (330, 126, 300, 84) },
            _time,
            new Label(Texts.TournamentScoreLabel, progress.CoinsForCurrentSteps)
            {
                Font = Words, Align = TextAlign.Left, Place = (90, 232, 380, 64),
            },
            new Label(Texts.TournamentNeedLabel, progress.Total) { Font = Words, Align = TextAlign.Right, Place = (490, 232, 380, 64) },
            new Bar(Pictures.EventStrip, Pictures.EventStripFill, unit: 1.05f, inset: 16)
            {
                Place = (90, 306, 770, 84), Value = progress.Share,
            },
            new Picture(look.ChipIcon) { Place = (48, 284, 128, 128) },
            new Picture(Pictures.EventPrize) { Place = (758, 240, 176, 176) },
            .. EventWindowMainLineView.Stack(lines, look.ChipIcon, LinesTop),
            new Button(Buttons.Blue.Small(), Texts.TournamentRules)
            {
                Place = (290, LinesTop + (lines.Length * EventWindowMainLineView.Step) + 10, 380, 112), Pressed = () => ShowRules(look),
            },
        ];
    }

    protected override (float Scale, float Seconds, Ease Ease) Entrance => (1, 0, Ease.Linear);

    protected override (float Scale, float Seconds) Exit => default;

    protected override void Created()
    {
        base.Created();
        _audio.PlaySound(Sounds.TournamentOpen);
        // Each new value rewrites the label, which is empty until the first one comes. Lifetime
        // ends the subscription, so that the event doesn't keep writing to a closed window.
        _game.EventTimesLeft.Subscribe(left => _time.Text = StringFormatHelper.ConvertTimeToCountdown(left)).AddTo(Lifetime);
    }

    // This window keeps others waiting, so the rules open inside it.
    private void ShowRules(GameEventIconRecord look)
    {
        // No lines are passed, since this window lists them itself; the rules panel then has its
        // smallest height.
        var rules = Add(new PowerTournamentRulesWindow(look));
        // Subscribed before Activate, so that no change of state is missed. The handler is static
        // and works on the window it is given, so it captures nothing.
        rules.ActivatableStateChangedEvent += static (window, state) =>
        {
            // Each press of the button builds a new rules window. Without this step the closed
            // ones would pile up inside this window.
            if (state == ActivatableState.Inactive)
            {
                ((IWindow)window).Canvas.Destroy();
            }
        };
        rules.Activate();
    }
}
