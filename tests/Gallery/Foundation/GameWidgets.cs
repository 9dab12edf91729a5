/*
 * Shows the game's own widgets while they are at work, not at rest. Build installs the texts,
 * fills the stage and only then starts the motions: a counter that runs up, a bar that glides,
 * coins that fly and taps on the player's number. The widgets that are started or tapped later are
 * kept in fields. Nothing is checked afterwards; the picture is the result.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;

namespace HoardQuest.Gallery.Foundation;

/// <summary>Counters, bars, the player's number and coins on their way, as screens use them.</summary>
public sealed class GameWidgets : Exhibit
{
    private readonly AnimatedCounter _coins = new() { Font = Fonts.Counter, Anchor = Anchor.Center, X = 20 };
    private readonly UidView _uid = new() { UId = "7Kd0-Qm4R-x81B", Anchor = Anchor.Bottom, Y = 140 };
    private readonly FillFollower _bar = new() { Place = (170, 700, 740, 72) };

    /// <summary>
    /// Tied to the times in Build: the counter waits 1.5 seconds, so the picture comes 0.25 seconds
    /// after that wait, when the taps are long over.
    /// </summary>
    public override double At => 1.75;

    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    public override void Build(GameSystems systems)
    {
        InstallTexts(systems);

        var plate = new Picture(Pictures.HudCounter)
        {
            Place = (146, 19, 390, 92),
            Children = [new Picture(Pictures.IconCoin) { Anchor = Anchor.Left, Width = 96, Height = 96 }, _coins],
        };
        // The coins need the plate as their target, so it is created first. A place without width
        // or height makes the start a single point.
        var burst = new CoinAdsAnimation { TargetPositionEnd = plate, Place = (540, 1150, 0, 0) };
        var energy = new AnimatedCounter { Font = Fonts.Counter, Place = (554, 19, 232, 92), ConvertToSuffixedFormat = true };
        systems.Stage.Permanent.Children =
        [
            new Picture(Pictures.SlotBackground) { Anchor = Anchor.Stretch },
            new Picture(Pictures.HudPlate) { Place = (0, 0, 1080, 150) },
            plate,
            energy,
            new FillFollower(Pictures.BarFillGold) { Place = (170, 400, 740, 72), Fill = 0 },
            new FillFollower(Pictures.BarFillGold) { Place = (170, 550, 740, 72), Fill = 1 },
            _bar,
            new Row
            {
                Spacing = 20,
                Place = (60, 850, 960, 200),
                Children =
                [
                    new Picture(Pictures.AvatarUnknown) { Width = 200, Height = 200 },
                    new Picture(Pictures.Avatar7) { Width = 200, Height = 200 },
                ],
            },
            _uid,
            burst,
        ];
        (_coins.Value, energy.Value) = (1250, 12_990);
        // Set between the two values on purpose: 1250 is the number to start from, and only the
        // change to 98,400 meets this wait.
        _coins.WaitBeforeAnimation = 1.5f;
        _coins.Value = 98_400;
        _bar.Glide(0.6f, 1);
        _uid.Enabled = true;
        burst.Play();
        // The taps come at about 0.2, 0.3 and 0.4 seconds.
        var taps = systems.Loop.Motions.Sequence().Wait(0.2f);
        for (int i = 0; i < 3; i++)
        {
            taps.Call(() => Tap(systems.Stage.Touches)).Wait(0.1f);
        }
    }

    private void Tap(Touches touches)
    {
        // Worked out at the moment of the tap and not in Build, so it follows the place that the
        // view has by then. Press and release share it, which makes a tap and not a drag.
        var place = _uid.ToWindow(default);
        touches.Press(place);
        touches.Release(place);
    }
}
