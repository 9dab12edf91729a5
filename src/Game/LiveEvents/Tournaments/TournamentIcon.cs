using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.LiveEvents.Icons;
using HoardQuest.Game.Slot;
using R3;

namespace HoardQuest.Game.LiveEvents.Tournaments;

/// <summary>A tournament's icon. In place of the time it shows how far the next prize is, and at the machine chips fly into it.</summary>
public sealed class TournamentIcon : LiveIcon, IEventBar
{
    private const float GlideTime = 0.6f;
    private const float HopTime = 0.25f;
    private const float StripWidth = 124;
    private const float PinWidth = 36;

    private readonly Bar _strip = new(Pictures.EventStrip, Pictures.EventStripFill, unit: 0.475f, inset: 17) { Place = (-4, 112, 140, 38) };
    private readonly Picture _next = new(Pictures.EventStepNext) { Place = (0, 90, PinWidth, 42) };
    private readonly Picture _main = new(Pictures.EventStepMain) { Place = (110, 90, PinWidth, 42) };

    public TournamentIcon(IGameEvent game, GameEventLook look, TournamentRating rating)
        : base(look.Icon, () => new PowerTournamentWindow(game, look, rating.Load(game.Id)))
    {
        Game = game;
        Children = [_strip, _next, _main];
        Show(GameEventProgress.At(game.Model, game.SeenChips));
    }

    public IGameEvent Game { get; }

    public Node Chip => this;

    public Node Prize => _main;

    public void Show(GameEventProgress progress)
    {
        _strip.Value = progress.Share;
        long boundary = progress.CurrentSteps.TakeWhile(step => step != progress.NextStep).Sum(static step => step.Condition)
            + (progress.NextStep?.Condition ?? 0);
        _next.Enabled = boundary < progress.Total;
        if (_next.Enabled)
        {
            _next.Place = (4 + (StripWidth * boundary / progress.Total) - (PinWidth / 2), 90, PinWidth, 42);
        }
    }

    public void Fill(GameEventProgress progress)
    {
        _strip.Glide(progress.Share, GlideTime);
        Motions.To(0, 1, HopTime, share => Scale = 1 + (0.12f * MathF.Sin(share * MathF.PI))).OwnedBy(this);
    }

    protected override void Created()
    {
        base.Created();
        if (FindAbove<SlotGameSkin>() is null)
        {
            Game.Progress.Subscribe(Show).AddTo(Lifetime);
        }
    }
}
