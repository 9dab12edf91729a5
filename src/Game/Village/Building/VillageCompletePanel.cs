using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Village.Effects;
using HoardQuest.Protocol.Village;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Building;

/// <summary>Celebrates a village in which everything is built, with a sign and fireworks.</summary>
public sealed class VillageCompletePanel : Node, IControl
{
    private const float LightHeight = 990;
    private const float SignTop = -100;
    private const float SwingTime = 0.5f;
    private const float HousesAt = 0.45f;
    private const float HousesApart = 0.12f;
    private const float HouseTime = 0.3f;
    private const float PartyAt = 1;
    private const float PartyTime = 0.9f;
    private const float ButtonTime = 0.35f;
    private const float LeaveTime = 0.25f;
    private const float PauseWhenAllFly = 0.333f;

    private static readonly (float From, float To) PauseBetween = (0.3f, 1.2f);

    // The town hall stands before all others.
    private static readonly (HouseBonus Building, Place Place)[] Places =
    [
        (HouseBonus.Wall, (24, 650, 330, 310)),
        (HouseBonus.Statue, (726, 650, 330, 310)),
        (HouseBonus.Home, (24, 1030, 330, 310)),
        (HouseBonus.Marketplace, (726, 1030, 330, 310)),
        (HouseBonus.TownHall, (250, 700, 580, 590)),
    ];

    private readonly FireworkFx[] _salutes =
    [
        new(Pictures.FxFirework1) { Place = (130, 560, 100, 100) },
        new(Pictures.FxFirework2) { Place = (820, 640, 100, 100) },
        new(Pictures.FxFirework3) { Place = (480, 800, 100, 100) },
        new(Pictures.FxFirework2) { Place = (260, 980, 100, 100) },
        new(Pictures.FxFirework1) { Place = (740, 1060, 100, 100) },
    ];

    private readonly Node _sign = new()
    {
        Anchor = Anchor.Top,
        Pivot = new Vector2(0.5f, 1),
        Y = SignTop,
        Size = new Vector2(960, 720),
        Children =
        [
            new Picture(Pictures.SignVillageComplete) { Anchor = Anchor.Stretch },
            new Label(Texts.VillageCompleteTitle) { Font = Fonts.MainButton, FontSize = 84, Place = (200, 350, 560, 120) },
        ],
    };

    private readonly PrizeNight _night = new(LightHeight);
    private readonly PartyRain _party = new() { Place = (540, 640, 0, 0) };
    private readonly HouseIcon[] _houses = [.. Places.Select(static house => new HouseIcon { Place = house.Place })];
    private readonly Label _text = new(Texts.VillageCompleteText)
    {
        Font = Fonts.Body with { Color = Color.White, HasOutline = true }, FontSize = 44, Wraps = true, Place = (110, 1370, 860, 140),
    };

    [Inject] private readonly Random _random = null!;
    [Inject] private readonly ScriptableVillageSettings _villages = null!;
    [Inject] private readonly Live<VillageModel> _village = null!;
    private Motion? _leaving;
    private float _untilNext;

    public VillageCompletePanel()
    {
        (Anchor, Enabled, TakesTouch, FadesAsOne) = (Anchor.Stretch, false, true, true);
        GoToSlotMachineButton = new Button(Buttons.Green.Large().Heard(), Texts.SlotSpin) { Place = (320, 1540, 440, 140) };
        Children = [_night, .. _salutes, .. _houses, _party, _sign, _text, GoToSlotMachineButton];
    }

    public Button GoToSlotMachineButton { get; }

    public bool IsShown { get; private set; }

    public void Show()
    {
        _leaving?.Kill();
        (IsShown, Enabled, Touchable, Alpha) = (true, true, true, 1);
        MoveToTop();
        _untilNext = 0;
        _night.Fall();
        Motions.Sequence()
            .Append(Motions.To(720, SignTop, SwingTime, y => _sign.Y = y).SetEase(Ease.BackOut))
            .Append(Swing(0, 8))
            .Append(Swing(8, -5))
            .Append(Swing(-5, 2))
            .Append(Swing(2, 0))
            .OwnedBy(this);
        ShowHouses();
        Motions.Wait(PartyAt, () => _party.Fall(PartyTime)).OwnedBy(this);
        _text.Alpha = GoToSlotMachineButton.Scale = 0;
        _text.FadeTo(1, ButtonTime).SetDelay(PartyAt).OwnedBy(this);
        GoToSlotMachineButton.ScaleTo(1, ButtonTime).SetEase(Ease.BackOut).SetDelay(PartyAt).OwnedBy(this);
    }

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

    private void ShowHouses()
    {
        var record = _villages.Find(_village.Value.Skin);
        for (int i = 0; i < _houses.Length; i++)
        {
            var house = _houses[i];
            house.Id = record.Describe(Places[i].Building).BigSprite;
            house.Scale = 0;
            house.ScaleTo(1, HouseTime).SetEase(Ease.BackOut).SetDelay(HousesAt + (i * HousesApart)).OwnedBy(this);
        }
    }

    private Tween Swing(float from, float to) =>
        Motions.To(from, to, SwingTime, turn => _sign.Rotation = turn).SetEase(Ease.SineInOut);

    // The last of those that are ready keeps its turn for later, so the same place never fires twice in a row.
    private bool Fire()
    {
        int ready = 0;
        foreach (var salute in _salutes)
        {
            ready += salute.IsPlaying ? 0 : 1;
        }

        int chosen = _random.Next(Math.Max(1, ready - 1));
        foreach (var salute in _salutes)
        {
            if (!salute.IsPlaying && chosen-- == 0)
            {
                salute.Play();
                return true;
            }
        }

        return false;
    }
}
