using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Village.Effects;
using HoardQuest.Protocol.Campaign;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Map;

/// <summary>A city on the map, as the player has last seen it. What an attack changes shows once the stone has landed.</summary>
public sealed class CityView : Node
{
    private const float Unit = CampaignMap.Unit;
    private const float Breath = 0.25f;
    private const float PopTime = 0.4f;

    private static readonly ParticleStyle Smoke = new(Pictures.FxPuff)
    {
        Life = (1.2f, 2), Speed = (30, 70), Direction = (70, 110), Size = (40, 70), EndSize = 1.8f,
        Spin = (-30, 30), FadeOut = 0.7f, Color = new Color(0x6A, 0x5A, 0x78, 0xB0),
    };

    private static readonly ParticleStyle Dust = new(Pictures.FxPuff)
    {
        Life = (0.6f, 1.1f), Speed = (90, 330), Direction = (-20, 200), Size = (110, 190), EndSize = 1.5f,
        Spin = (-60, 60), Drag = 2.5f, FadeOut = 0.6f,
    };

    private static readonly ParticleStyle Confetti = new(
        Pictures.FxConfetti1, Pictures.FxConfetti2, Pictures.FxConfetti3, Pictures.FxConfetti4, Pictures.FxConfetti5, Pictures.FxConfetti6)
    {
        Life = (1.4f, 2.4f), Speed = (500, 1150), Direction = (50, 130), Size = (44, 80), EndSize = 1,
        Spin = (-360, 360), Drag = 1, Gravity = new Vector2(0, -900),
    };

    private readonly Picture _buildings = new(Pictures.CampaignStakes) { Anchor = Anchor.Stretch };
    private readonly Picture _stakes = new(Pictures.CampaignStakes) { Anchor = Anchor.Stretch, Enabled = false };
    private readonly Emitter _smoke = new(Smoke) { Size = new Vector2(2.6f * Unit, Unit), Y = 0.7f * Unit };
    private readonly Emitter _dust = new(Dust) { Size = new Vector2(4 * Unit, Unit), Y = -Unit };
    private readonly ExplosionFx _hit = new() { Anchor = Anchor.Stretch };
    private readonly Emitter _confetti = new(Confetti) { Size = new Vector2(2 * Unit, Unit) };
    private readonly RiotReminderController _call = new() { Y = -1.8f * Unit };
    private readonly Node _body;
    private readonly ClickListener _touch = new() { Anchor = Anchor.Stretch };
    [Inject] private readonly IAudioManager _audio = null!;
    private bool _isOutOfDate;
    private bool _isTarget;

    public CityView(CityModel model, CityPlace place, MapGeometry geometry)
    {
        float side = geometry.CitySize * Unit;
        (Model, Spot, Position, Size) = (model, place, place.Position + geometry.Offset, new Vector2(side, side));
        Closed = new Picture($"campaign/city-{model.Id}-closed") { Position = Position, Size = Size };
        Signs = new CitySigns(place.NameKey) { Position = Position };
        _body = new Node { Anchor = Anchor.Stretch, Children = [_buildings, _stakes, _smoke] };
        Children = [_call, _body, _dust, _hit, _confetti, _touch];
        _touch.Clicked += Click;
        Signs.Tapped += Click;
    }

    public event Action<CityView>? Tapped;

    /// <summary>Raised with the state before, when the city has another one. The player may see that later.</summary>
    public event Action<CityView, CityState>? Changed;

    public CityModel Model { get; }

    /// <summary>The state in which the player sees the city.</summary>
    public CityState Shown { get; private set; }

    /// <summary>What the fog lets through of a city that isn't open yet; it belongs above the fog.</summary>
    public Picture Closed { get; }

    /// <summary>Name, hearts and pins; they belong above all that drives.</summary>
    public CitySigns Signs { get; }

    public CityPlace Spot { get; }

    /// <summary>Whether an attack on the city is under way.</summary>
    public bool IsUnderFire { get; private set; }

    /// <summary>Whether light marks the city, because something can be done there now.</summary>
    public bool IsMarked { get; private set; }

    /// <summary>Taps the city as the player would.</summary>
    public void Click() => Tapped?.Invoke(this);

    /// <summary>Shows what the player can do against the city.</summary>
    /// <param name="isTarget">Whether there is an attack for it in hand. The village may have to be finished first.</param>
    /// <param name="isMarked">Whether the attack can be made now.</param>
    public void Call(bool isTarget, bool isMarked)
    {
        (_isTarget, IsMarked) = (isTarget, isMarked);
        ShowCall();
    }

    /// <summary>Begins or ends an attack. Until it ends, the city looks as it did before.</summary>
    public void VisualAttackState(bool state)
    {
        IsUnderFire = state;
        if (!state && _isOutOfDate)
        {
            ShowSoon();
        }
    }

    /// <summary>Shows that a large stone has hit the city.</summary>
    public void Shatter()
    {
        _hit.Play();
        _body.ScaleTo(1, Breath, from: 0.88f).SetEase(Ease.BackOut).OwnedBy(this);
    }

    protected override void Created()
    {
        Model.OnStateChangedEvent += OnStateChanged;
        Model.OnHealthChangedEvent += OnHealthChanged;
        Show();
    }

    protected override void Destroyed()
    {
        Model.OnStateChangedEvent -= OnStateChanged;
        Model.OnHealthChangedEvent -= OnHealthChanged;
    }

    private void OnStateChanged(CityModel city, CityState previous)
    {
        Renew();
        Changed?.Invoke(this, previous);
    }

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
            Change();
        }
    }).OwnedBy(this);

    // When a city falls or a riot ends, its hearts break, and dust hides how the city changes.
    private void Change()
    {
        bool isReconciled = Model.State == CityState.Player && Shown == CityState.Resistance;
        if (Model.State != Shown && Shown != CityState.Closed)
        {
            _dust.Burst(16);
            Signs.ShowHearts(Shown, 0);
        }

        Show();
        _body.ScaleTo(1, PopTime, from: 0.85f).SetEase(Ease.BackOut).OwnedBy(this);
        if (isReconciled)
        {
            _confetti.Burst(40);
            _audio.PlaySound(Sounds.RiotEnds);
        }
    }

    private void Show()
    {
        _isOutOfDate = false;
        Shown = Model.State;
        bool isOpen = Shown != CityState.Closed;
        (_body.Enabled, Signs.Enabled, Closed.Enabled) = (isOpen, isOpen, !isOpen);
        if (!isOpen)
        {
            return;
        }

        string look = Shown switch { CityState.Enemy => "enemy", CityState.Player => "own", _ => "riot" };
        _buildings.Id = $"campaign/city-{Model.Id}-{look}";
        _stakes.Id = Shown == CityState.Enemy ? Pictures.CampaignStakes : Pictures.CampaignBarricade;
        _stakes.Enabled = Shown is CityState.Enemy or CityState.Resistance && Model.Health is 1 or 2;
        if (_stakes.Enabled || Shown == CityState.Resistance)
        {
            _smoke.Stream(4);
        }
        else
        {
            _smoke.Stop();
        }

        Signs.Show(Shown, Model.Health);
        ShowCall();
    }

    // A riot has a pin of its own.
    private void ShowCall()
    {
        _call.Show(IsMarked && Shown is CityState.Enemy or CityState.Resistance);
        Signs.Attack.Enabled = _isTarget && Shown == CityState.Enemy;
    }
}
