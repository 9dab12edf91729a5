/*
 * Runs the strip that opens over an icon while chips arrive. Receive unfolds it, flies the chips
 * and lets the bar glide as they land; Rest folds it away again, and CountUp moves the bar without
 * any flight. Show sets the bar and the prize marks for a settled state. Unfold and Rest share
 * _fold, and each kills the other's motion before starting its own, so the strip's width is driven
 * by one of them at a time.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.LiveEvents.Icons;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.LiveEvents.Tournaments;

/// <summary>
/// The strip on a tournament's icon. While chips fly into the icon at the machine, it lies over the time left and shows how far the next
/// prize is.
/// </summary>
public sealed class TournamentEventIconProgress : Node, IEventBar
{
    private const int MostChips = 9;
    private const float ChipsApart = 0.13f;
    private const float ChipSize = 1.25f * LiveIcon.Side;
    private const float LandedSize = 0.5f * LiveIcon.Side;
    private const float GlideTime = 0.6f;
    private const float TimeToSee = 0.2f;
    /// <summary>
    /// Counted from the start of Receive, not from the landing of the chips.
    /// </summary>
    private const float PrizeAfter = 3.5f;
    private const float HopTime = 0.25f;
    private const float FoldedWidth = 0.25f;
    private const float FoldTime = 0.5f;
    private const float FadeInTime = 0.3f;
    private const float FadeOutTime = 0.1f;
    private const float StripWidth = 168;
    private const float PinWidth = 36;
    private const float PinTime = 0.5f;

    private readonly GameEventIconRecord _look;
    private readonly Bar _bar = new(Pictures.EventStrip, Pictures.EventStripFill, unit: 0.6f, inset: 17) { Place = (0, 22, 184, 48) };
    private readonly Node _strip;
    private Motion? _fold;
    /// <summary>
    /// The chips at which the next prize falls due, as last shown. Zero means that nothing has been
    /// shown yet.
    /// </summary>
    private long _boundary;

    public TournamentEventIconProgress(IGameEvent game, GameEventIconRecord look)
    {
        (GameEvent, _look, Anchor) = (game, look, Anchor.Stretch);
        Children = [_strip = new Node { Place = (-26, 88, 184, 70), Enabled = false, Children = [_bar, Prize, MainPrize] }];
        Show(GameEventProgress.At(game.Model, game.SeenChips));
    }

    public IGameEvent GameEvent { get; }

    /// <summary>The mark for the next prize, if there are several on the way to the end of the bar.</summary>
    public Picture Prize { get; } = new(Pictures.EventStepNext) { Enabled = false };

    /// <summary>The mark at the end of the bar.</summary>
    public Picture MainPrize { get; } = new(Pictures.EventStepMain) { Place = (152, 0, PinWidth, 42) };

    /// <summary>
    /// While the strip is hidden the icon itself stands for the prize. Otherwise it is the next
    /// prize's mark, or the one at the end if no nearer prize is left.
    /// </summary>
    Node IEventBar.RewardIcon => !_strip.Enabled ? this : Prize.Enabled ? Prize : MainPrize;

    public void Show(GameEventProgress progress)
    {
        _bar.Glide(progress.Share, GlideTime);
        // Adds up the steps before the next one and then that step itself. With steps of 10, 20
        // and 30 and the second one next, the boundary is 10 + 20 = 30. With no next step all
        // conditions are added.
        long boundary = progress.CurrentSteps.TakeWhile(step => step != progress.NextStep).Sum(static step => step.Condition)
            + (progress.NextStep?.Condition ?? 0);
        // A boundary at the very end would lie under the main mark, so the nearer mark is hidden.
        Prize.Enabled = boundary < progress.Total;
        if (Prize.Enabled && boundary != _boundary)
        {
            // Centres the mark on its share of the strip: for 30 of 60 chips that is 8 + 84 - 18 =
            // 74. StripWidth comes first so that the division is done in floats.
            Prize.Place = (8 + (StripWidth * boundary / progress.Total) - (PinWidth / 2), 0, PinWidth, 42);
            // The first call comes from the constructor, where the mark should simply be there; it
            // pops up only when it moves on later.
            if (_boundary > 0)
            {
                Prize.ScaleTo(1, PinTime, from: 0).SetEase(Ease.BackOut).OwnedBy(this);
            }
        }

        _boundary = boundary;
        // The mark can be switched off from outside, as it is public. The next Show brings it back
        // with a pop.
        if (!MainPrize.Enabled)
        {
            MainPrize.Enabled = true;
            MainPrize.ScaleTo(1, PinTime, from: 0).SetEase(Ease.BackOut).OwnedBy(this);
        }
    }

    /// <summary>
    /// Expects the progress from before the gain, since the gain is added to it bit by bit as chips
    /// land.
    /// </summary>
    public async Task Receive(ChipFlight flight, GameEventProgress progress, long gain)
    {
        // Started before the strip unfolds, so this wait runs alongside the flight and doesn't add
        // to it.
        var prize = Motions.Sequence().Wait(PrizeAfter).OwnedBy(this);
        await Unfold();
        // A gain of 4 flies 4 chips and a gain of 250 flies 9. Taking the smaller number first
        // keeps the cast within an int.
        int count = (int)Math.Min(gain, MostChips);
        await flight.Fly(new(_look.Icon, count, ChipsApart, ChipSize, LandedSize), this, share =>
        {
            _bar.Glide(progress.Plus(gain * share).Share, GlideTime);
            // The sine rises from 0 to 1 and falls back, so the parent swells to 1.12 halfway and
            // ends at 1. This node must have a parent by the time chips land.
            Motions.To(0, 1, HopTime, hop => Parent!.Scale = 1 + (0.12f * MathF.Sin(hop * MathF.PI))).OwnedBy(this);
        });
        await Motions.Sequence().Wait(TimeToSee).OwnedBy(this);
        // Only a gain that exactly completes what was missing holds the caller until the prize's
        // time has come.
        if (gain == progress.MissingChips)
        {
            await prize;
        }
    }

    public Task CountUp(GameEventProgress progress, long gain)
    {
        _bar.Glide(progress.Plus(gain).Share, GlideTime);
        return Task.CompletedTask;
    }

    /// <summary>
    /// Only starts the folding; the returned task is already complete, so callers don't wait for
    /// it.
    /// </summary>
    public Task Rest()
    {
        _fold?.Kill();
        // The fade starts at 0.4 of the 0.5 seconds, so both end together. The strip is disabled
        // only then, or the folding wouldn't be seen.
        _fold = Motions.Sequence()
            .Append(Motions.To(1, FoldedWidth, FoldTime, Stretch).SetEase(Ease.BackIn))
            .Insert(FoldTime - FadeOutTime, _strip.FadeTo(0, FadeOutTime, from: 1))
            .OwnedBy(this)
            .OnComplete(() => _strip.Enabled = false);
        return Task.CompletedTask;
    }

    private async Task Unfold()
    {
        // The strip stays enabled while it folds, so that alone doesn't mean open. A motion still
        // under way goes on to the code below and is replaced.
        if (_strip.Enabled && _fold is null or { IsOver: true })
        {
            return;
        }

        _fold?.Kill();
        _strip.Enabled = true;
        _fold = Motions.Sequence()
            .Append(Motions.To(FoldedWidth, 1, FoldTime, Stretch).SetEase(Ease.BackOut))
            .Join(_strip.FadeTo(1, FadeInTime, from: 0))
            .OwnedBy(this);
        await _fold;
    }

    private void Stretch(float width) => _strip.Stretching = new Vector2(width, 1);
}
