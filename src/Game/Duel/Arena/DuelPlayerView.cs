using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Village.Effects;
using HoardQuest.Protocol.Duel;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Arena;

/// <summary>One side of the arena: a castle, its gate and lamp, and those who attack from there.</summary>
public sealed class DuelPlayerView : Node
{
    private const float HealTime = 1.5f;
    private const float GateFall = 150;
    private const float GateFallTime = 0.25f;
    private const float GateSinkTime = 0.5f;

    // Missiles strike below the castle's eyes, so that its expression stays in sight.
    private const float WallHeight = -140;

    // More than three flashes within a second can bring on a fit.
    private const float BlastsApart = 0.35f;
    private const float RocketsApart = 0.3f;

    private static readonly Vector2[] Blasts = [new(-90, -40), new(80, 60), new(0, 150), new(-40, 0)];

    private static readonly (PictureId Burst, Vector2 Place)[] Rockets =
    [
        (Pictures.FxFirework1, new(-80, 380)),
        (Pictures.FxFirework2, new(130, 300)),
        (Pictures.FxFirework3, new(0, 480)),
        (Pictures.FxFirework1, new(170, 520)),
    ];

    private static readonly FontStyle Damage = Fonts.Spin with { Size = 110, BottomColor = new Color(0xFF, 0xA0, 0x88) };
    private static readonly FontStyle Gain = Fonts.Spin with { Size = 110, BottomColor = new Color(0x7F, 0xF0, 0xD8) };

    private static readonly ParticleStyle Motes = new(Pictures.FxMoteEnergy, Pictures.FxSpark)
    {
        Life = (0.8f, 1.4f), Speed = (90, 220), Direction = (75, 105), Size = (24, 60), Light = 0.5f, FadeIn = 0.2f,
    };

    private readonly DuelHpBarController _bar;
    private readonly CastleView _castle;
    private readonly Picture _gate = new(Pictures.DuelGate) { Enabled = false };
    private readonly Picture _heal = new(Pictures.DuelHeal) { Alpha = 0 };
    private readonly Emitter _motes = new(Motes);
    private readonly Impact _impact = new();
    private readonly Label _change = new("") { Font = Damage, Alphabet = Fonts.Digits + "+-", Alpha = 0 };
    private readonly DuelCatapultController _catapult;
    private readonly DuelFighter _rider;
    private readonly DuelFighter _warrior;
    private readonly Vector2 _middle;
    private readonly float _gateY;
    [Inject] private readonly IAudioManager _audio = null!;
    private Sequence _changing = null!;
    private Sequence _gateFalls = null!;
    private Sequence _gateSinks = null!;
    private Tween _healing = null!;
    private Sequence _falling = null!;
    private Sequence _cheering = null!;
    private int _hp = 100;

    public DuelPlayerView(bool isFirst, DuelHpBarController bar)
    {
        _bar = bar;
        Anchor = Anchor.Stretch;
        _castle = new CastleView(isFirst) { Place = isFirst ? (-5, 430, 540, 675) : (545, 430, 540, 675) };
        _gate.Place = isFirst ? (84, 717, 540, 450) : (456, 717, 540, 450);
        _gate.IsFlipped = isFirst;
        _gateY = _gate.Y;
        _heal.Place = isFirst ? (20, 560, 480, 480) : (580, 560, 480, 480);
        _motes.Place = isFirst ? (60, 900, 400, 100) : (620, 900, 400, 100);
        _middle = new Vector2(isFirst ? -265 : 265, 155);
        _catapult = new DuelCatapultController(isFirst);
        _rider = new DuelFighter(FighterStyle.Rider, isFirst);
        _warrior = new DuelFighter(FighterStyle.Warrior, isFirst);
        Children = [_castle, _gate, _motes, _heal, _catapult, _rider, _warrior];
        bar.Rested += () => _castle.UpdateSmokes(_hp);
        Above = new Node { Anchor = Anchor.Stretch, Children = [_impact, _change] };
    }

    /// <summary>Raised when something heavy has struck. Tells how hard, from 0 to 1.</summary>
    public event Action<float>? Struck;

    /// <summary>What lies above both sides.</summary>
    public Node Above { get; }

    public bool HasGate { get; private set; }

    /// <summary>The health that the side shows.</summary>
    public int HP => _hp;

    public bool IsDamaged => _hp < 100;

    /// <summary>Where what the dice bring to this castle arrives, in the window.</summary>
    public Vector2 SelfCastleFirePlace => ToWindow(_middle);

    /// <summary>Where missiles that come from the other side end, in the window.</summary>
    public Vector2 Target => ToWindow(_middle + new Vector2(_middle.X > 0 ? -50 : 50, WallHeight));

    /// <summary>Shows the side as it is, without a motion.</summary>
    public void Show(DuelPlayer player)
    {
        _hp = player.hp;
        _castle.Show(player.hp);
        ShowGate(player.hasGates);
    }

    /// <summary>Brings the side into the state that the server has sent. Health gained without a throw comes from a repair.</summary>
    public void Settle(DuelPlayer player)
    {
        if (player.hp > _hp)
        {
            StartHealAnimation(Sounds.DuelRepair);
        }

        ChangeHP(player.hp);
        ShowGate(player.hasGates);
    }

    /// <summary>Sends a unit to the other castle. Ends when that is struck.</summary>
    public Motion Attack(DiceResult result, DuelPlayerView victim) => result switch
    {
        DiceResult.Catapults => _catapult.Attack(victim.Target),
        DiceResult.Rider => _rider.Attack(victim.Target),
        _ => _warrior.Attack(victim.Target),
    };

    /// <summary>Takes a blow from the other side, which hits the gate if there is one, otherwise the wall.</summary>
    public void TakeHit(DiceResult by, int hp)
    {
        float weight = by switch { DiceResult.Catapults => 1, DiceResult.Rider => 0.6f, _ => 0.3f };
        if (HasGate && hp >= _hp)
        {
            _audio.PlaySound(Sounds.DuelGateHit);
            _impact.Play(_middle + new Vector2(0, -150), weight * 0.5f);
            Struck?.Invoke(weight * 0.5f);
            SinkGate();
            return;
        }

        _audio.PlaySound(by switch
        {
            DiceResult.Catapults => Sounds.CatapultHitBuildingBall,
            DiceResult.Rider => Sounds.DuelSpearHit,
            _ => Sounds.DuelArrowHit,
        });
        _impact.Play(_middle + new Vector2(_middle.X > 0 ? -30 : 30, WallHeight), weight);
        _castle.Shake(8 + (16 * weight));
        Struck?.Invoke(weight);
        ChangeHP(hp);
    }

    /// <summary>Shows how much has gone or come back.</summary>
    public void ChangeHP(int hp)
    {
        if (hp == _hp)
        {
            return;
        }

        int change = hp - _hp;
        _hp = hp;
        _bar.ChangeHP(hp);
        _castle.ChangeHP(hp);
        _change.Font = change < 0 ? Damage : Gain;
        _change.SetText(change.Write(stackalloc char[12], "+0;-0"));
        _changing.Replay();
    }

    /// <summary>Lets a gate fall in front of the castle.</summary>
    public void RaiseGate()
    {
        HasGate = true;
        StopGate();
        _audio.PlaySound(Sounds.DuelGate);
        (_gate.Enabled, _gate.Alpha) = (true, 1);
        _gateFalls.Replay();
    }

    /// <summary>Light and plasters mend the castle.</summary>
    public Motion StartHealAnimation(Sounds sound)
    {
        _audio.PlaySound(sound);
        _motes.Stream(22, HealTime * 0.7f);
        return _healing.Replay();
    }

    /// <summary>The duel is lost: the castle falls down in a row of blasts.</summary>
    public void Fall() => _falling.Replay();

    /// <summary>The duel is won: rockets rise from the castle.</summary>
    public void Cheer() => _cheering.Replay();

    protected override void Created()
    {
        _gateFalls = Motions.Sequence()
            .Append(Motions.To(GateFall, 0, GateFallTime, above => _gate.Y = _gateY + above).SetEase(Ease.QuadIn))
            .Call(() => Struck?.Invoke(0.25f))
            .Append(Motions.To(1, 0, 0.3f, share => _gate.Stretching = new Vector2(1 + (0.06f * share), 1 - (0.1f * share))))
            .OwnedBy(this).Prepare();
        float gateX = _gate.X;
        _gateSinks = Motions.Sequence()
            .Append(Motions.To(1, 0, 0.3f, share => _gate.X = gateX + (14 * share * MathF.Sin(share * 50))).SetEase(Ease.Linear))
            .Append(Motions.To(0, 1, GateSinkTime, share => (_gate.Y, _gate.Alpha) = (_gateY - (110 * share), 1 - share))
                .SetEase(Ease.QuadIn))
            .OwnedBy(this).OnComplete(() => _gate.Enabled = false).Prepare();
        float healY = _heal.Y;
        _healing = Motions.To(0, 1, HealTime, share =>
        {
            _heal.Y = healY + (40 * share);
            _heal.Scale = 0.7f + (0.3f * MathF.Min(1, share * 5));
            _heal.Alpha = MathF.Min(1, MathF.Min(share * 8, (1 - share) * 3));
        }).SetEase(Ease.Linear).OwnedBy(this).Prepare();
        _changing = Motions.Sequence()
            .Append(Motions.To(0, 1, 0.3f, share =>
                    (_change.Scale, _change.Alpha, _change.Position) = (0.3f + (0.7f * share), 1, Risen(200 + (60 * share))))
                .SetEase(Ease.BackOut))
            .Wait(0.7f)
            .Append(Motions.To(0, 1, 0.4f, share => (_change.Alpha, _change.Position) = (1 - share, Risen(260 + (50 * share)))))
            .OwnedBy(this).Prepare();
        _falling = PrepareFall();
        _cheering = PrepareCheer();
    }

    private Sequence PrepareFall()
    {
        var falling = Motions.Sequence().InsertCall(2 * BlastsApart, () =>
        {
            _castle.ChangeHP(0);
            _castle.UpdateSmokes(0);
        });
        for (int i = 0; i < Blasts.Length; i++)
        {
            // The last throw has struck just now.
            var place = _middle + Blasts[i];
            falling.InsertCall((i + 1) * BlastsApart, () =>
            {
                _audio.PlaySound(Sounds.CatapultHitBuildingBall);
                _impact.Play(place, 1.2f);
                _castle.Shake(22);
                Struck?.Invoke(0.8f);
            });
        }

        return falling.OwnedBy(this).Prepare();
    }

    private Sequence PrepareCheer()
    {
        var cheering = Motions.Sequence();
        for (int i = 0; i < Rockets.Length; i++)
        {
            var (burst, place) = Rockets[i];
            var rocket = Above.Add(new FireworkFx(burst) { Width = 420, Height = 420, Position = _middle + place });
            cheering.InsertCall(i * RocketsApart, rocket.Play);
        }

        return cheering.OwnedBy(this).Prepare();
    }

    private Vector2 Risen(float height) => _middle + new Vector2(0, height);

    // Puts the gate there or takes it away, if that hasn't been seen yet.
    private void ShowGate(bool hasGate)
    {
        if (hasGate != HasGate)
        {
            HasGate = hasGate;
            StopGate();
            (_gate.Enabled, _gate.Alpha, _gate.Y) = (hasGate, 1, _gateY);
        }
    }

    private void StopGate()
    {
        _gateFalls.Kill();
        _gateSinks.Kill();
    }

    private void SinkGate()
    {
        HasGate = false;
        StopGate();
        _gateSinks.Replay();
    }
}
