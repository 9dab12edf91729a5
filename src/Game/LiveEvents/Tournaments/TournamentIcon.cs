/*
 * Combines the icon itself with the strip that shows chips arriving. Receive and CountUp both move
 * the bar through Glide and complete only when it has had time to fill, while Show sets it at
 * once. Unfold and Rest take turns with _fold, and Glide keeps its motion in _glide; each kills
 * the running motion first, so that two never pull at the same value. Opening the icon builds a
 * PowerTournamentWindow through the factory given to the base.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.LiveEvents.Icons;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.LiveEvents.Tournaments;

/// <summary>
/// A tournament's icon. While chips fly into it at the machine, a strip lies over the time left and shows how far the next prize is.
/// </summary>
public sealed class TournamentIcon : LiveIcon, IEventBar
{
    private const int MostChips = 9;
    private const float ChipsApart = 0.13f;
    private const float ChipSize = 1.25f * Side;
    private const float LandedSize = 0.5f * Side;
    private const float GlideTime = 0.6f;
    private const float TimeToSee = 0.2f;
    private const float HopTime = 0.25f;
    private const float FoldedWidth = 0.25f;
    private const float FoldTime = 0.5f;
    private const float FadeInTime = 0.3f;
    private const float FadeOutTime = 0.1f;
    private const float StripWidth = 168;
    private const float PinWidth = 36;
    private const float PinTime = 0.5f;

    private readonly GameEventLook _look;
    private readonly Bar _bar = new(Pictures.EventStrip, Pictures.EventStripFill, unit: 0.6f, inset: 17) { Place = (0, 22, 184, 48) };
    private readonly Picture _next = new(Pictures.EventStepNext) { Enabled = false };
    private readonly Picture _main = new(Pictures.EventStepMain) { Place = (152, 0, PinWidth, 42) };
    private readonly Node _strip;
    private Motion? _fold;
    private Motion? _glide;
    /// <summary>
    /// Remembers the last boundary so that Show can tell whether the next prize's mark has to move;
    /// zero before the first call.
    /// </summary>
    private long _boundary;

    /// <summary>
    /// The ranking is requested inside the factory, so it is loaded when a window is made and not
    /// when the icon is.
    /// </summary>
    public TournamentIcon(IGameEvent game, GameEventLook look, TournamentRating rating)
        : base(look.Icon, () => new PowerTournamentWindow(game, look, rating.Load(game.Id)), game.EventTimesLeft)
    {
        (Game, _look) = (game, look);
        Children = [_strip = new Node { Place = (-26, 88, 184, 70), Enabled = false, Children = [_bar, _next, _main] }];
        Show(GameEventProgress.At(game.Model, game.SeenChips));
    }

    public IGameEvent Game { get; }

    /// <summary>
    /// A hidden strip can't be a target, so the icon takes its place.
    /// </summary>
    public Node Prize => _strip.Enabled ? _main : this;

    public void Show(GameEventProgress progress)
    {
        // Jumps to the value without a glide, so the bar is right as soon as the icon is built.
        _bar.Value = progress.Share;
        // The boundary is the sum of the steps up to and including the next. With steps of 5 and
        // 15 and the first one next, it is 5.
        long boundary = progress.CurrentSteps.TakeWhile(step => step != progress.NextStep).Sum(static step => step.Condition)
            + (progress.NextStep?.Condition ?? 0);
        // At the end of the bar _main already marks the prize.
        _next.Enabled = boundary < progress.Total;
        if (_next.Enabled && boundary != _boundary)
        {
            // For 5 of 20 chips the mark's left edge is 8 + 42 - 18 = 32, which puts its middle at
            // 50.
            _next.Place = (8 + (StripWidth * boundary / progress.Total) - (PinWidth / 2), 0, PinWidth, 42);
            // Keeps the mark still on the constructor's call, when no earlier boundary exists.
            if (_boundary > 0)
            {
                _next.ScaleTo(1, PinTime, from: 0).SetEase(Ease.BackOut).OwnedBy(this);
            }
        }

        _boundary = boundary;
    }

    public async Task Receive(ChipFlight flight, GameEventProgress progress, long gain)
    {
        // Waits until the strip is open, so that no chip lands before the bar can be seen.
        await Unfold();
        int count = (int)Math.Min(gain, MostChips);
        await flight.Fly(new(_look.Icon, count, ChipsApart, ChipSize, LandedSize), this, share =>
        {
            // Always reckoned from the progress passed in, not from the bar, so landings don't add
            // up rounding errors: half of a gain of 10 shows 5 more.
            Glide(progress.Plus(gain * share));
            // One hop per landing, up to 1.12 of the size and back to 1.
            Motions.To(0, 1, HopTime, hop => Scale = 1 + (0.12f * MathF.Sin(hop * MathF.PI))).OwnedBy(this);
        });
        await TimeToFill();
    }

    public Task CountUp(GameEventProgress progress, long gain)
    {
        Glide(progress.Plus(gain));
        // The caller waits as long as after a flight, though the strip isn't unfolded here.
        return TimeToFill();
    }

    public void Rest()
    {
        // An unfolding still under way would fight with the folding over the strip's width.
        _fold?.Kill();
        _fold = Motions.Sequence()
            .Append(Motions.To(1, FoldedWidth, FoldTime, Stretch).SetEase(Ease.BackIn))
            .Insert(FoldTime - FadeOutTime, _strip.FadeTo(0, FadeOutTime, from: 1))
            .OwnedBy(this)
            .OnComplete(() => _strip.Enabled = false);
    }

    private async Task Unfold()
    {
        // Leaves an open strip alone. One that is still moving counts as not open, even if
        // enabled, and is unfolded anew.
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

    private void Glide(GameEventProgress progress)
    {
        // Chips land 0.13 seconds apart but a glide takes 0.6, so landings overlap. Each new glide
        // starts from where the bar is now, and the bar doesn't jump.
        _glide?.Kill();
        _glide = Motions.To(_bar.Value, progress.Share, GlideTime, share => _bar.Value = share).SetEase(Ease.CubicOut).OwnedBy(this);
    }

    /// <summary>
    /// Covers the last glide and a moment to look at it, 0.8 seconds together.
    /// </summary>
    private async Task TimeToFill() => await Motions.Sequence().Wait(GlideTime + TimeToSee).OwnedBy(this);
}
