using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using R3;

namespace HoardQuest.Game.LiveEvents.Calendar;

/// <summary>A mark on the way to the calendar, there while a present waits. It tells that a new day has begun.</summary>
public sealed class MarathonBadge : Picture
{
    private const float PopTime = 0.4f;

    [Inject] private readonly IMarathonService _marathon = null!;

    public MarathonBadge()
        : base(Pictures.HudBadge) =>
        (Scale, Children) = (0, [new Label("!") { Font = Fonts.Caption, Anchor = Anchor.Center, Y = 1 }]);

    protected override void Created() => _marathon.TimeOfNextUpdate
        .Select(_ => _marathon is { Enabled.CurrentValue: true, HasPresent: true })
        .DistinctUntilChanged()
        .Subscribe(waits => this.ScaleTo(waits ? 1 : 0, PopTime).SetEase(waits ? Ease.BackOut : Ease.QuadOut).OwnedBy(this))
        .AddTo(Lifetime);
}
