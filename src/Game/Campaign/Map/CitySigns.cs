using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.Campaign;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Map;

/// <summary>
/// The signs round a city: its name, the hearts of its walls, the face of its owner, and the pin that calls for the player.
/// </summary>
public sealed class CitySigns : Node
{
    private const float Unit = CampaignMap.Unit;
    private const float PulseTime = 0.55f;
    private const float PinTime = 0.5f;
    private const float FadeTime = 0.15f;
    private const float BreakTime = 0.45f;
    private const float SiegeTime = 0.4f;
    private const float BelowName = -4.4f * Unit;
    private const float AboveRoof = 4.1f * Unit;
    private const float HeartSize = 1.1f * Unit;
    private const int HeartsOfEnemy = 3;

    /// <summary>How far the hearts of a besieged city reach above its middle.</summary>
    public const float SiegeTop = AboveRoof + (HeartSize / 2);

    private static readonly ParticleStyle Shards = new(Pictures.CampaignPip)
    {
        Life = (0.4f, 0.8f), Speed = (140, 320), Direction = (20, 160), Size = (18, 30), Spin = (-300, 300), Gravity = new Vector2(0, -700),
    };

    private readonly Picture _plate = new(Pictures.CampaignName) { Height = 1.7f * Unit, Unit = 1.25f };
    private readonly Label _name;
    private readonly Node _hearts = new() { Y = BelowName };
    private readonly Emitter _shards = new(Shards) { Size = new Vector2(10, 10) };
    private readonly Picture _avatar = new(GuestProfileSettings.Unknown)
    {
        Size = new Vector2(2.25f * Unit, 2.25f * Unit), Y = 0.33f * Unit, IsRound = true,
    };

    private readonly Picture _owner;
    private readonly Node _caption;
    private readonly Node _marks;
    private readonly Node _health;
    private readonly ClickListener _captionTouch = new() { Height = 1.4f * Unit, Y = -3.4f * Unit };
    [Inject] private readonly IPlayerModel _player = null!;
    private Motion? _siege;
    private bool _isAside;
    private int _shownHealth;

    public CitySigns(string nameKey)
    {
        _name = new Label(new TextKey(nameKey)) { Font = Fonts.Counter, FontSize = 0.97f * Unit };
        _owner = new Picture(Pictures.CampaignOwner)
        {
            Position = new Vector2(-3.2f, 2.5f) * Unit, Size = new Vector2(3, 3.56f) * Unit,
            Children = [_avatar],
        };
        _caption = new Node { Children = [new Node { Y = -3.4f * Unit, Children = [_plate, _name] }, _captionTouch] };
        _marks = new Node { Children = [_caption, _owner, Attack, Riot] };
        _health = new Node { Children = [_hearts, _shards] };
        Children = [_marks, _health];
        _captionTouch.Clicked += Tap;
    }

    /// <summary>Raised when the player has tapped the name or a pin, which counts as a tap on the city.</summary>
    public event Action? Tapped;

    /// <summary>The pin over a city that can be attacked now.</summary>
    public Node Attack { get; } = Pin(Pictures.CampaignAttack);

    public Node Riot { get; } = Pin(Pictures.CampaignRiot);

    public void Show(CityState state, int health)
    {
        bool isOwned = state is CityState.Player or CityState.Resistance;
        if (isOwned && !_owner.Enabled)
        {
            _owner.ScaleTo(1, PinTime, from: 0).SetEase(Ease.BackOut).OwnedBy(this);
        }

        _owner.Enabled = isOwned;
        _avatar.Id = _player.Profile.CurrentValue?.Avatar ?? GuestProfileSettings.Unknown;
        bool isRiot = state == CityState.Resistance;
        if (isRiot && !Riot.Enabled)
        {
            Riot.ScaleTo(1, PinTime, from: 0).SetEase(Ease.BackOut).OwnedBy(this);
        }

        Riot.Enabled = isRiot;
        ShowHearts(state, health);
    }

    /// <summary>Shows the hearts of the walls. Those that were lost since the last call break.</summary>
    public void ShowHearts(CityState state, int health)
    {
        int hearts = state switch
        {
            CityState.Enemy => Math.Max(HeartsOfEnemy, health),
            CityState.Resistance => Math.Max(1, health),
            _ => 0,
        };
        int before = Math.Min(_shownHealth, hearts);
        _hearts.DestroyChildren();
        for (int number = 0; number < hearts; number++)
        {
            var heart = _hearts.Add(new Picture(number < health ? Pictures.CampaignPip : Pictures.CampaignPipLost)
            {
                X = (number - (hearts - 1) / 2f) * Unit, Size = new Vector2(HeartSize, HeartSize),
            });
            if (number >= health && number < before)
            {
                heart.ScaleTo(1, BreakTime, from: 1.9f).SetEase(Ease.BackOut).OwnedBy(heart);
                _shards.Position = new Vector2(heart.X, _hearts.Y);
                _shards.Burst(6);
            }
        }

        _shownHealth = state == CityState.Closed ? 0 : health;
    }

    /// <summary>
    /// Hides name and pins during a siege. The besieged city shows its hearts above the roof meanwhile; the others hide theirs, too.
    /// </summary>
    public void StepAside(bool isAside, bool isBesieged)
    {
        _isAside = isAside;
        _marks.Touchable = !isAside;
        _siege?.Kill();
        _siege = Motions.Sequence()
            .Append(_marks.FadeTo(isAside ? 0 : 1, SiegeTime))
            .Join(_hearts.FadeTo(0, SiegeTime / 2))
            .InsertCall(SiegeTime / 2, () => _hearts.Y = isAside ? AboveRoof : BelowName)
            .Insert(SiegeTime / 2, _hearts.FadeTo(isAside && !isBesieged ? 0 : 1, SiegeTime / 2))
            .OwnedBy(this);
    }

    protected override void Created()
    {
        foreach (var pin in (Node[])[Attack, Riot])
        {
            var touch = pin.Find<ClickListener>()!;
            touch.Clicked += Tap;
            touch.ScaleTo(1.1f, PulseTime, from: 1).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this);
        }
    }

    // The name sets its text in its own Created, which runs after this node's.
    protected override void Started() => _captionTouch.Width = _plate.Width = _name.Width + 1.6f * Unit;

    // A name that the edge of the screen would cut is hidden, and its hearts with it. During a siege the hearts above the roof stay.
    protected override void LateUpdate()
    {
        float half = _plate.Width / 2;
        Vector2 upperLeft = _caption.ToWindow(new Vector2(-half, -2.7f * Unit)),
            lowerRight = _caption.ToWindow(new Vector2(half, -4.1f * Unit));
        bool isWhole = upperLeft.X >= 0 && lowerRight.X <= Stage.Width
            && lowerRight.Y >= CampaignHud.FootHeight && upperLeft.Y <= Stage.Height - CampaignHud.PlateHeight;
        float step = GameLoop.Current.Delta / FadeTime;
        _caption.Alpha = _health.Alpha = Math.Clamp(_caption.Alpha + (isWhole || _isAside ? step : -step), 0, 1);
    }

    // Two nodes: the inner one pulses, while the outer one may pop up.
    private static Node Pin(PictureId id) => new()
    {
        Y = 4.6f * Unit,
        Size = new Vector2(2.7f, 3.2f) * Unit,
        Enabled = false,
        Children = [new ClickListener { Anchor = Anchor.Stretch, Children = [new Picture(id) { Anchor = Anchor.Stretch }] }],
    };

    private void Tap() => Tapped?.Invoke();
}
