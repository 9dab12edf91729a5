using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.Player.Settings;

/// <summary>A drawer that drops down from behind the counters: sound, music, the game's page in the web, and the player's number.</summary>
public sealed class SettingPanel : Node
{
    private const float FallMenuDuration = 1;
    private const float Left = 6;
    private const float Top = 100;
    private const float Edge = 30;
    private const float RowsTop = 68;
    private const float RowHeight = 112;
    private const float Step = 120;
    private const float NumberHeight = 84;
    private const float IdBelow = 44;

    private static readonly Color NumberColor = new(0.125f, 0.125f, 0.125f);

    private readonly ButtonStateWrapper _buttonSound = new(Texts.SettingsSoundLabel, Pictures.IconSoundOff, Pictures.IconSound);
    private readonly ButtonStateWrapper _buttonMusic = new(Texts.SettingsMusicLabel, Pictures.IconMusicOff, Pictures.IconMusic);
    private readonly ButtonStateWrapper _buttonWebPage = new(Texts.SettingsWebLabel, Pictures.IconWeb);
    private readonly Drawer _groupButtons = new();
    private readonly SerialDisposable _hold = new();
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly ProjectBuildSettings _build = null!;
    [Inject] private readonly IWebPages _webPages = null!;
    [Inject] private readonly Live<IRESTService> _restService = null!;
    [Inject] private readonly Live<UidView> _uidView = null!;
    [Inject] private readonly Touches _touches = null!;
    [Inject] private readonly Turns _turns = null!;
    [Inject] private readonly Log _log = null!;
    private Motion? _fall;
    private float _numberTop;

    public SettingPanel()
    {
        Place = (Left, Top, 600, 0);
        Children = [_groupButtons];
        Handle = new(Buttons.Round with { Sinks = 4 }, new Picture(Pictures.IconSettings) { Place = (27, 26, 58, 58) })
        {
            Place = (14, 10, 112, 112), Pressed = Toggle,
        };
    }

    /// <summary>Opens and folds the drawer. It lies on the plate that the drawer drops from.</summary>
    public Button Handle { get; }

    /// <summary>The drawer is down, or on its way there.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>Lets the drawer fall, or pulls it up again; while it moves nothing changes.</summary>
    public void Toggle()
    {
        if (_fall is { IsOver: false })
        {
            return;
        }

        IsOpen = !IsOpen;
        Switch(true);
        _fall = Motions.To(_groupButtons.Y, IsOpen ? 0 : Height, FallMenuDuration, Slide)
            .SetEase(IsOpen ? Ease.BounceOut : Ease.Linear)
            .OwnedBy(this)
            .OnComplete(() => Switch(IsOpen));
        ShowPlayerNumber();
    }

    /// <summary>Puts the drawer away, if it is down or on its way there.</summary>
    public void Fold()
    {
        if (IsOpen)
        {
            _fall?.Kill();
            Toggle();
        }
    }

    // A press beside it puts the drawer away, besides what it does there; its handle does so by itself.
    protected override void Update()
    {
        if (IsOpen && _touches.Left.Pressed && !_touches.HitsAt(_touches.Position).Any(Belongs))
        {
            Fold();
        }
    }

    protected override void Created()
    {
        _buttonSound.Clicked += () => _audio.MuteSound = !_audio.MuteSound;
        _buttonMusic.Clicked += () => _audio.MuteMusic = !_audio.MuteMusic;
        _buttonWebPage.Clicked += OpenWebPage;
        _hold.AddTo(Lifetime);
        _audio.MuteSoundChangedEvent += _buttonSound.SetState;
        _audio.MuteMusicChangedEvent += _buttonMusic.SetState;
        _buttonSound.SetState(_audio.MuteSound);
        _buttonMusic.SetState(_audio.MuteMusic);
        Button[] buttons = _build.WebPage.Length == 0 ? [_buttonSound, _buttonMusic] : [_buttonSound, _buttonMusic, _buttonWebPage];
        _numberTop = RowsTop + (Step * buttons.Length);
        Place = (Left, Top, Width, _numberTop + NumberHeight + Edge);
        foreach (var (i, button) in buttons.Index())
        {
            button.Place = (Edge, RowsTop + (Step * i), Width - (2 * Edge), RowHeight);
            _groupButtons.Add(button);
        }

        (_groupButtons.Y, _groupButtons.Enabled) = (Height, false);

        // The previous panel may have left this view in sight, with another player's number.
        _uidView.Value.Enabled = false;
    }

    protected override void Destroyed()
    {
        _audio.MuteSoundChangedEvent -= _buttonSound.SetState;
        _audio.MuteMusicChangedEvent -= _buttonMusic.SetState;
    }

    private bool Belongs(Node hit) =>
        hit == Handle || hit.FindAbove<SettingPanel>() is not null || hit.FindAbove<UidView>() is not null;

    private void Switch(bool isShown)
    {
        _groupButtons.Enabled = isShown;
        _uidView.Value.Enabled = IsOpen;
        _hold.Disposable = isShown ? _turns.Hold() : null;
    }

    // The number moves with the drawer, but lies in front of the counters. So it can't be seen until it has passed them, and goes as soon
    // as the drawer folds.
    private void Slide(float y)
    {
        _groupButtons.Y = y;
        var view = _uidView.Value;
        view.Place = (Left + Edge, Top + _numberTop - y, Width - (2 * Edge), NumberHeight);
        if (IsOpen)
        {
            view.Alpha = Math.Max(0, 1 - (y / _numberTop));
        }
    }

    private void ShowPlayerNumber()
    {
        var view = _uidView.Value;
        view.Reset();
        view.IdPosition = new Vector2((Stage.Width - Width) / 2 - Left, -(NumberHeight + IdBelow));
        view.LabelColor = NumberColor;
        view.UId = _restService.Value.UserId.CurrentValue ?? "";
        Slide(_groupButtons.Y);
    }

    private void OpenWebPage()
    {
        if (!_webPages.Open(_build.WebPage))
        {
            _log.Warning($"[SettingPanel]: No browser opened {_build.WebPage}.");
        }

        // The button's place was meant for the choice of a language, which the game doesn't have yet.
        _log.Warning("not implemented");
    }

    /// <summary>Counts as a control, so that nobody pulls or zooms the map through it.</summary>
    private sealed class Drawer : Node, IControl
    {
        public Drawer()
        {
            (Anchor, TakesTouch) = (Anchor.Stretch, true);
            Children = [new Picture(Pictures.HudDrawer) { Anchor = Anchor.Stretch }];
        }
    }
}
