using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.Campaign;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Map;

/// <summary>A city on the map: who holds it, and what its walls can still take. What an attack changes shows once the stone has landed.</summary>
public sealed class CityView : Node
{
    private const float Unit = CampaignMap.Unit;
    private const float Breath = 0.25f;
    private const float PulseTime = 0.55f;
    private const int HeartsOfEnemy = 3;

    private static readonly ParticleStyle Smoke = new(Pictures.FxPuff)
    {
        Life = (1.2f, 2), Speed = (30, 70), Direction = (70, 110), Size = (40, 70), EndSize = 1.8f, Spin = (-30, 30), FadeOut = 0.7f, Color = new Color(0x6A, 0x5A, 0x78, 0xB0),
    };

    private readonly Picture _buildings = new(Pictures.CampaignStakes) { Anchor = Anchor.Stretch };
    private readonly Picture _stakes = new(Pictures.CampaignStakes) { Anchor = Anchor.Stretch, Enabled = false };
    private readonly Node _hearts = new() { Y = -4.35f * Unit };
    private readonly Emitter _smoke = new(Smoke) { Size = new Vector2(2.6f * Unit, Unit), Y = 0.7f * Unit };
    private readonly Picture _plate = new(Pictures.CampaignName) { Height = 1.4f * Unit };
    private readonly Label _name;
    private readonly Picture _avatar = new(GuestProfileSettings.Unknown) { Size = new Vector2(2.25f * Unit, 2.25f * Unit), Y = 0.33f * Unit, IsRound = true };
    private readonly Picture _owner;
    private readonly Picture _attack = Marker(Pictures.CampaignAttack);
    private readonly Picture _riot = Marker(Pictures.CampaignRiot);
    private readonly ClickListener _touch = new() { Anchor = Anchor.Stretch };
    [Inject] private readonly IPlayerModel _player = null!;
    private bool _isOutOfDate;

    public CityView(CityModel model, MapCity place, MapGeometry geometry)
    {
        float side = geometry.CitySize * Unit;
        (Model, Spot, Position, Size) = (model, place, place.Position + geometry.Offset, new Vector2(side, side));
        _name = new Label(new TextKey(place.NameKey)) { Font = Fonts.Counter, FontSize = 0.84f * Unit };
        _owner = new Picture(Pictures.CampaignOwner)
        {
            Position = new Vector2(-3.2f, 2.5f) * Unit, Size = new Vector2(3, 3.56f) * Unit, Children = [_avatar],
        };
        Closed = new Picture($"campaign/city-{model.Id}-closed") { Position = Position, Size = Size };
        Body = new Node { Anchor = Anchor.Stretch, Children = [_buildings, _stakes, _smoke] };
        Signs = new Node { Position = Position, Children = [new Node { Y = -3.4f * Unit, Children = [_plate, _name] }, _hearts, _owner, _attack, _riot] };
        Children = [Body, _touch];
    }

    public event Action<CityView>? Tapped;

    public CityModel Model { get; }

    /// <summary>What the fog lets through of a city that isn't open yet; it belongs above the fog.</summary>
    public Picture Closed { get; }

    /// <summary>Name, hearts and pins; they belong above all that drives.</summary>
    public Node Signs { get; }

    public MapCity Spot { get; }

    /// <summary>A stone is on its way.</summary>
    public bool IsUnderFire { get; private set; }

    private Node Body { get; }

    /// <summary>Points at a city that waits for the attack in hand.</summary>
    public bool IsTarget
    {
        get => _attack.Enabled;
        set => _attack.Enabled = value && Model.State == CityState.Enemy;
    }

    /// <summary>While a stone is on its way, the city stays as it was.</summary>
    public void VisualAttackState(bool state)
    {
        IsUnderFire = state;
        if (!state && _isOutOfDate)
        {
            ShowSoon();
        }
    }

    protected override void Created()
    {
        _touch.Clicked += () => Tapped?.Invoke(this);
        Model.OnStateChangedEvent += OnStateChanged;
        Model.OnHealthChangedEvent += OnHealthChanged;
        foreach (var marker in (Picture[])[_attack, _riot])
        {
            marker.ScaleTo(1.1f, PulseTime, from: 1).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this);
        }

        Show();
    }

    // Now the name has its letters.
    protected override void Started() => _plate.Width = _name.Width + 0.9f * Unit;

    protected override void Destroyed()
    {
        Model.OnStateChangedEvent -= OnStateChanged;
        Model.OnHealthChangedEvent -= OnHealthChanged;
    }

    private static Picture Marker(PictureId id) => new(id) { Y = 4.6f * Unit, Size = new Vector2(2.7f, 3.2f) * Unit, Enabled = false };

    private void OnStateChanged(CityModel city, CityState previous) => Renew();

    private void OnHealthChanged(CityModel city, int health) => Renew();

    private void Renew()
    {
        bool isKnown = _isOutOfDate;
        _isOutOfDate = true;
        if (!IsUnderFire && !isKnown)
        {
            ShowSoon();
        }
    }

    private void ShowSoon() => Motions.Wait(Breath, () =>
    {
        if (!IsUnderFire)
        {
            Show();
            Body.ScaleTo(1, 0.4f, from: 0.85f).SetEase(Ease.BackOut).OwnedBy(this);
        }
    }).OwnedBy(this);

    private void Show()
    {
        _isOutOfDate = false;
        var state = Model.State;
        Body.Enabled = Signs.Enabled = state != CityState.Closed;
        Closed.Enabled = state == CityState.Closed;
        if (state == CityState.Closed)
        {
            return;
        }

        _buildings.Id = $"campaign/city-{Model.Id}-{(state == CityState.Enemy ? "enemy" : state == CityState.Player ? "own" : "riot")}";
        _owner.Enabled = state is CityState.Player or CityState.Resistance;
        _avatar.Id = _player.Profile.CurrentValue?.Avatar ?? GuestProfileSettings.Unknown;
        _riot.Enabled = state == CityState.Resistance;
        _attack.Enabled &= state == CityState.Enemy;
        ShowWalls(state);
    }

    private void ShowWalls(CityState state)
    {
        bool isShaken = state == CityState.Enemy && Model.Health is 1 or 2;
        _stakes.Enabled = isShaken;
        if (isShaken || state == CityState.Resistance)
        {
            _smoke.Stream(4);
        }
        else
        {
            _smoke.Stop();
        }

        int hearts = state switch { CityState.Enemy => Math.Max(HeartsOfEnemy, Model.Health), CityState.Resistance => Model.Health, _ => 0 };
        _hearts.DestroyChildren();
        _hearts.Children =
        [
            .. Enumerable.Range(0, hearts).Select(number => new Picture(number < Model.Health ? Pictures.CampaignPip : Pictures.CampaignPipLost)
            {
                X = (number - (hearts - 1) / 2f) * Unit, Size = new Vector2(1.1f * Unit, 1.1f * Unit),
            }),
        ];
    }
}
