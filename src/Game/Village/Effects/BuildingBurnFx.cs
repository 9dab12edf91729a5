using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Effects;

/// <summary>A damaged building burns: small flames on its roof, and smoke above.</summary>
/// <param name="ruin">The picture of the damaged building, which says how high it is.</param>
public sealed class BuildingBurnFx(PictureId ruin) : VillageBuildingFx
{
    private const float FlickerTime = 0.14f;
    private const float SmokePerSecond = 1.1f;

    private static readonly ParticleStyle Smoke = new(Pictures.FxSmoke)
    {
        Life = (1.8f, 2.6f), Speed = (34, 60), Direction = (76, 104), Size = (40, 66), EndSize = 1.7f, FadeIn = 0.2f, FadeOut = 0.7f, Color = new Color(255, 255, 255, 150),
    };

    private static readonly ParticleStyle Embers = new(Pictures.FxEmber)
    {
        Life = (0.7f, 1.3f), Speed = (50, 120), Direction = (60, 120), Size = (10, 18), Light = 0.6f,
    };

    // Where on the building it burns, and how high, in shares of what is to be seen of it.
    private static readonly (float X, float Y, float Size)[] Places = [(0.63f, 0.5f, 0.34f), (0.3f, 0.36f, 0.26f)];

    private readonly List<Picture> _flames = [];
    private readonly List<Emitter> _emitters = [];
    [Inject] private readonly PictureStore _pictures = null!;
    private float _untilFlicker;
    private int _flickers;

    public override void Play()
    {
        Enabled = true;
        foreach (var emitter in _emitters)
        {
            emitter.Stream(SmokePerSecond);
        }
    }

    public override void Stop() => Enabled = false;

    protected override void Created()
    {
        var sprite = _pictures.Get(ruin);
        var (size, seen) = (sprite.Size, sprite.Trim);
        foreach (var (x, y, share) in Places)
        {
            var at = new Vector2(seen.Left + (seen.Width * x), size.Y - seen.Bottom + (seen.Height * y)) / size;
            float width = Math.Clamp(seen.Width * share / size.X, 0.12f, 0.22f) * Width;
            Node place = Add(new Node { Anchor = Anchor.At(at.X, at.Y) });
            _emitters.Add(place.Add(new Emitter(Smoke) { Y = width * 0.8f, Random = new Random(_emitters.Count) }));
            _flames.Add(place.Add(new Picture(Pictures.BattleFire1) { Width = width, Height = width * 1.25f, Pivot = new Vector2(0.5f, 0.1f) }));
            _emitters.Add(place.Add(new Emitter(Embers) { Width = width * 0.6f, Y = width * 0.5f, Random = new Random(_emitters.Count) }));
        }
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
        for (int i = 0; i < _flames.Count; i++)
        {
            int look = _flickers + i;
            _flames[i].Id = look % 2 == 0 ? Pictures.BattleFire1 : Pictures.BattleFire2;
            _flames[i].IsFlipped = look / 2 % 2 == 0;
        }
    }
}
