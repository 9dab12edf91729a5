/*
 * Shows toggles for sound, music and vibration, and a sign-out button if there is an account to
 * leave. The constructor lays out the rows; Created, which needs the injected managers, fills in
 * their present values and then connects the toggles. Each change goes through Click, which plays
 * a sound and writes the new value to its manager at once, without waiting for the window to
 * close.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Player.Settings;

/// <summary>Switches for sounds and music, and for vibration if the device has it.</summary>
public sealed class SettingsWindow : PanelWindow<SettingsWindow>
{
    private const int Buzz = 50;

    private readonly Toggle _sound = new(Pictures.UiToggleOn, Pictures.UiToggleOff);
    private readonly Toggle _music = new(Pictures.UiToggleOn, Pictures.UiToggleOff);
    private readonly Toggle _vibrationButton = new(Pictures.UiToggleOn, Pictures.UiToggleOff);
    private readonly Node _vibrationContainer;
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly VibrationManager _vibration = null!;
    /// <summary>
    /// Null where no AccountExit is bound; the window then has no sign-out button.
    /// </summary>
    [Inject(Optional = true)] private readonly AccountExit? _exit;

    public SettingsWindow()
        : base(Texts.SettingsTitle)
    {
        Content.Children =
        [
            Row(Pictures.IconSound, Texts.SettingsSoundLabel, _sound),
            Row(Pictures.IconMusic, Texts.SettingsMusicLabel, _music),
            _vibrationContainer = Row(Pictures.IconSettings, Texts.SettingsVibrationLabel, _vibrationButton),
        ];
    }

    protected override (float Scale, float Seconds, Ease Ease) Entrance => (0, 0.25f, Ease.QuadOut);

    protected override (float Scale, float Seconds) Exit => (0, 0.25f);

    protected override float DimTime => 0.25f;

    protected override void Created()
    {
        // The audio manager stores muting while the toggles show sound, hence the negations. The
        // values are set before the handlers below are attached, so that filling them in can't set
        // off a click.
        base.Created();
        (_sound.Value, _music.Value, _vibrationButton.Value) = (!_audio.MuteSound, !_audio.MuteMusic, _vibration.VibrationReady);
        _vibrationContainer.Enabled = _vibration.VibrationAllowed;
        _sound.Changed += isOn => Click(() => _audio.MuteSound = !isOn);
        _music.Changed += isOn => Click(() => _audio.MuteMusic = !isOn);
        _vibrationButton.Changed += isOn => Click(() => SetVibration(isOn));
        if (_exit is { IsThere: true })
        {
            Content.Add(new Button(Buttons.Blue.Large(), Texts.SettingsSignOut) { Width = 440, Height = 128, Pressed = Leave });
        }
    }

    private static Node Row(PictureId icon, TextKey caption, Toggle toggle)
    {
        toggle.Place = (600, 34, 150, 84);
        return new Node
        {
            Width = ContentWidth,
            Height = 152,
            Children =
            [
                new Picture(Pictures.WindowRow) { Anchor = Anchor.Stretch },
                new Picture(icon) { Place = (36, 32, 88, 88) },
                new Label(caption) { Font = Fonts.Heading, Align = TextAlign.Left, Place = (160, 40, 400, 72) },
                toggle,
            ],
        };
    }

    private void Leave()
    {
        Close();
        // The button that leads here is only added when _exit is set, so it can't be null.
        _exit!.Ask();
    }

    private void Click(Action change)
    {
        // The click comes before the change, so switching the sound off still asks for it while
        // the sound is on.
        _audio.PlaySound(Sounds.ButtonOnclick);
        change();
    }

    private void SetVibration(bool isOn)
    {
        // Written first, so that Vibrate runs under the new setting; it is called for off as well
        // as on.
        _vibration.VibrationReady = isOn;
        _vibration.Vibrate(Buzz);
    }
}
