/*
 * Shows an event's progress on the machine and animates the chips that arrive. Hang slides the bar
 * out or in and sets the chip's picture; Show writes a progress together with its next prize.
 * Receive and CountUp only move the count and the bar through Write, so a new prize appears with
 * the next Show. Rest then waits for that prize's entrance.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.LiveEvents.GameEvents;

/// <summary>The bar that hangs below the energy tray while an event runs: how many chips there are, and what the full bar pays.</summary>
public sealed class ViewControllerEventProgress : Node, IEventBar
{
    /// <summary>
    /// How far _body is pushed down when the bar is taken in; at 0 it hangs out fully.
    /// </summary>
    private const float SlideWay = 116;
    private const float SlideTime = 0.3f;
    private const float GlideTime = 0.5f;
    private const float HopTime = 0.2f;
    private const float PopTime = 0.65f;
    private const float TimeToSee = 0.1f;
    /// <summary>
    /// CountUp takes the smaller of this times the gain and LongestCountTime: 3 chips take 0.3 s, 8
    /// chips 0.5 s instead of 0.8 s.
    /// </summary>
    private const float CountTimePerChip = 0.1f;
    private const float LongestCountTime = 0.5f;
    private const float ReceiveTime = 3.5f;
    private const int Flying = 5;
    private const float FlyingApart = 0.1f;
    private const float FlyingSize = 300;
    private const float LandedSize = 0.3f * FlyingSize;

    private readonly Node _body;
    private readonly Bar _bar = new(Pictures.EventStrip, Pictures.EventStripFill, unit: 0.875f, inset: 16) { Place = (206, 24, 590, 70) };
    private readonly Label _chips = new("") { Font = Fonts.Counter, FontSize = 42, Place = (351, 32, 300, 56) };
    private readonly Label _amount = new("") { Font = Fonts.Counter, FontSize = 48, Align = TextAlign.Left, Place = (852, 28, 110, 64) };
    private readonly Picture _won = new(Pictures.CalendarCollected) { Place = (798, 58, 52, 52) };
    private readonly Picture _ring = new(Pictures.FxRing) { Place = (128, -20, 160, 160), Alpha = 0 };
    [Inject] private readonly IEventsService _eventsService = null!;
    [Inject] private readonly Log _log = null!;
    private Motion? _slide;
    private Motion? _pop;
    /// <summary>
    /// The step whose prize the icon shows. It keeps a repeated Show from playing the entrance
    /// again.
    /// </summary>
    private GameEventStep? _shown;

    /// <summary>
    /// Starts disabled until Hang gets a look. The parts sit in _body, so that the slide can move
    /// them together while this node keeps its place.
    /// </summary>
    public ViewControllerEventProgress()
    {
        (Place, Enabled) = ((0, 1271, Stage.Width, 120), false);
        Children =
        [
            _body = new Node
            {
                Anchor = Anchor.Stretch,
                Children =
                [
                    _bar,
                    _chips,
                    _ring,
                    TargetIcon,
                    RewardIcon,
                    _won,
                    _amount,
                ],
            },
        ];
    }

    /// <summary>The hooks that hold the bar on the machine. They lie in front of the machine's frame, the bar behind it.</summary>
    public Node Hooks { get; } = new()
    {
        Place = (0, 1248, Stage.Width, 58),
        Enabled = false,
        Children =
        [
            new Picture(Pictures.EventHook) { Place = (316, 0, 44, 58) },
            new Picture(Pictures.EventHook) { Place = (720, 0, 44, 58) },
        ],
    };

    /// <summary>What is collected. New ones land here.</summary>
    public Picture TargetIcon { get; } = new(Pictures.SymbolBonus) { Place = (156, 8, 104, 104) };

    /// <inheritdoc cref="IEventBar.RewardIcon"/>
    public Picture RewardIcon { get; } = new(Pictures.IconCoin) { Place = (744, 8, 104, 104) };

    /// <summary>
    /// The interface asks for a plain Node, while Show needs the Picture to set its Id.
    /// </summary>
    Node IEventBar.RewardIcon => RewardIcon;

    /// <summary>Hangs the bar out for an event, or takes it in.</summary>
    public void Hang(GameEventIconRecord? look)
    {
        // An inward slide left running would disable the bar at its end, even if it had been hung
        // out again meanwhile.
        _slide?.Kill();
        Hooks.Enabled = look is not null;
        if (look is null)
        {
            // The node is disabled only when the slide is over, or the player wouldn't see it. The
            // hooks vanish at once.
            _slide = Slide(SlideWay, Ease.BackIn).OnComplete(() => Enabled = false);
            return;
        }

        TargetIcon.Id = look.ChipIcon;
        // Only a hidden bar starts from the far end. One that is still on its way in turns round
        // at its present height.
        if (!Enabled)
        {
            (_body.Y, Enabled) = (SlideWay, true);
        }

        _slide = Slide(0, Ease.BackOut);
    }

    /// <inheritdoc/>
    public void Show(GameEventProgress progress)
    {
        Write(progress);
        var prize = RewardHelper.GetFirst(progress.NextStep?.RewardId, _eventsService);
        (RewardIcon.Enabled, _amount.Enabled, _won.Enabled) = (prize is not null, prize is not null, progress.IsComplete);
        if (prize is { } item && progress.NextStep != _shown)
        {
            _shown = progress.NextStep;
            RewardIcon.Id = RewardItemView.PictureOf(item.Type);
            _log.Info($"[GameEventCoinsProcessor]: setting up reward icon to {RewardIcon.Id}");
            _pop = RewardIcon.ScaleTo(1, PopTime, from: 0).SetEase(Ease.BackOut).OwnedBy(this);
            _amount.Text = RewardItemView.ShortTextOf(item.Amount);
        }
    }

    /// <inheritdoc/>
    public async Task Receive(ChipFlight flight, GameEventProgress progress, long gain)
    {
        // Set up before the burst and awaited last, so the time runs beside the flight and not
        // after it. Receive lasts for the longer of the two.
        var end = Motions.Sequence().Wait(ReceiveTime).OwnedBy(flight);
        await flight.Burst();
        // The share of the flight is turned into chips on top of the old progress: with a gain of
        // 20, a share of 0.4 shows 8 more.
        await flight.Fly(
            new(TargetIcon.Id, Flying, FlyingApart, FlyingSize, LandedSize), TargetIcon, share => Fill(progress.Plus(gain * share)));
        await end;
    }

    /// <inheritdoc/>
    public async Task CountUp(GameEventProgress progress, long gain) =>
        await Motions.Sequence()
            .Append(Motions.To(0, gain, Math.Min(gain * CountTimePerChip, LongestCountTime), chips => Write(progress.Plus(chips)))
                .SetEase(Ease.Linear))
            .Wait(TimeToSee)
            .OwnedBy(this);

    /// <inheritdoc/>
    public async Task Rest()
    {
        // Without an entrance, or with one that is over, the machine needn't wait.
        if (_pop is { IsOver: false } pop)
        {
            await pop;
        }
    }

    private void Write(GameEventProgress progress)
    {
        _chips.Text = progress.ToString();
        _bar.Glide(progress.Share, GlideTime);
    }

    private void Fill(GameEventProgress progress)
    {
        Write(progress);
        _ring.ScaleTo(1.2f, HopTime, from: 0.6f).OwnedBy(this);
        _ring.FadeTo(0, HopTime, from: 1).OwnedBy(this);
        // The sine is 0 at both ends and 1 in the middle, so the icon swells to 1.16 and returns
        // to its normal size.
        Motions.To(0, 1, HopTime, share => RewardIcon.Scale = 1 + (0.16f * MathF.Sin(share * MathF.PI))).OwnedBy(this);
    }

    /// <summary>
    /// Starts from the present height, which lets a slide take over from one that was killed
    /// halfway.
    /// </summary>
    private Tween Slide(float height, Ease ease) => Motions.To(_body.Y, height, SlideTime, y => _body.Y = y).SetEase(ease).OwnedBy(this);
}
