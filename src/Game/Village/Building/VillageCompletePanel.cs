using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Village.Effects;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Building;

/// <summary>Celebrates a village in which everything is built, with a sign and fireworks.</summary>
public sealed class VillageCompletePanel : Node
{
    private const float SignTop = -100;
    private const float NightTime = 0.5f;
    private const float SwingTime = 0.5f;
    private const float PauseWhenAllFly = 0.333f;

    private static readonly (float From, float To) PauseBetween = (0.3f, 1.2f);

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

    // Fireworks want a dark sky.
    private readonly ColorRect _night = new(new Color(0x18, 0x0B, 0x3C, 0x90)) { Anchor = Anchor.Stretch };

    [Inject] private readonly Random _random = null!;
    private float _untilNext;

    public VillageCompletePanel()
    {
        Anchor = Anchor.Stretch;
        Enabled = false;
        GoToSlotMachineButton = new Button(Buttons.Green.Large().Heard(), Texts.SlotSpin) { Place = (320, 1540, 440, 140) };
        Children =
        [
            _night,
            .. _salutes,
            _sign,
            new Label(Texts.VillageCompleteText) { Font = Fonts.Body with { Color = Color.White, HasOutline = true }, FontSize = 44, Wraps = true, Place = (110, 1370, 860, 140) },
            GoToSlotMachineButton,
        ];
    }

    public Button GoToSlotMachineButton { get; }

    public void Show()
    {
        Enabled = true;
        _untilNext = 0;
        _night.FadeTo(1, NightTime, from: 0).OwnedBy(this);
        Motions.Sequence()
            .Append(Motions.To(720, SignTop, SwingTime, y => _sign.Y = y).SetEase(Ease.BackOut))
            .Append(Swing(0, 8))
            .Append(Swing(8, -5))
            .Append(Swing(-5, 2))
            .Append(Swing(2, 0))
            .OwnedBy(this);
    }

    public void Hide()
    {
        Enabled = false;
        foreach (var salute in _salutes)
        {
            salute.Stop();
        }
    }

    protected override void Update()
    {
        _untilNext -= GameLoop.Current.Delta;
        if (_untilNext <= 0)
        {
            _untilNext = Fire() ? PauseBetween.From + (_random.NextSingle() * (PauseBetween.To - PauseBetween.From)) : PauseWhenAllFly;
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
