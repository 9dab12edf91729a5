using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Protocol.Duel;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Dice;

/// <summary>The table with both dice: they are thrown, tumble, and come to rest with the server's result on top.</summary>
public sealed class DiceAnimation : Node
{
    private const int LandingVibration = 500;

    // Not for long: a rival's throw is already on its way.
    private const float LeaveTime = 0.15f;
    private const float HopTime = 0.3f;
    private const float TrailTime = 1.825f;
    private const float TrailWidth = 340;
    private const int TrailLights = 20;
    private const float TrailLightsApart = 0.02f;
    private const float FadeStart = 2.5f;
    private const float FadeTime = 0.5f;

    // The rival's time is over long before that.
    private const float LongestShaking = 600;
    private const float ShakeTime = 0.9f;
    private const float WhirlsPerSecond = 1.5f;
    private const float ShakenSize = 0.55f;
    private const float AppearTime = 0.25f;

    private const string NextClipKey = "CubeThrowerClipIndex";

    // In the sound of the throw the dice reach the table after this time.
    private const float HeardLanding = 0.375f;

    private static readonly Vector3 RivalsHand = new(1.6f, 1.9f, 1.2f);

    private static readonly DiceResult[] Blanks =
        [DiceResult.Catapults, DiceResult.Gates, DiceResult.Warrior, DiceResult.Lamp, DiceResult.Rider];

    private static readonly ParticleStyle Dust = new(Pictures.FxPuff)
    {
        Life = (0.35f, 0.7f), Speed = (90, 360),
        Size = (70, 150), EndSize = 1.3f, Drag = 3, FadeOut = 0.7f, Color = new Color(255, 255, 255, 190),
    };

    private readonly CubeView[] _cubes = [new(), new()];
    private readonly CubeView[] _leaving = [new() { Alpha = 0 }, new() { Alpha = 0 }];
    private readonly Picture[] _rings = [NewRing(), NewRing()];
    private readonly Emitter _dust = new(Dust) { Size = new Vector2(60, 16) };
    private readonly CubesAnimationList _throws;
    [Inject] private readonly PictureStore _pictures = null!;
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly VibrationManager _vibration = null!;
    [Inject] private readonly Preferences _preferences = null!;
    [Inject] private readonly Log _log = null!;
    private readonly Dictionary<DiceThrow, Sequence> _flights = new(ReferenceEqualityComparer.Instance);
    private readonly Quaternion _rivalsTable = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathHelper.Pi);
    private Tween _takingUp = null!;
    private Tween _shaking = null!;
    private Motion? _sequence;
    private Quaternion _table = Quaternion.Identity;
    private Sprite _edge = null!;
    private Sprite _shadow = null!;
    private Sprite _light = null!;
    private DiceThrow _thrown = null!;
    private float _seconds;
    private float _leavingScale = 1;
    private int _startLoopIndex;

    public DiceAnimation(Random random)
    {
        _throws = new CubesAnimationList(random);
        Children = [_dust, .. _rings];
        LayDown(CubesAnimationList.All[_throws.GetRandomID()], DiceResult.Rider, DiceResult.Catapults);
    }

    protected override Bounds PaintBounds => new(-1000, -1000, 1000, 1000);

    /// <summary>Picks the dice up for a throw, unless that has been done already.</summary>
    public void TakeUp()
    {
        _sequence?.Kill();
        if (_cubes[0].Alpha <= 0)
        {
            return;
        }

        foreach (var (cube, leaving) in _cubes.Zip(_leaving))
        {
            (leaving.Pose, leaving.Faces) = (cube.Pose, cube.Faces);
            cube.Alpha = 0;
        }

        _leavingScale = _cubes[0].Scale;
        _takingUp.Replay();
    }

    /// <summary>
    /// Shows that the rival is about to throw: the dice are shaken at the far side of the table until they are thrown or taken up.
    /// </summary>
    public void Shake()
    {
        TakeUp();
        (_seconds, _cubes[0].Alpha, _cubes[1].Alpha) = (TrailTime, 1, 1);
        _sequence = _shaking.Replay();
    }

    /// <summary>Throws the dice, and ends when they have faded after the result has been seen.</summary>
    /// <param name="result">What lies on top in the end.</param>
    /// <param name="isRivals">Whether the dice come from the other side of the table.</param>
    /// <param name="blank">Chooses the faces when the two dice differ. With the same number, both players see the same ones.</param>
    public Motion Play(DiceResult result, bool isRivals, int blank = 0)
    {
        TakeUp();
        var (left, right) = FacesOf(result, blank);
        var thrown = NextThrow();
        _table = isRivals ? _rivalsTable : Quaternion.Identity;
        _cubes[0].Faces = thrown.Left.Correct(left, _table);
        _cubes[1].Faces = thrown.Right.Correct(right, _table);
        foreach (var cube in _cubes)
        {
            (cube.Alpha, cube.Scale) = (1, 1);
        }

        // The player's own dice roll in over the buttons, not from under them.
        Order = isRivals ? null : 1;
        _audio.PlaySound(Sounds.DiceThrow);
        return _sequence = _flights[thrown].Replay();
    }

    protected override void Created()
    {
        _edge = _pictures.Get(Pictures.DuelDiceEdge);
        _shadow = _pictures.Get(Pictures.DuelDiceShadow);
        _light = _pictures.Get(Pictures.FxMoteGold);
        _startLoopIndex = _preferences.GetInt(NextClipKey) % CubesAnimationList.All.Count;
        _takingUp = Motions.To(1, 0, LeaveTime, share =>
        {
            foreach (var cube in _leaving)
            {
                // A die fades only once it is small: when it is transparent, its sides can be seen through each other.
                (cube.Alpha, cube.Scale) = (Math.Clamp(2.5f * share, 0, 1), _leavingScale * (0.2f + (0.8f * share)));
            }
        }).OwnedBy(this).Prepare();
        _shaking = Motions.To(0, LongestShaking, LongestShaking, Hold).SetEase(Ease.Linear).OwnedBy(this).Prepare();
        foreach (var thrown in CubesAnimationList.All)
        {
            _flights[thrown] = Fly(thrown);
        }
    }

    protected override void Paint(Canvas canvas)
    {
        Paint(canvas, _leaving);
        if (_cubes[0].Alpha > 0 && _seconds < TrailTime)
        {
            PaintTrail(canvas, _thrown.Left, DiceThrow.LeftPlace);
            PaintTrail(canvas, _thrown.Right, DiceThrow.RightPlace);
        }

        Paint(canvas, _cubes);
    }

    /// <summary>Paints lights where the die was a moment ago. Once it lies still, they go out one after another.</summary>
    private void PaintTrail(Canvas canvas, CubeFlight flight, Vector3 middle)
    {
        for (int i = TrailLights; i > 0; i--)
        {
            float seconds = _seconds - (i * TrailLightsApart);
            if (seconds < 0 || seconds >= flight.Length)
            {
                continue;
            }

            float share = 1 - (i / (TrailLights + 1f));
            var place = CubeView.Project(flight.At(seconds).On(_table, middle).Place);
            canvas.Turned(_light, place, TrailWidth * share, 0, new Color(Color.White, share * 0.45f), light: 0.8f);
        }
    }

    private void Paint(Canvas canvas, CubeView[] cubes)
    {
        if (cubes[0].Alpha <= 0)
        {
            return;
        }

        foreach (var cube in cubes)
        {
            cube.PaintShadow(canvas, _shadow);
        }

        // The nearer one covers the other.
        int far = cubes[0].Pose.Place.Y > cubes[1].Pose.Place.Y ? 0 : 1;
        cubes[far].Paint(canvas, _edge);
        cubes[1 - far].Paint(canvas, _edge);
    }

    private static Picture NewRing() => new(Pictures.FxRing) { Width = 470, Height = 330, Alpha = 0, Light = 0.5f };

    private Sequence Fly(DiceThrow thrown) => Motions.Sequence()
        .Append(Motions.To(0, TrailTime, TrailTime, seconds => PutAt(thrown, seconds)).SetEase(Ease.Linear))
        .InsertCall(HeardLanding, () => _audio.PlaySound(Sounds.DiceBounce))
        .InsertCall(thrown.Landing, () => Land(0))
        .InsertCall(thrown.Right.Landing, () => Land(1))
        .Insert(thrown.Left.Length, Show(0))
        .Insert(thrown.Right.Length, Show(1))
        .Insert(FadeStart, Motions.To(1, 0, FadeTime, alpha => _cubes[0].Alpha = _cubes[1].Alpha = alpha))
        .OwnedBy(this).Prepare();

    private DiceThrow NextThrow()
    {
        int clip = _throws.GetRandomID();
        if (clip == _startLoopIndex)
        {
            _log.Warning("Loop finished !!!");
        }

        _preferences.SetInt(NextClipKey, (clip + 1) % CubesAnimationList.All.Count);
        _preferences.Save();
        return CubesAnimationList.All[clip];
    }

    private (CubeSide Left, CubeSide Right) FacesOf(DiceResult result, int blank)
    {
        if (result != DiceResult.Nothing)
        {
            return (CubeSides.Of(result), CubeSides.Of(result));
        }

        var (turn, face) = Math.DivRem(blank, Blanks.Length);
        var (money, other) = (CubeSides.Of(DiceResult.Money), CubeSides.Of(Blanks[face]));
        return turn % 2 == 0 ? (money, other) : (other, money);
    }

    private void LayDown(DiceThrow thrown, DiceResult left, DiceResult right)
    {
        _cubes[0].Faces = thrown.Left.Correct(CubeSides.Of(left), Quaternion.Identity);
        _cubes[1].Faces = thrown.Right.Correct(CubeSides.Of(right), Quaternion.Identity);
        PutAt(thrown, TrailTime);
    }

    private void PutAt(DiceThrow thrown, float seconds)
    {
        (_thrown, _seconds) = (thrown, seconds);
        _cubes[0].Pose = thrown.Left.At(seconds).On(_table, DiceThrow.LeftPlace);
        _cubes[1].Pose = thrown.Right.At(seconds).On(_table, DiceThrow.RightPlace);
    }

    // The dice whirl round each other as in a hand that shakes them, with a short pause after each shake.
    private void Hold(float seconds)
    {
        float shake = MathF.Max(0, MathF.Sin(seconds * MathF.Tau / ShakeTime)), whirl = seconds * WhirlsPerSecond * MathF.Tau;
        for (int i = 0; i < _cubes.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(whirl + (i * MathF.PI));
            _cubes[i].Scale = ShakenSize * MathF.Min(1, seconds / AppearTime);
            _cubes[i].Pose = new CubePose(
                RivalsHand + new Vector3(0.62f * cos, 0.3f * sin, (0.25f * sin) + (0.7f * shake)),
                Quaternion.CreateFromYawPitchRoll(whirl * 0.7f, (whirl * 0.45f) + i, i));
        }
    }

    private void Land(int index)
    {
        _dust.Position = CubeView.Project(_cubes[index].Pose.Place with { Z = 0 });
        _dust.Burst(7);
        if (index == 0)
        {
            _vibration.Vibrate(LandingVibration);
        }
    }

    /// <summary>Shows that a die has come to rest: it hops a little, and a ring of light spreads from it.</summary>
    private Tween Show(int index)
    {
        var (cube, ring) = (_cubes[index], _rings[index]);
        return Motions.To(0, 1, HopTime, share =>
        {
            cube.Scale = 1 + (0.12f * MathF.Sin(share * MathF.PI));
            ring.Position = CubeView.Project(cube.Pose.Place);
            ring.Scale = 0.8f + share;
            ring.Alpha = share < 1 ? 1 - share : 0;
        }).SetEase(Ease.Linear);
    }
}
