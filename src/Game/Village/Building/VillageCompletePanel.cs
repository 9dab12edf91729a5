/*
 * Plays the celebration over the village: night falls, a sign drops in and swings, a lamp lights
 * at each building, and fireworks go off at random pauses. Show resets the state and starts the
 * timed motions, Update fires the salutes, and Hide fades the panel out before Rest disables it
 * and stops the effects. Show and Hide can follow each other closely, so IsShown tells the late
 * party rain whether it is still wanted, and _leaving lets Show stop a fade that is still running.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Village.Effects;
using HoardQuest.Protocol.Village;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Building;

/// <summary>Celebrates a village in which everything is built: its lights go on, under a sign and fireworks.</summary>
public sealed class VillageCompletePanel : Node, IControl
{
    private const float SignTop = -70;
    private const float SwingTime = 0.5f;
    private const float LampsAt = 0.45f;
    private const float LampsApart = 0.16f;
    private const float LampTime = 0.5f;
    private const float LampSize = 520;
    private const float LampHeight = 150;
    private const float LampAlpha = 0.3f;
    private const float PartyAt = 1;
    private const float PartyTime = 0.9f;
    private const float ButtonTime = 0.35f;
    private const float LeaveTime = 0.25f;
    private const float PauseWhenAllFly = 0.333f;

    private static readonly (float From, float To) PauseBetween = (0.3f, 1.2f);

    // Dusk over the village, and the ground before it so dark that words can be read there.
    private static readonly Color Dusk = new(0x16, 0x10, 0x5C, 0xD0);
    private static readonly Color Ground = new(0x12, 0x0A, 0x3A, 0xF0);

    private readonly FireworkFx[] _salutes =
    [
        new(Pictures.FxFirework1) { Place = (60, 700, 100, 100) },
        new(Pictures.FxFirework2) { Place = (920, 640, 100, 100) },
        new(Pictures.FxFirework3) { Place = (480, 560, 100, 100) },
        new(Pictures.FxFirework2) { Place = (40, 1080, 100, 100) },
        new(Pictures.FxFirework1) { Place = (940, 1100, 100, 100) },
    ];

    private readonly Node _sign = new()
    {
        Anchor = Anchor.Top,
        Pivot = new Vector2(0.5f, 1),
        Y = SignTop,
        Size = new Vector2(840, 630),
        Children =
        [
            new Picture(Pictures.SignVillageComplete) { Anchor = Anchor.Stretch },
            new Label(Texts.VillageCompleteTitle) { Font = Fonts.MainButton, FontSize = 76, Place = (175, 306, 490, 105) },
        ],
    };

    /// <summary>
    /// The night leaves the middle of the village clear. Dusk fades out between 0 and 860, nothing
    /// is drawn from there to 1300, then Ground fades in until 1580 and stays solid down to 1920,
    /// behind the buttons at 1680.
    /// </summary>
    private readonly PrizeNight _night = new(
        new Node
        {
            Anchor = Anchor.Stretch,
            Children =
            [
                new ColorRect(Dusk) { Place = (0, 0, 1080, 860), BottomColor = new Color(Dusk, 0) },
                new ColorRect(new Color(Ground, 0)) { Place = (0, 1300, 1080, 280), BottomColor = Ground },
                new ColorRect(Ground) { Place = (0, 1580, 1080, 340) },
            ],
        },
        new Node());

    private readonly PartyRain _party = new() { Place = (540, 60, 0, 0) };
    /// <summary>
    /// One lamp for each value of HouseBonus. LightUp picks them by index, so it must not get more
    /// feet than there are lamps.
    /// </summary>
    private readonly Picture[] _lamps =
    [
        .. Enum.GetValues<HouseBonus>().Select(static _ => new Picture(Pictures.FxHeat) { Size = new Vector2(LampSize), Light = 1 }),
    ];

    private readonly Label _text = new(Texts.VillageCompleteText)
    {
        Font = Fonts.Body with { Color = Color.White, HasOutline = true }, FontSize = 44, Wraps = true, Place = (110, 1530, 860, 130),
    };

    private readonly Row _buttons;
    [Inject] private readonly Random _random = null!;
    [Inject] private readonly IAudioManager _audio = null!;
    /// <summary>
    /// The fade-out begun by Hide, kept so that Show can stop it.
    /// </summary>
    private Motion? _leaving;
    private float _untilNext;

    public VillageCompletePanel()
    {
        (Anchor, Enabled, TakesTouch, FadesAsOne) = (Anchor.Stretch, false, true, true);
        GoToSlotMachineButton = new Button(Buttons.Green.Large(), Texts.SlotSpin) { Size = new Vector2(440, 150) };
        _buttons = new Row { Spacing = 40, Place = (0, 1680, 1080, 150), Children = [FacebookShareCompleteButton, GoToSlotMachineButton] };
        Children = [_night, .. _lamps, .. _salutes, _party, _sign, _text, _buttons];
    }

    public Button GoToSlotMachineButton { get; }

    public ShareButton FacebookShareCompleteButton { get; } = new();

    /// <summary>
    /// Turns false as soon as Hide is called, while Enabled stays true until the fade is over and
    /// Rest has run.
    /// </summary>
    public bool IsShown { get; private set; }

    /// <summary>There is no city left to move on to.</summary>
    public bool IsLast { set => _text.SetKey(value ? Texts.VillageCompleteLastText : Texts.VillageCompleteText); }

    /// <param name="feet">Where the buildings stand.</param>
    public void Show(IEnumerable<Vector2> feet)
    {
        // Without this, a fade-out still under way would go on lowering the Alpha that is set to 1
        // below, and would end in Rest, which disables the panel.
        _leaving?.Kill();
        (IsShown, Enabled, Touchable, Alpha) = (true, true, true, 1);
        MoveToTop();
        // Zero makes the next Update fire a salute at once.
        _untilNext = 0;
        _night.Fall();
        _audio.PlaySound(Sounds.VillageComplete);
        // Five steps of half a second, 2.5 seconds in all. Each swing begins at the angle where
        // the one before ended, so the sign does not jump, and the last one brings it level.
        Motions.Sequence()
            .Append(Motions.To(720, SignTop, SwingTime, y => _sign.Y = y).SetEase(Ease.BackOut))
            .Append(Swing(0, 8))
            .Append(Swing(8, -5))
            .Append(Swing(-5, 2))
            .Append(Swing(2, 0))
            .OwnedBy(this);
        LightUp(feet);
        Motions.Wait(PartyAt, LetItRain).OwnedBy(this);
        // Both start from zero again, so that a second celebration brings them in like the first.
        _text.Alpha = _buttons.Scale = 0;
        _text.FadeTo(1, ButtonTime).OwnedBy(this);
        _buttons.ScaleTo(1, ButtonTime).SetEase(Ease.BackOut).OwnedBy(this);

        // A press in the first moment was meant for what was there before.
        _buttons.Touchable = false;
        Motions.Wait(FirstLook.AtSurprise, () => _buttons.Touchable = true).OwnedBy(this);
    }

    /// <summary>
    /// Touch ends at once, but the panel stays enabled for the quarter of a second in which it
    /// fades, together with the night. Rest switches it off afterwards.
    /// </summary>
    public void Hide()
    {
        (IsShown, Touchable) = (false, false);
        _night.Lift(LeaveTime);
        _leaving = this.FadeTo(0, LeaveTime).OwnedBy(this).OnComplete(Rest);
    }

    protected override void Update()
    {
        _untilNext -= GameLoop.Current.Delta;
        if (_untilNext <= 0)
        {
            // After a shot the pause is 0.3 seconds plus a random part of 0.9, so a draw of 0.5
            // gives 0.75 seconds. If every salute is still playing, it tries again after a third
            // of a second.
            _untilNext = Fire() ? PauseBetween.From + (_random.NextSingle() * (PauseBetween.To - PauseBetween.From)) : PauseWhenAllFly;
        }
    }

    private void Rest()
    {
        Enabled = false;
        _party.Stop();
        foreach (var salute in _salutes)
        {
            salute.Stop();
        }
    }

    // An attack on the village may have ended the celebration meanwhile.
    private void LetItRain()
    {
        if (IsShown)
        {
            _party.Fall(PartyTime);
        }
    }

    // One house after the other, as if somebody went round with a lantern.
    private void LightUp(IEnumerable<Vector2> feet)
    {
        foreach (var (i, foot) in feet.Index())
        {
            var lamp = _lamps[i];
            (lamp.Position, lamp.Alpha) = (foot + new Vector2(0, LampHeight), 0);
            // The delay grows with the index: the first lamp starts after 0.45 seconds, the second
            // after 0.61, the third after 0.77. Each takes half a second to reach its faint glow.
            lamp.FadeTo(LampAlpha, LampTime).SetEase(Ease.BackOut).SetDelay(LampsAt + (i * LampsApart)).OwnedBy(this);
        }
    }

    private Tween Swing(float from, float to) =>
        Motions.To(from, to, SwingTime, turn => _sign.Rotation = turn).SetEase(Ease.SineInOut);

    // Fires a random one of those that are ready. The last of them is left out while there is another.
    private bool Fire()
    {
        int ready = 0;
        foreach (var salute in _salutes)
        {
            ready += salute.IsPlaying ? 0 : 1;
        }

        // Next leaves out its upper bound. With five ready it draws 0 to 3, so the fifth is not
        // chosen; with one ready it draws 0, which is that one. Math.Max keeps the bound at 1 when
        // none is ready, and the loop then finds nothing and returns false.
        int chosen = _random.Next(Math.Max(1, ready - 1));
        foreach (var salute in _salutes)
        {
            // The count goes down only at salutes that are not playing, because && skips the right
            // side for the others. So chosen is a position among the ready ones, not in the array.
            if (!salute.IsPlaying && chosen-- == 0)
            {
                salute.Play();
                return true;
            }
        }

        return false;
    }
}
