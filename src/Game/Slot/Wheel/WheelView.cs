/*
 * Lays out the wheel screen from back to front and offers the changes that its user combines:
 * other dress, other prizes, the look during a turn, and the passage from one wheel to another.
 * SwitchTo changes only pictures and lights, and SetCoinsToSectorUI only the prizes, so an
 * exchange that concerns both has to call both. The fades of the controls and of the time label
 * are kept in separate fields, so that each can be replaced without disturbing the other.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.LiveEvents.Icons;
using HoardQuest.Protocol.Slot;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>The screen of the wheel of fortune.</summary>
public sealed class WheelView : Node
{
    private const float FadeTime = 0.3f;
    private const float TimeFadeTime = 0.25f;
    private const float PrizeFadeTime = 0.4f;
    private const float PulseTime = 1;

    private static readonly Place WheelPlace = (60, 340, 960, 960);
    private static readonly Color Pale = new(0xFF, 0xE9, 0xB0);

    [Inject] private readonly PictureStore _pictures = null!;
    private readonly Label _eliteText = new(Texts.WheelEliteLabel) { Font = Fonts.Title with { Size = 60 }, Anchor = Anchor.Stretch };
    private readonly Node _eliteSign;
    private readonly WheelRim _rim = new() { Place = WheelPlace };

    // These lights fill the button's frame while the button is away.
    private readonly WheelLights _buttonLights = WheelLights.Row(7, 62);

    /// <summary>
    /// Kept so that a new fade can kill the one still running; otherwise both would write the same
    /// alphas in turn.
    /// </summary>
    private Motion? _fading;
    private Motion? _timeFading;

    public WheelView()
    {
        Anchor = Anchor.Stretch;
        _eliteSign = new Node { Place = (140, 158, 800, 100), Children = [_eliteText] };
        // Controls and Pointer have to be set before Children takes them in. WheelTransform and
        // WheelButtonView are there already, because property initialisers run before the
        // constructor's body.
        Controls = new Node { Anchor = Anchor.Stretch, Children = [WheelButtonView, new LiveIcons()] };
        Pointer = new WheelPointer(WheelTransform);
        Children =
        [
            new WheelEliteSwitcher(Pictures.WheelBackground, Pictures.WheelBackgroundElite) { Anchor = Anchor.Stretch },
            new WheelEliteSwitcher(Pictures.WheelStand, Pictures.WheelStandElite) { Place = (40, 1180, 1000, 420) },
            Glow,
            WheelTransform,
            _rim,
            new WheelEliteSwitcher(Pictures.WheelHub, Pictures.WheelHubElite) { Place = (430, 710, 220, 220) },
            Pointer,
            new Node { Place = (300, 1330, 480, 150), Children = [_buttonLights] },
            _eliteSign,
            TimeToEnergyRecovery,
            Controls,
            Transformation,
            Reward.Light,
            Reward,
            WheelFlyCoinEffManager,
        ];
    }

    public WheelRotor WheelTransform { get; } = new();

    public WheelPointer Pointer { get; }

    public WheelGlow Glow { get; } = new();

    public WheelButtonView WheelButtonView { get; } = new();

    /// <summary>What the player can press while the wheel rests.</summary>
    public Node Controls { get; }

    /// <summary>Says when the next free turn comes, unless it is there.</summary>
    public Label TimeToEnergyRecovery { get; } = new("") { Font = Fonts.SmallButton with { Color = Pale }, Place = (90, 1580, 900, 90) };

    public WheelTransformation Transformation { get; } = new();

    public WheelReward Reward { get; } = new();

    public WheelFlyCoinEffManager WheelFlyCoinEffManager { get; } = new();

    /// <summary>Dresses the whole screen for turns that are free, or for those that cost energy and pay more.</summary>
    public void SwitchTo(bool elite)
    {
        _eliteSign.Enabled = elite;
        foreach (var rim in FindAll<WheelRim>())
        {
            rim.SwitchTo(elite);
        }

        // No field here holds the switchers inside the rotor, the rim and the sectors, so they are
        // found by their type.
        foreach (var part in FindAll<WheelEliteSwitcher>())
        {
            part.SwitchTo(elite);
        }
    }

    public void SetCoinsToSectorUI(IReadOnlyList<SectorSettings> sectors, int factor)
    {
        // Sorted without the factor, which multiplies each reward alike. Equal rewards keep their
        // given order, so of two greatest prizes only the later one gets rank 1 and the jackpot's
        // look.
        var ranks = sectors.OrderBy(static sector => sector.reward).ToList();
        foreach (var view in WheelTransform.WheelSectorViews)
        {
            // Matched by the sector's number and not by its place in the list. A view without
            // settings keeps what it showed before.
            if (sectors.FirstOrDefault(sector => sector.item == view.Item) is { } sector)
            {
                // Eight sectors get the ranks 0, 1/7, 2/7 and so on up to 1. For a single sector,
                // Max avoids 0 / 0 and the rank is 0.
                view.Show(sector.reward * factor, (float)ranks.IndexOf(sector) / Math.Max(1, ranks.Count - 1));
            }
        }
    }

    /// <summary>While the wheel turns there is nothing to press and nothing to read.</summary>
    public void ShowSpinning(bool isSpinning)
    {
        // Takes effect at once and not after the fade, so a button that is still half visible
        // can't be pressed again.
        Controls.Touchable = !isSpinning;
        _rim.IsRunning = _buttonLights.IsRunning = isSpinning;
        _fading?.Kill();
        // Starts from the present alpha: if a fade is killed at 0.4, the next one goes on from
        // there without a jump.
        _fading = Motions.To(Controls.Alpha, isSpinning ? 0 : 1, FadeTime, ShowControls).OwnedBy(this);
        FadeTimeLeft(isSpinning ? 0 : 1);
    }

    /// <summary>
    /// Apart from ShowSpinning, so that the time can come and go while the controls stay as they
    /// are.
    /// </summary>
    public void FadeTimeLeft(float to)
    {
        _timeFading?.Kill();
        _timeFading = TimeToEnergyRecovery.FadeTo(to, TimeFadeTime).OwnedBy(this);
    }

    /// <summary>The wheel becomes another one before the player's eyes.</summary>
    /// <param name="exchange">Shows the new wheel; called while the old one is hidden.</param>
    public async Task Transform(Action exchange)
    {
        // The other wheel's pictures come while the prizes fade.
        _pictures.Load("wheel").Forget();
        await FadePrizes(0);
        // The pointer goes before the flash grows, and comes back with the new wheel when the
        // flash is at its strongest.
        Pointer.Enabled = false;
        await Transformation.Play(() =>
        {
            exchange();
            Pointer.Enabled = true;
        });
        await FadePrizes(1);
    }

    protected override void Created()
    {
        // Takes the text from font size 60 to the look of 70 and back, without end; the motion
        // belongs to the view because nothing else stops it.
        _eliteText.ScaleTo(7f / 6, PulseTime, from: 1).SetEase(Ease.QuadInOut).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this);
    }

    /// <summary>
    /// The lights get what the controls lose: alpha 0.25 gives them 0.75. As all three depend on
    /// one number, Controls.Alpha is enough for ShowSpinning to resume from.
    /// </summary>
    private void ShowControls(float alpha) => (Controls.Alpha, _eliteSign.Alpha, _buttonLights.Alpha) = (alpha, alpha, 1 - alpha);

    /// <summary>
    /// Always starts at the opposite end, so it takes only 0 or 1 and expects the prizes to be
    /// fully shown or fully hidden; half-faded ones would jump.
    /// </summary>
    private Motion FadePrizes(float to) =>
        Motions.To(1 - to, to, PrizeFadeTime, alpha =>
        {
            foreach (var sector in WheelTransform.WheelSectorViews)
            {
                sector.Alpha = alpha;
            }
        }).OwnedBy(this);
}
