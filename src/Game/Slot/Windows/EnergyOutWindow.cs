/*
 * Tells a player who can't afford a turn how long the wait is, and offers the way to the village.
 * The constructor lays the window out for a player without any energy; Created changes the words
 * if some is left, and ties the bar to the remaining time. Begin then lets the sheet pop up. A
 * click beside the sheet, the close button and the village button all end in Close.
 */
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using R3;

namespace HoardQuest.Game.Slot.Windows;

/// <summary>
/// Opens when the player lacks energy. It says when more will come, and leads to the village, where coins can be spent meanwhile.
/// </summary>
public sealed class EnergyOutWindow : SpotlightWindow<EnergyOutWindow>
{
    private const float PopTime = 0.3f;

    private readonly Node _sheet;
    private readonly Label _title = new(Texts.SlotAsleepTitle) { Font = Fonts.Title, FontSize = 74, Place = (195, 192, 510, 100) };
    private readonly Label _text = Words(Texts.SlotAsleepText, 384, 110);
    /// <summary>
    /// Lies 21 units inside the bar's frame on each side (130 + 21 = 151, 640 - 42 = 598), so the
    /// two have to be moved together.
    /// </summary>
    private readonly Picture _fill = new(Pictures.BarFillEnergy) { Place = (151, 545, 598, 62), Unit = 62f / 52 };
    [Inject] private readonly IPlayerModel _player = null!;
    [Inject] private readonly IGameModel _gameModel = null!;
    /// <summary>
    /// Without a camera controller in the container, the village button still closes the window but
    /// leads nowhere.
    /// </summary>
    [Inject(Optional = true)] private readonly Live<ICameraMovementController>? _screens;

    public EnergyOutWindow()
        : base(Glory.None, lightHeight: null) =>
        Children =
        [
            new Picture(Pictures.SymbolGlow) { Place = (240, 330, 600, 600), Alpha = 0.35f },
            _sheet = new Node
            {
                Place = (90, 640, 900, 980),
                TakesTouch = true,
                Children =
                [
                    new Picture(Pictures.WindowLetter) { Anchor = Anchor.Stretch },
                    new Figure(Figures.FxSleeper) { Place = (200, -310, 500, 500), Clip = "sleep" },
                    new Picture(Pictures.WindowCushion) { Place = (60, 150, 780, 207), Unit = 207f / 170 },
                    _title,
                    _text,
                    new Picture(Pictures.BarFrame) { Place = (130, 524, 640, 104), Unit = 104f / 88 },
                    _fill,
                    new Picture(Pictures.IconEnergy) { Place = (68, 506, 140, 140) },
                    new EnergyCountdown { Place = (220, 530, 520, 90) },
                    Words(Texts.SlotAsleepCoinsText, 656, 60),
                    new Button(Buttons.Green.Large(), new Row
                    {
                        Spacing = 18,
                        Children =
                        [
                            new Picture(Pictures.IconVillage) { Width = 86, Height = 86 },
                            new Label(Texts.BuildingsBuild) { Font = Fonts.MainButton },
                        ],
                    })
                    {
                        Place = (200, 736, 500, 158), Pressed = GoToVillage,
                    },
                    new Button(Buttons.Close) { Place = (810, -56, 124, 124), Pressed = () => Close() },
                ],
            },
        ];

    protected override void Created()
    {
        // The player isn't injected yet when the constructor runs, so the words are chosen here.
        // They are chosen once: energy that arrives while the window is open doesn't change them.
        if (_player.EnergyAmount.CurrentValue > 0)
        {
            _title.SetKey(Texts.ShopNotEnoughTitle);
            _text.SetKey(Texts.SlotShortText);
        }

        _player.RemainingTimeRestoreEnergy.Subscribe(ShowProgress).AddTo(Lifetime);
    }

    protected override void Begin() => Pop(_sheet, PopTime).OwnedBy(this);

    protected override void Touched(in TouchEvent touch)
    {
        // The sheet takes its own touches, so a click that gets here fell beside it.
        if (touch.IsClick)
        {
            Close();
        }
    }

    /// <summary>
    /// Static because the initialiser of a field calls it, where no instance method may be used.
    /// </summary>
    private static Label Words(TextKey key, float top, float height) =>
        new(key) { Font = Fonts.Heading, FontSize = 38, Wraps = true, Place = (70, top, 760, height) };

    /// <summary>
    /// The bar fills up as the wait runs out: with a timeout of 600,000 ms and 150,000 ms left, it
    /// stands at 0.75. Max keeps a timeout of 0 from being a divisor, and Clamp holds the bar
    /// between empty and full if the remaining time is negative or longer than the timeout.
    /// </summary>
    private void ShowProgress(TimeSpan remaining) =>
        _fill.Fill = 1 - (float)Math.Clamp(remaining.TotalMilliseconds / Math.Max(1, _gameModel.IncreaseEnergyTimeout), 0, 1);

    private void GoToVillage()
    {
        Close();
        _screens?.Value.MoveToSectorByName(ChunksSettings.PlayerVillage);
    }
}
