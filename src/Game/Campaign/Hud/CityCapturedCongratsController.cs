/*
 * Celebrates a captured city over the map and can be shown again, because closing only disables
 * it. Show resets the state and starts a sequence that grows the city and sets off the banner, the
 * party rain, the fireworks and one of two buttons. LeadsAway picks that button, so it must be set
 * before Show and stay as it is until the view has closed. Once the sequence is through, Stay or a
 * tap on the view leads to Leave, which plays the exit and ends in Close, where Closed is raised.
 */
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Village.Effects;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Hud;

/// <summary>The city that was taken, large and in the best light, with the way into the village that it brings.</summary>
public sealed class CityCapturedCongratsController : Node, IControl
{
    /// <summary>How long the night falls before the banner appears.</summary>
    public const float BannerAt = 0.3f;

    // Seconds since night fell over the map.
    private const float PartyAt = 0.5f;
    private const float FireworksAt = 0.8f;
    private const float ButtonAt = 1.1f;

    private const float CitySize = 700;
    private const float CityMiddle = 1126;
    private const float AppearTime = 0.12f;
    private const float CityTime = 0.55f;
    private const float SmallTitle = 0.1f;
    private const float TitleTime = 1;
    private const float TitleFadeTime = 0.3f;
    private const float LinePause = 1;
    private const float LineTime = 1.5f;
    private const float ButtonTime = 0.35f;
    private const float FireworksApart = 0.6f;
    private const float PulseTime = 0.55f;
    private const float NightTime = 0.25f;

    private readonly PrizeNight _night = new(Glory.City, 1130);
    private readonly PartyRain _partyBehind = new(180) { Place = (540, 1440, 0, 0) };
    private readonly PartyRain _partyBefore = new() { Place = (540, 680, 0, 0) };
    private readonly Picture _city = new(Pictures.CampaignCity0Own) { Place = (190, CityMiddle - (CitySize / 2), CitySize, CitySize) };
    private readonly Figure _banner = new(Figures.CampaignConquest) { Anchor = Anchor.Stretch };
    private readonly Label _title = new(Texts.CampaignConquestTitle) { Font = Fonts.Title, FontSize = 88, Place = (210, 208, 580, 120) };
    private readonly Label _line = new(Texts.CampaignConquestVillageLabel)
    {
        Font = Fonts.SmallButton, FontSize = 36, Place = (290, 382, 420, 50),
    };

    private readonly Node _sign;
    private readonly FireworkFx[] _fireworks =
    [
        new(Pictures.FxFirework1) { Place = (125, 265, 100, 100) },
        new(Pictures.FxFirework2) { Place = (855, 265, 100, 100) },
        new(Pictures.FxFirework3) { Place = (470, 200, 100, 100) },
        new(Pictures.FxFirework2) { Place = (60, 840, 100, 100) },
        new(Pictures.FxFirework1) { Place = (920, 885, 100, 100) },
    ];

    [Inject] private readonly IAudioManager _audio = null!;
    /// <summary>
    /// First the entrance, then the endless pulse of the button, so killing it stops whichever is
    /// running.
    /// </summary>
    private Motion? _show;
    /// <summary>
    /// Title and line of the banner. They take 3.5 seconds from the banner's start, so the player
    /// can leave while they are still running.
    /// </summary>
    private Motion? _words;
    private Motion? _salute;
    private int _shots;
    /// <summary>
    /// Guards both ends: false during the entrance, which takes 1.1 + 0.35 = 1.45 seconds, and
    /// false again once Leave has begun, so that the exit can't start twice.
    /// </summary>
    private bool _canClose;

    public CityCapturedCongratsController()
    {
        (Anchor, Enabled, TakesTouch, FadesAsOne) = (Anchor.Stretch, false, true, true);
        _sign = new Node { Place = (40, 356, 1000, 500), Children = [_banner, _title, _line] };
        MoveIn = new Button(
            Buttons.Green,
            new Row
            {
                Spacing = 8,
                Children =
                [
                    new Picture(Pictures.IconVillage) { Width = 80, Height = 80 },
                    new Label(Texts.CampaignConquestMove) { Font = Fonts.MainButton, FontSize = 56 },
                ],
            })
        {
            Place = (290, 1490, 500, 160),
        };
        // The city stands between the two rains in this list, one behind it and one before it.
        Children = [_night, .. _fireworks, _partyBehind, _city, _partyBefore, _sign, MoveIn, Stay];
        // Only Stay is tied to Leave here. MoveIn gets no handler in this class, so whoever offers
        // the new village has to listen to its Clicked.
        Stay.Clicked += Leave;
    }

    /// <summary>Whether the player is offered the new village now, or first has something to see on the map.</summary>
    public bool LeadsAway { get; set; } = true;

    /// <summary>Raised when the celebration has closed and the player is back on the map.</summary>
    public event Action? Closed;

    /// <summary>Leads into the new village.</summary>
    public Button MoveIn { get; }

    /// <summary>Leads back to the map.</summary>
    public Button Stay { get; } = new(Buttons.Green.Large(), Texts.CommonNext) { Place = (290, 1490, 500, 160), Enabled = false };

    /// <summary>The city grows out of its own picture on the map.</summary>
    /// <param name="cityId">Which one.</param>
    /// <param name="place">Where the map shows it, in the window.</param>
    /// <param name="size">How large it is there.</param>
    public void Show(int cityId, Vector2 place, float size)
    {
        _city.Id = $"campaign/city-{cityId}-own";
        (Enabled, Alpha, _canClose, _shots) = (true, 1, false, 0);
        // The sign stays invisible until ShowBanner, and both buttons start at nothing, although
        // only the enabled one will grow.
        _sign.Alpha = MoveIn.Scale = Stay.Scale = 0;
        (MoveIn.Enabled, Stay.Enabled) = (LeadsAway, !LeadsAway);
        var answer = LeadsAway ? MoveIn : Stay;
        // The place is measured up from the foot of the window, a Position from the top edge,
        // hence the subtraction: a place at Stage.Height gives 0. The target is the middle of the
        // city's own Place, 190 + 350 = 540 across and 1126 down.
        Vector2 from = new(place.X, place.Y - Stage.Height), to = new(540, -CityMiddle);
        _show?.Kill();
        _night.Fall();
        // The scale starts at size / 700, so a city shown 175 wide on the map starts at 0.25.
        // BackOut carries the share past 1 and neither Lerp clamps it, so the city overshoots a
        // little before it settles.
        _show = Motions.Sequence()
            .Append(_city.FadeTo(1, AppearTime, from: 0))
            .Join(Motions
                .To(0, 1, CityTime, share =>
                    (_city.Position, _city.Scale) = (Vector2.Lerp(from, to, share), MathHelper.Lerp(size / CitySize, 1, share)))
                .SetEase(Ease.BackOut))
            .InsertCall(BannerAt, ShowBanner)
            .InsertCall(PartyAt, () =>
            {
                _partyBehind.Fall(1.3f);
                _partyBefore.Fall(0.9f);
            })
            .InsertCall(FireworksAt, () => _salute = Motions.Sequence().Call(Fire).Wait(FireworksApart).SetLoops(-1).OwnedBy(this))
            .Insert(ButtonAt, answer.ScaleTo(1, ButtonTime, from: 0).SetEase(Ease.BackOut))
            .OwnedBy(this).OnComplete(() =>
            {
                _canClose = true;
                // Takes the place of the finished entrance in _show, so that Leave and a new Show
                // stop the pulse the same way.
                _show = answer.ScaleTo(1.05f, PulseTime, from: 1).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this);
            });
    }

    protected override void Touched(in TouchEvent touch)
    {
        if (touch.IsClick)
        {
            // A tap on the view does the same as Stay, even when MoveIn is the button on offer:
            // the player goes back to the map.
            Leave();
        }
    }

    private void Leave()
    {
        if (!_canClose)
        {
            return;
        }

        _canClose = false;
        // Words and pulse must stop first, as they drive the same title, line and button that the
        // exit now shrinks and fades.
        _words?.Kill();
        _show?.Kill();
        var answer = LeadsAway ? MoveIn : Stay;
        _banner.Player.Play("active_signboard2", blend: TitleFadeTime);
        // The exit lasts about a second: the title shrinks throughout and fades from 0.7, and the
        // whole view fades from 0.75. The fireworks go on until Close.
        Motions.Sequence()
            .Append(_title.ScaleTo(SmallTitle, TitleTime, from: 1).SetEase(Ease.BackIn))
            .Join(_line.FadeTo(0, TitleFadeTime).SetEase(Ease.Linear))
            .Insert(TitleTime - TitleFadeTime, _title.FadeTo(0, TitleFadeTime).SetEase(Ease.Linear))
            .Join(answer.ScaleTo(0, ButtonTime, from: 1).SetEase(Ease.BackIn))
            .Insert(TitleTime - NightTime, this.FadeTo(0, NightTime, from: 1))
            .OwnedBy(this).OnComplete(Close);
    }

    private void ShowBanner()
    {
        _audio.PlaySound(Sounds.CityTaken);
        _sign.Alpha = 1;
        _banner.Player.Play("active_signboard", 0, 0);
        _banner.Player.Queue("idle");
        // Hides what an earlier celebration may have left visible; the line would otherwise show
        // during the 2 seconds before its own fade begins.
        _title.Alpha = _line.Alpha = 0;
        _words = Motions.Sequence()
            .Append(_title.ScaleTo(1, TitleTime, from: SmallTitle).SetEase(Ease.BackOut))
            .Join(_title.FadeTo(1, TitleFadeTime, from: 0).SetEase(Ease.Linear))
            .Wait(LinePause)
            .Append(_line.FadeTo(1, LineTime, from: 0).SetEase(Ease.Linear))
            .OwnedBy(this);
    }

    /// <summary>
    /// Goes round the five fireworks in order: shots 0 to 4 take each once, and shot 5 gives 5 % 5
    /// = 0, the first again.
    /// </summary>
    private void Fire() => _fireworks[_shots++ % _fireworks.Length].Play();

    /// <summary>
    /// Everything is stopped and disabled before Closed is raised, so a listener may call Show
    /// again at once without its new motions being killed here.
    /// </summary>
    private void Close()
    {
        Enabled = false;
        _show?.Kill();
        _salute?.Kill();
        Closed?.Invoke();
    }
}
