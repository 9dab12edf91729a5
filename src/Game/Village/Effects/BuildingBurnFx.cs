using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Effects;

/// <summary>A damaged building: a hot stone sticks in it, a flame and smoke above, rubble at its foot.</summary>
/// <param name="ruin">The picture of the damaged building, which says how large it is.</param>
public sealed class BuildingBurnFx(PictureId ruin) : VillageBuildingFx
{
    private const float FlickerTime = 0.14f;
    private const float SmokePerSecond = 3;
    private const float EmbersPerSecond = 2;
    private const float RubbleWidth = 0.84f;

    // How far the wall reaches round the stone at least, as a share of the stone's picture.
    private const float WallNeeded = 0.3f;

    // How high the stone may have hit, as shares of the building's height: below the face of a statue, and above the rubble.
    private const float Highest = 0.38f;
    private const float Lowest = 0.27f;

    // Where it may have hit, as shares of the width. The nearer to the right, the less it hides.
    private static readonly float[] Places = [0.68f, 0.62f, 0.56f, 0.5f, 0.44f];

    private static readonly ParticleStyle Smoke = new(Pictures.FxSmoke)
    {
        Life = 1.8f, Speed = (60, 90), Direction = (64, 84), EndSize = 1.7f, FadeIn = 0.1f, FadeOut = 0.9f, Spin = (40, 90),
    };

    private static readonly ParticleStyle Embers = new(Pictures.FxEmber)
    {
        Life = (0.7f, 1.3f), Speed = (50, 120), Direction = (60, 120), Size = (10, 18), Light = 0.6f,
    };

    private readonly Picture _heat = new(Pictures.FxHeat);
    private readonly Picture _flame = new(Pictures.BattleFire1) { Pivot = new Vector2(0.5f, 0.1f) };
    private readonly Picture _stone = new(Pictures.FxHitStone);
    private readonly Picture _rubble = new(Pictures.FxRubble) { Pivot = new Vector2(0.5f, 0.2f) };
    [Inject] private readonly PictureStore _pictures = null!;
    private readonly Node _hitPoint = new();
    private Emitter _smoke = null!;
    private Emitter _embers = null!;
    private float _untilFlicker;
    private int _flickers;

    /// <summary>Whether something other than a stone has done the damage.</summary>
    public bool HasNoStone { get; init; }

    /// <summary>Where the stone sticks.</summary>
    public Node HitPoint => _hitPoint;

    public override void Play()
    {
        Enabled = true;
        _smoke.Stream(SmokePerSecond);
        _embers.Stream(EmbersPerSecond);
    }

    public override void Stop() => Enabled = false;

    /// <summary>Called right after the hit: the heat flares up, and the walls come down.</summary>
    public void Strike()
    {
        _heat.ScaleTo(1, 0.35f, from: 1.4f).OwnedBy(this);
        _rubble.Alpha = 0;
        Motions.Sequence()
            .Wait(0.24f)
            .Append(Motions.To(0.2f, 1, 0.25f, grown =>
                (_rubble.Alpha, _rubble.Stretching) = (1, new Vector2(0.7f + (0.3f * grown), grown))).SetEase(Ease.BackOut))
            .OwnedBy(this);
    }

    protected override void Created()
    {
        var sprite = _pictures.Get(ruin);
        var (size, seen) = (sprite.Size, sprite.Trim);
        float unit = Width / size.X,
            hole = Math.Clamp(0.46f * MathF.Min(seen.Width, 1.1f * seen.Height) * unit, 110, 180),
            stone = hole / 2;
        var middle = InTheWall(
            sprite, new Vector2(seen.Left, size.Y - seen.Bottom) * unit, new Vector2(seen.Width, seen.Height) * unit, WallNeeded * hole);
        _heat.Size = new Vector2(1.6f * hole);
        _flame.Size = new Vector2(1.2f, 1.5f) * stone;
        _flame.Y = 0.35f * stone;
        _stone.Size = new Vector2(hole);
        _stone.Enabled = !HasNoStone;
        _rubble.Size = new Vector2(1, 150f / 420) * (RubbleWidth * seen.Width * unit);
        _rubble.Anchor = Anchor.At((seen.Left + (seen.Width / 2)) / size.X, HouseView.Foot.Y - 0.07f);
        _smoke = new Emitter(Smoke with { Size = (0.5f * stone, 0.85f * stone) }) { Y = 1.4f * stone, Size = new Vector2(10, 10) };
        _embers = new Emitter(Embers) { Width = stone * 0.6f, Y = stone * 0.5f };
        _hitPoint.Anchor = Anchor.At(middle.X / Width, middle.Y / Height);
        _hitPoint.Children = [_heat, _smoke, _flame, _stone, _embers];
        Children = [_hitPoint, _rubble];
    }

    protected override void Update()
    {
        _untilFlicker -= GameLoop.Current.Delta;
        if (_untilFlicker > 0)
        {
            return;
        }

        // Two pictures and their mirror images make four.
        _untilFlicker = FlickerTime;
        _flickers++;
        _flame.Id = _flickers % 2 == 0 ? Pictures.BattleFire1 : Pictures.BattleFire2;
        _flame.IsFlipped = _flickers / 2 % 2 == 1;
    }

    /// <summary>The first place that has enough wall all round it, or else the one where the wall is highest.</summary>
    private Vector2 InTheWall(Sprite house, Vector2 corner, Vector2 seen, float reach)
    {
        Silhouette outline = new(house, Size);
        float strips = outline.Strips / Width;
        float HeightAt(float x) =>
            outline.Strips == 0 ? Highest : (outline.RoofAt((int)(x * strips), (int)(reach * strips)) - reach - corner.Y) / seen.Y;
        float x = Places.Select(place => corner.X + (seen.X * place)).MaxBy(x => MathF.Min(Lowest, HeightAt(x)));
        return new Vector2(x, corner.Y + (seen.Y * Math.Clamp(HeightAt(x), Lowest, Highest)));
    }
}
