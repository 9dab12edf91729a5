/*
 * Presents a win in three steps that follow each other: Rise lifts the rays while the wheel can
 * still be seen, Offer brings up the panel with the sum, and Leave sinks the rays and hides
 * everything. Offer returns the task of _taken, which a click on GetRewardButton completes, so the
 * caller can wait for the player. Light is created here but isn't among this node's children;
 * whoever uses the node has to place it.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Rewards;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>Shows what the wheel has brought, in large digits, until the player takes it.</summary>
public sealed class WheelReward : Node
{
    private const float FadeTime = 0.25f;
    private const float SumHeight = 200;
    private const float WidestSum = 650;
    private const float RaysBelow = -1900;
    private const float RaysAbove = 100;
    private const float PrizeTime = 0.7f;
    private const float RimScale = 0.97f;
    private const float PartyTime = 0.9f;

    private static readonly ParticleStyle Confetti = new(
        Pictures.FxConfetti1, Pictures.FxConfetti2, Pictures.FxConfetti3, Pictures.FxConfetti4, Pictures.FxConfetti5, Pictures.FxConfetti6)
    {
        Speed = (700, 1700),
        Direction = (50, 130),
        Gravity = new Vector2(0, -1500),
        Drag = 0.6f,
        Life = (1.6f, 2.8f),
        Size = (34, 62),
        EndSize = 1,
        Spin = (-360, 360),
    };

    private readonly Picture _night = Glory.Prize.CreateSky();
    private readonly Spinner _rays = Glory.Prize.CreateRays();
    private readonly CoinMountain _hoard = new();
    private readonly Emitter _confetti = new(Confetti) { Y = -300, Width = 600, Height = 40 };
    private readonly PartyRain _party = new() { Place = (540, 540, 0, 0) };
    private readonly Node _prize;
    private readonly Picture _pile = new(Pictures.IconCoinPile) { Y = 272, Width = 370, Height = 370 };
    private readonly GlyphNumber _sum = new(SumHeight) { Y = 36 };
    private readonly Node _panel;
    /// <summary>
    /// Null until the first Offer, and replaced by each one, so a click completes only the latest
    /// offer.
    /// </summary>
    private TaskCompletionSource? _taken;

    public WheelReward()
    {
        Anchor = Anchor.Stretch;
        Enabled = false;
        _night.TakesTouch = true;
        _prize = new Node { Children = [new WheelRim { Y = 110, Scale = RimScale, IsRunning = true }, _pile, _sum] };
        Light = new Node { Anchor = Anchor.Stretch, Touchable = false, Enabled = false, Children = [_rays] };
        // The children are listed from back to front. The sky covers the Light that lies behind
        // this node, so a Mirror repeats it above the sky, under the coins and the prize.
        _panel = new Node
        {
            Anchor = Anchor.Stretch,
            Children =
            [
                _night,
                new Mirror(Light) { Anchor = Anchor.Stretch, Touchable = false },
                _hoard,
                _confetti,
                _party,
                _prize,
                new Picture(Pictures.WindowRibbon)
                {
                    Place = (110, 290, 860, 229),
                    Unit = 229f / 170,
                    Children = [new Label(Texts.WheelWinTitle) { Font = Fonts.Title, FontSize = 88, Width = 525, Height = 114, Y = 11 }],
                },
                GetRewardButton = new Button(Buttons.Green.Large(), Texts.CommonCollect) { Y = -330, Width = 480, Height = 150 },
            ],
        };
        // A second click on the same offer does nothing, where SetResult would throw; a click
        // before any offer finds null and is ignored.
        GetRewardButton.Clicked += () => _taken?.TrySetResult();
        Children = [_panel];
    }

    public Button GetRewardButton { get; }

    /// <summary>The light of a win. It lies before the wheel, and this node before it.</summary>
    public Node Light { get; }

    /// <summary>Lets the light rise while the wheel is still in sight.</summary>
    public Motion Rise(float riseTime)
    {
        // Only the light is enabled. This node stays hidden until Offer, so the panel doesn't
        // cover the wheel yet.
        Light.Enabled = true;
        return Motions.To(RaysBelow, RaysAbove, riseTime, height => _rays.Y = height).OwnedBy(this);
    }

    /// <summary>Shows the sum in the light; done when the player has taken it.</summary>
    /// <param name="coins">The prize.</param>
    /// <param name="isGreatest">Whether no other prize on the wheel is higher.</param>
    public Task Offer(long coins, bool isGreatest)
    {
        // Without this option, the code that awaits the task could run inside the button's Clicked
        // event, before the click has been dealt with.
        _taken = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        _sum.Text = StringFormatHelper.ConvertValueToThousedFormat(coins);
        // Comes after the text, on which the width depends. It only shrinks: a sum 1300 wide is
        // scaled to 0.5, while one 500 wide stays at 1.
        _sum.Scale = Math.Min(1, WidestSum / _sum.Width);
        Enabled = true;
        _confetti.Burst(90);
        _party.Fall(PartyTime);
        if (isGreatest)
        {
            _hoard.Cheer(isAside: true);
        }

        _sum.Pop();
        // The button stays dead for the 0.25 seconds of the fade, so a quick tap can't take the
        // prize before the panel is fully visible.
        GetRewardButton.Touchable = false;
        _panel.FadeTo(1, FadeTime, from: 0).OwnedBy(this).OnComplete(() => GetRewardButton.Touchable = true);
        // Takes 0.7 seconds, longer than the fade, so the prize can be collected while it still
        // grows. BackOut carries it a little beyond full size before it settles at 1.
        _prize.ScaleTo(1, PrizeTime, from: 0.5f).SetEase(Ease.BackOut).OwnedBy(this);
        return _taken.Task;
    }

    /// <summary>Lets the light sink, and hides the prize.</summary>
    public Motion Leave(float sinkTime) =>
        Motions.Sequence()
            .Append(Motions.To(_rays.Y, RaysBelow, sinkTime, height => _rays.Y = height))
            .Join(_panel.FadeTo(0, FadeTime, from: 1))
            .OwnedBy(this)
            .OnComplete(() =>
            {
                // Runs when both motions are over, since Join lets the fade run beside the sinking
                // rays. With a sinkTime of 0.6, the panel has faded after 0.25 seconds, but the
                // nodes are disabled only at 0.6; any earlier would cut off the light.
                _party.Stop();
                Enabled = Light.Enabled = false;
            });
}
