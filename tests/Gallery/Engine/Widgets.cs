/*
 * Puts many of the engine's widgets on one stage and then tries two of them by hand. Build creates
 * everything, keeping the button in a field and leaving the list and the emitter to be found by
 * type. Play runs after the picture was taken; it clicks the button, drags the list and throws if
 * either did not react. The two checks rest on values that Build sets: the click count and the
 * list's first offset.
 */
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Gallery.Engine;

/// <summary>Most of the engine's widgets, some in more than one state.</summary>
public sealed class Widgets : Exhibit
{
    private Button _button = null!;
    /// <summary>
    /// Raised by the button's Pressed handler and read in Play, which expects exactly 1, so a click
    /// that counts twice fails as well as one that is lost.
    /// </summary>
    private int _clicks;

    public override void Build(GameSystems systems)
    {
        _button = new Button(Buttons.Green, "Collect") { Place = (60, 40, 440, 128), Pressed = () => _clicks++ };
        // Twelve rows of 110 with eleven gaps of 14 come to 1474, far more than the 560 that the
        // list shows, so there is something to scroll.
        var rows = new Column { Spacing = 14 };
        for (int i = 1; i <= 12; i++)
        {
            rows.Add(new Picture(Pictures.WindowRow)
            {
                Width = 420, Height = 110, Children = [new Label($"Row {i}") { Font = Fonts.Heading, Anchor = Anchor.Stretch }],
            });
        }

        var icons = new Row { Spacing = 10, Place = (60, 340, 440, 130) };
        icons.Children =
        [
            new Picture(Pictures.IconCoin),
            new Picture(Pictures.IconEnergy) { Enabled = false },
            new Picture(Pictures.IconStar),
            new Picture(Pictures.IconTrophy),
        ];
        // Kept in a variable because the figure is a child of the stage and also the source of the
        // Mirror below.
        var mirrored = new Figure(Figures.PetCorgi) { Clip = "idle", Place = (40, 1400, 420, 420) };
        systems.Stage.Permanent.Children =
        [
            new Picture(Pictures.LoginBackground) { Anchor = Anchor.Stretch },
            _button,
            new Button(Buttons.Red.Small(), "No") { Place = (540, 50, 220, 104) },
            new Button(Buttons.Blue, "Off") { Place = (780, 40, 240, 128), Interactable = false },
            new Bar(Pictures.BarFrame, Pictures.BarFillEnergy, new Picture(Pictures.BarMarker) { Width = 100, Height = 114, Y = 14 })
            {
                Place = (60, 200, 600, 88), Value = 0.6f,
            },
            new Toggle(Pictures.UiToggleOn, Pictures.UiToggleOff) { Place = (720, 200, 160, 88), Value = true },
            new Spinner(Pictures.SymbolGlow) { Place = (900, 190, 110, 110) },
            icons,
            new Picture(Pictures.IconCoin) { Place = (540, 350, 110, 110), Fill = 0.5f, FillFrom = FillFrom.Bottom },
            new Picture(Pictures.LoginBackground) { Place = (680, 350, 110, 110), IsRound = true },
            new GlyphNumber(110) { Text = "+24,500k", Place = (800, 350, 240, 110) },
            new ScrollList(rows) { Place = (60, 520, 440, 560), Offset = 70 },
            new Picture(Pictures.WindowPanel)
            {
                Place = (540, 520, 480, 560),
                Children =
                [
                    new Grid(3, 110, 110)
                    {
                        // The picture names are put together from the numbers 1 to 5, from
                        // "glyph/1" to "glyph/5".
                        Spacing = 10,
                        Children = [.. Enumerable.Range(1, 5).Select(n => new Picture(new($"glyph/{n}")) { Height = 100, Width = 80 })],
                    },
                ],
            },
            mirrored,
            new Mirror(mirrored) { Place = (480, 1500, 240, 240) },
            new Emitter(new ParticleStyle(Pictures.FxSpark) { Speed = (60, 200), Life = 2 })
            {
                // The fixed seed gives the same row of random numbers on each run, so the sparks
                // don't differ from picture to picture for that reason.
                Place = (780, 1600, 200, 100), Random = new Random(7),
            },
            new Dimmer(Pictures.OverlayHole) { Place = (0, 1120, 1080, 240), Hole = new(-200, -60, 200, 60) },
        ];
        // Find searches the stage, so this can only come after the children were set.
        systems.Stage.Find<Emitter>()!.Burst(30);
    }

    public override void Play(HeadlessGame game)
    {
        game.Click(_button);
        if (_clicks != 1)
        {
            throw new InvalidOperationException("The button was clicked and did not notice.");
        }

        // Found by type: a second ScrollList on this stage could be taken for this one.
        var list = game.Stage.Find<ScrollList>()!;
        var middle = list.ToWindow(default);
        game.Drag(middle, middle + new Microsoft.Xna.Framework.Vector2(0, 200));
        // 70 is the Offset that Build gave the list. Change both together, or this check no longer
        // tells whether the drag moved anything.
        if (list.Offset <= 70)
        {
            throw new InvalidOperationException("The list did not follow the finger.");
        }
    }
}
