/*
 * Runs a round button that has two meanings and reports each click with the current one. The
 * setter of ButtonType switches icons, amount and caption together, so its user only sets the type
 * and listens to OnClick. The tooltip is independent of this: ShowTooltip plays it once, and a
 * flag keeps a second call out until the sequence has ended. Created starts the wheel's endless
 * turning.
 */
using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Monetisation;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.ScreenButtons;

/// <summary>Leads to the wheel of fortune or, while energy is short, to a break that brings some.</summary>
public sealed class AdsButtonController : RoundButton
{
    private const float TooltipTurn = 75;
    private const float TooltipScale = 0.75f;
    private const float TooltipTime = 0.455f;
    /// <summary>
    /// Shorter than the turn, so the tooltip is opaque for most of its swing.
    /// </summary>
    private const float TooltipFadeTime = 0.105f;
    private const float TooltipStay = 1.5f;

    private readonly Picture _wheelIcon = Icon(Pictures.IconWheel, RoundStyle.OnFoot);
    private readonly Picture _lampIcon = Icon(Pictures.IconEnergy, RoundStyle.OnFoot);
    private readonly Label _lampText = new("") { Font = Fonts.CaptionOnPicture, Place = (18, 94, 120, 44) };
    private readonly Label _tooltipText = new("")
    {
        Font = Fonts.Body, FontSize = 32, Color = Color.White, Wraps = true, Place = (24, 8, 512, 76),
    };

    private readonly Node _tooltip;
    [Inject] private readonly ISettingsRepository _settings = null!;
    [Inject] private readonly ILocaleService _locale = null!;
    private bool _tooltipIsVisible;

    public AdsButtonController()
        : base(RoundStyle.OnFoot, new(64, 1692), Texts.NavWheelCaption)
    {
        Icons.Children = [_wheelIcon, _lampIcon];
        Button.Face.Add(_lampText);
        // Transparent until ShowTooltip fades it in. The pivot near the left edge makes it swing
        // and grow from there, not from its middle.
        Add(_tooltip = new Picture(Pictures.UiTooltip)
        {
            Anchor = Anchor.TopLeft,
            Pivot = new(0.06f, 0),
            Position = new(78, -16),
            Size = new(560, 120),
            Unit = 0.7f,
            Alpha = 0,
            Children = [_tooltipText],
        });
        Button.Clicked += () => OnClick?.Invoke(ButtonType);
        // Goes through the setter so that icons and caption agree from the start. Ads wouldn't
        // work here, as it reads _settings, which is not yet injected in the constructor.
        ButtonType = AdsButtonType.Wheel;
    }

    /// <summary>Raised by a click, with what the button stands for at this moment.</summary>
    public event Action<AdsButtonType>? OnClick;

    public AdsButtonType ButtonType
    {
        get;
        set
        {
            field = value;
            // The amount is read anew at each switch, so a setting of 10 shows as +10. The badge
            // is dropped, and a switch back to Wheel doesn't restore it.
            if (value == AdsButtonType.Ads)
            {
                Badge = null;
                _lampText.Text = string.Create(CultureInfo.InvariantCulture, $"+{_settings.GetSettings<AdsSettings>().energyRewardAds}");
            }

            _lampIcon.Enabled = _lampText.Enabled = value == AdsButtonType.Ads;
            _wheelIcon.Enabled = value == AdsButtonType.Wheel;
            Unlock(value == AdsButtonType.Wheel ? Texts.NavWheelCaption : Texts.NavBreakCaption);
        }
    }

    /// <summary>Says which village opens the wheel.</summary>
    public void ShowTooltip()
    {
        // A second sequence would move the same rotation, scale and alpha against the first.
        if (_tooltipIsVisible)
        {
            return;
        }

        _tooltipIsVisible = true;
        // The text names the village one above the level in the settings: level 3 gives village 4.
        int village = _settings.GetSettings<MechanicsUnlockSettings>().unlockWheelNecessaryLevel + 1;
        _tooltipText.SetKey(Texts.WheelLockedText, new EndingCaseParam(village, _locale));
        // Takes 0.455 + 1.5 + 0.455 = 2.41 seconds. Joined motions run beside the turn appended
        // before them. The fade at the end is delayed by 0.455 - 0.105 = 0.35 seconds, so that it
        // finishes together with the turn. Without the reset on completion the tooltip would
        // appear only once.
        Motions.Sequence()
            .Append(Motions.To(TooltipTurn, 0, TooltipTime, turn => _tooltip.Rotation = turn).SetEase(Ease.BackOut))
            .Join(_tooltip.ScaleTo(1, TooltipTime, from: TooltipScale).SetEase(Ease.BackOut))
            .Join(_tooltip.FadeTo(1, TooltipFadeTime, from: 0).SetEase(Ease.Linear))
            .Wait(TooltipStay)
            .Append(Motions.To(0, TooltipTurn, TooltipTime, turn => _tooltip.Rotation = turn).SetEase(Ease.BackIn))
            .Join(_tooltip.ScaleTo(TooltipScale, TooltipTime, from: 1).SetEase(Ease.BackIn))
            .Join(_tooltip.FadeTo(0, TooltipFadeTime, from: 1).SetEase(Ease.Linear).SetDelay(TooltipTime - TooltipFadeTime))
            .OwnedBy(this)
            .OnComplete(() => _tooltipIsVisible = false);
    }

    /// <summary>
    /// One round lasts 3 + 1 + 1.25 + 2 = 7.25 seconds: a rest, one turn to speed up, five fast
    /// ones and one to slow down.
    /// </summary>
    protected override void Created() => Motions.Sequence()
        .Wait(3)
        .Append(Turn(1, 1, Ease.CubicIn))
        .Append(Turn(5, 1.25f, Ease.Linear))
        .Append(Turn(1, 2, Ease.CubicOut))
        .SetLoops(-1)
        .OwnedBy(this);

    /// <summary>
    /// Each call starts again at 0, which doesn't show because the one before ended on a multiple
    /// of 360. Five turns in 1.25 seconds go from 0 to 1800 degrees, four turns a second.
    /// </summary>
    private Tween Turn(int times, float seconds, Ease ease) =>
        Motions.To(0, 360 * times, seconds, turn => _wheelIcon.Rotation = turn).SetEase(ease);
}
