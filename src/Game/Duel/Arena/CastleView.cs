/*
 * Draws a duel's castle from layered pictures and particle emitters, driven by its health. Show
 * sets the look at once, ChangeHP fades into a new state, UpdateSmokes sets the smoke alone, and
 * Shake plays a blow. State picks the picture for the castle, the fade and the flash. The tweens
 * are made in Created, so Shake, and a ChangeHP that alters the state, need Created to have run,
 * while Show doesn't.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Arena;

/// <summary>A castle that wears down: it cracks, smokes and burns, and shakes when it is hit.</summary>
public sealed class CastleView : Node
{
    public const int DamagedBelow = 70;
    public const int RuinedBelow = 30;

    /// <summary>
    /// This limit is itself outside the range: 90 gives no smoke, 89 does.
    /// </summary>
    private const int SmokesBelow = 90;
    private const float FadeTime = 2;
    private const float DustTime = 0.9f;

    // What is left of the old towers' height when they are gone.
    private const float Sunk = 0.5f;
    private const float ShakeTime = 0.45f;
    private const float FlashTime = 0.3f;
    private const float HurtTime = 0.8f;
    private const float FlickerTime = 0.14f;

    private static readonly ParticleStyle Smoke = new(Pictures.FxSmoke)
    {
        Life = (1.8f, 2.6f), Speed = (40, 80), Direction = (70, 110),
        Size = (60, 110), EndSize = 1.8f, FadeIn = 0.2f, FadeOut = 0.7f, Color = new Color(255, 255, 255, 170),
    };

    private static readonly ParticleStyle Embers = new(Pictures.FxEmber)
    {
        Life = (0.7f, 1.4f), Speed = (60, 150), Direction = (60, 120), Size = (12, 22), Light = 0.6f,
    };

    private static readonly ParticleStyle Dust = new(Pictures.FxPuff)
    {
        Life = (0.6f, 1.2f), Speed = (30, 130), Size = (90, 190), EndSize = 1.3f, Drag = 1.5f, Spin = (-50, 50),
        FadeIn = 0.1f, FadeOut = 0.7f,
    };

    // Whole, damaged and ruined.
    private static readonly PictureId[] Blue = [Pictures.DuelCastleBlue, Pictures.DuelCastleBlueDamaged, Pictures.DuelCastleBlueRuined];
    private static readonly PictureId[] Red = [Pictures.DuelCastleRed, Pictures.DuelCastleRedDamaged, Pictures.DuelCastleRedRuined];

    // The foot and the width of each flame behind the broken walls of a ruin that looks to the left.
    private static readonly (float X, float Y, float Width)[] Flames = [(108, 490, 110), (316, 440, 140), (436, 520, 110)];

    private readonly PictureId[] _states;
    private readonly Picture _castle;
    private readonly Picture _castleTemp;
    private readonly Picture _flash;
    private readonly Picture[] _flames;
    private readonly Picture _hurt;
    private readonly Picture _surrender;
    private readonly Emitter _smoke;
    private readonly Emitter _embers;
    private readonly Emitter _dust = new(Dust) { Place = (110, 190, 320, 190) };
    private readonly Node _body;
    /// <summary>
    /// The fixed seed gives each castle the same sequence of random numbers.
    /// </summary>
    private readonly Random _random = new(3);
    private Tween _fade = null!;
    private Sequence _shake = null!;
    private Tween _pain = null!;
    /// <summary>
    /// The shake and the squash read this at each step, so Shake sets it before it replays them.
    /// </summary>
    private float _strength;
    private float _untilFlicker;
    private int _flickers;

    public CastleView(bool isFirst)
    {
        _states = isFirst ? Blue : Red;
        _castle = new Picture(_states[0]) { Anchor = Anchor.Stretch, Pivot = new Vector2(0.5f, 0.07f), IsFlipped = isFirst };
        _castleTemp = new Picture(_states[0]) { Anchor = Anchor.Stretch, IsFlipped = isFirst, Alpha = 0 };
        _hurt = new Picture(Pictures.DuelHurt) { Anchor = Anchor.Stretch, IsFlipped = isFirst, Enabled = false };
        _surrender = new Picture(Pictures.DuelSurrender) { Anchor = Anchor.Stretch, IsFlipped = isFirst, Enabled = false };
        _flash = new Picture(_states[0]) { Anchor = Anchor.Stretch, IsFlipped = isFirst, Alpha = 0, Light = 1 };
        _smoke = new Emitter(Smoke) { Place = isFirst ? (120, 250, 300, 60) : (130, 250, 280, 60) };
        _embers = new Emitter(Embers) { Place = (150, 430, 260, 60) };
        // The first castle is flipped, so its flames are mirrored within a width of 540. The flame
        // at 108 with width 110 starts at 108 - 55 = 53 for the second castle, and at 432 - 55 =
        // 377 for the first.
        _flames = [.. Flames.Select(flame => new Picture(Pictures.BattleFire1)
        {
            Place = ((isFirst ? 540 - flame.X : flame.X) - (flame.Width / 2), flame.Y - flame.Width, flame.Width, flame.Width * 1.25f),
            Enabled = false,
        })];
        // Holds the pictures only, so a blow moves and squashes them together while the emitters
        // stay in place.
        _body = new Node
        {
            Anchor = Anchor.Stretch, Pivot = new Vector2(0.5f, 0.07f),
            Children = [.. _flames, _castle, _castleTemp, _hurt, _surrender, _flash],
        };
        Children = [_smoke, _body, _embers, _dust];
    }

    /// <summary>0 is whole, 1 damaged, 2 ruined.</summary>
    public int State { get; private set; }

    // A ruin's face has sunk, so the picture of a face in pain doesn't fit it.
    private bool HasWholeFace => State < 2;

    /// <summary>
    /// Gives 0 from 71 up, 1 from 31 to 70 and 2 from 30 down, so zero and negative health count as
    /// ruined too.
    /// </summary>
    public static int StateOf(int hp) => hp > DamagedBelow ? 0 : hp <= RuinedBelow ? 2 : 1;

    public void Show(int hp)
    {
        State = StateOf(hp);
        _castle.Id = _states[State];
        Burn(hp);
        UpdateSmokes(hp);
    }

    /// <summary>
    /// Flames and surrender follow the health at once, but the picture changes only with the state.
    /// The smoke is left as it is; UpdateSmokes sets that.
    /// </summary>
    public void ChangeHP(int hp)
    {
        Burn(hp);
        int state = StateOf(hp);
        if (state == State)
        {
            return;
        }

        // Dust rises only when the state gets worse. Regained health fades to the better picture
        // without it.
        if (state > State)
        {
            _dust.Stream(34, DustTime);
        }

        // Set before the fade, whose end puts the picture of State into _castle. Until then
        // _castle keeps showing the old picture.
        State = state;
        _castleTemp.Id = _states[state];
        // Hides a pained face that is still showing when the castle becomes a ruin, and never
        // turns one on.
        _hurt.Enabled &= HasWholeFace;
        _fade.Replay();
    }

    /// <summary>Lets the castle smoke as it should with this health.</summary>
    public void UpdateSmokes(int hp) =>
        Emit(_smoke, hp >= SmokesBelow ? 0 : hp > DamagedBelow ? 0.8f : hp > RuinedBelow ? 1.5f : 2.6f);

    /// <summary>Shows a blow: the castle is pressed together, flashes and shakes.</summary>
    public void Shake(float strength)
    {
        _strength = strength;
        _flash.Id = _states[State];
        _hurt.Enabled = HasWholeFace;
        _shake.Replay();
        _pain.Replay();
    }

    protected override void Created()
    {
        // When the fade ends, _castle takes over the new picture at full size and opacity, and
        // _castleTemp turns invisible again for the next fade.
        _fade = Motions.To(1, 0, FadeTime, Fade).OwnedBy(this).OnComplete(() =>
        {
            _castle.Id = _states[State];
            (_castle.Alpha, _castle.Stretching, _castleTemp.Alpha) = (1, Vector2.One, 0);
        }).Prepare();
        _shake = Motions.Sequence()
            .Append(Motions.Shake(ShakeTime, Vector3.UnitX, way => _body.X = way.X * _strength, _random, vibrato: 22, randomness: 10))
            .Join(Motions.To(0, 1, ShakeTime, Squash).SetEase(Ease.Linear))
            .Join(_flash.FadeTo(0, FlashTime, from: 0.6f))
            .OwnedBy(this).Prepare();
        // At 0.8 seconds the pained face outlasts the shaking, which takes 0.45. A new blow
        // replays the wait, so the face stays.
        _pain = Motions.Wait(HurtTime, () => _hurt.Enabled = false).OwnedBy(this).Prepare();
    }

    protected override void Update()
    {
        _untilFlicker -= GameLoop.Current.Delta;
        // The first flame can stand for the rest because Burn switches them together. The timer
        // also runs down without fire, so new flames may change their look on their first update.
        if (!_flames[0].Enabled || _untilFlicker > 0)
        {
            return;
        }

        _untilFlicker = FlickerTime;
        _flickers++;
        for (int i = 0; i < _flames.Length; i++)
        {
            // The look repeats after four steps: fire 1 flipped, fire 2 flipped, fire 1 plain,
            // fire 2 plain. Adding i keeps neighbouring flames one step apart.
            int look = _flickers + i;
            _flames[i].Id = look % 2 == 0 ? Pictures.BattleFire1 : Pictures.BattleFire2;
            _flames[i].IsFlipped = look / 2 % 2 == 0;
        }
    }

    // The old towers sink behind the new walls. These come faster than the old ones go, or the sky would shine through both.
    private void Fade(float left)
    {
        (_castle.Alpha, _castleTemp.Alpha) = (left, 1 - (left * left));
        // Halfway, with left at 0.5, the old picture has alpha 0.5 and 0.75 of its height, while
        // the new one already has alpha 0.75.
        _castle.Stretching = new Vector2(1, MathHelper.Lerp(Sunk, 1, left));
    }

    private void Squash(float share)
    {
        // A fading swing that reaches 0 at share 1, so the body ends at its normal size. At
        // strength 10 it starts at 0.04: the width is 1.04 and the height 1 / 1.04, about 0.96,
        // which keeps the area the same.
        float squash = 0.004f * _strength * MathF.Cos(share * 9) * (1 - share);
        _body.Stretching = new Vector2(1 + squash, 1 / (1 + squash));
    }

    private void Burn(int hp)
    {
        // Fire needs health from 1 to 30. At 0 or less the flames and embers go out and the
        // surrender picture shows instead.
        bool isBurning = hp is <= RuinedBelow and > 0;
        _surrender.Enabled = hp <= 0;
        foreach (var flame in _flames)
        {
            flame.Enabled = isBurning;
        }

        Emit(_embers, isBurning ? 5 : 0);
    }

    private static void Emit(Emitter emitter, float perSecond)
    {
        // A rate of zero has to stop the emitter, or a stream begun earlier would go on.
        if (perSecond > 0)
        {
            emitter.Stream(perSecond);
        }
        else
        {
            emitter.Stop();
        }
    }
}
