/*
 * Holds the buttons in a group that slides between Y = 0, open, and Y = Height, hidden. Created
 * wires the buttons, places them and starts with the group hidden; Toggle then moves it and shows
 * or hides the player's number along with it. Sound and music keep their state in the audio
 * manager: a click changes it there, and the manager's event brings the change back to the button.
 */
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Server;

namespace HoardQuest.Game.App.Settings;

/// <summary>A strip of buttons that drops down from behind the counters: sound, music, and the game's page in the web.</summary>
public sealed class SettingPanel : Node
{
    private const float FallMenuDuration = 0.6f;
    private const float ButtonSize = 112;
    private const float Step = 124;

    private readonly ButtonStateWrapper _buttonSound = new(Pictures.IconSoundOff, Pictures.IconSound);
    private readonly ButtonStateWrapper _buttonMusic = new(Pictures.IconMusicOff, Pictures.IconMusic);
    private readonly ButtonStateWrapper _buttonWebPage = new(Pictures.IconWeb, Pictures.IconWeb);
    private readonly Node _groupButtons;
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly ProjectBuildSettings _build = null!;
    [Inject] private readonly IWebPages _webPages = null!;
    [Inject] private readonly Live<IRESTService> _server = null!;
    [Inject] private readonly Live<UidView> _uidView = null!;
    [Inject] private readonly Log _log = null!;
    private Motion? _fall;

    public SettingPanel()
    {
        // Room for three steps, 372 in all, which is also how far the group moves when it is
        // hidden.
        Place = (14, 150, ButtonSize, 3 * Step);
        _groupButtons = new Node { Anchor = Anchor.Stretch };
        Children = [_groupButtons];
    }

    /// <summary>The strip is down, or on its way there.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>Lets the strip fall, or pulls it up again; while it moves nothing changes.</summary>
    public void Toggle()
    {
        // A second click during the fall is dropped, so IsOpen keeps matching the end that the
        // motion is heading for.
        if (_fall is { IsOver: false })
        {
            return;
        }

        IsOpen = !IsOpen;
        // Enabled before the motion starts, so that the fall can be seen; once it is over, the
        // group stays enabled only if the strip is open.
        _groupButtons.Enabled = true;
        _fall = Motions.To(_groupButtons.Y, IsOpen ? 0 : Height, FallMenuDuration, y => _groupButtons.Y = y)
            .SetEase(IsOpen ? Ease.BounceOut : Ease.Linear)
            .OwnedBy(this)
            .OnComplete(() => _groupButtons.Enabled = IsOpen);
        ShowPlayerNumber();
    }

    protected override void Created()
    {
        _buttonSound.Clicked += () => _audio.MuteSound = !_audio.MuteSound;
        _buttonMusic.Clicked += () => _audio.MuteMusic = !_audio.MuteMusic;
        _buttonWebPage.Clicked += OpenWebPage;
        // The events tell of changes only, so the state that holds now is set by hand right after.
        _audio.MuteSoundChangedEvent += _buttonSound.SetState;
        _audio.MuteMusicChangedEvent += _buttonMusic.SetState;
        _buttonSound.SetState(_audio.MuteSound);
        _buttonMusic.SetState(_audio.MuteMusic);
        // Without a web page its button is left out, which is why OpenWebPage can count on an
        // address.
        Button[] buttons = _build.WebPage is null ? [_buttonSound, _buttonMusic] : [_buttonSound, _buttonMusic, _buttonWebPage];
        for (int i = 0; i < buttons.Length; i++)
        {
            // The tops are at 12, 136 and 260, and the third button ends at 372, just the height
            // of the panel.
            buttons[i].Place = (0, 12 + (Step * i), ButtonSize, ButtonSize);
            _groupButtons.Add(buttons[i]);
        }

        (_groupButtons.Y, _groupButtons.Enabled) = (Height, false);
    }

    protected override void Destroyed()
    {
        // The audio manager would otherwise keep hold of the buttons and go on calling them after
        // the panel is gone.
        _audio.MuteSoundChangedEvent -= _buttonSound.SetState;
        _audio.MuteMusicChangedEvent -= _buttonMusic.SetState;
    }

    /// <summary>
    /// Called on each toggle, so the number is read afresh and a change of player shows at the next
    /// opening.
    /// </summary>
    private void ShowPlayerNumber()
    {
        var view = _uidView.Value;
        view.Reset();
        view.UId = _server.Value.UserId.CurrentValue ?? "";
        view.Enabled = IsOpen;
    }

    private void OpenWebPage()
    {
        if (!_webPages.Open(_build.WebPage!))
        {
            _log.Warning($"[SettingPanel]: No browser opened {_build.WebPage}.");
        }
    }
}
