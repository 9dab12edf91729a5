using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Player.Hud;

/// <summary>The player's rating, which can be pressed.</summary>
public sealed class RaitingValue : Button
{
    private static readonly ButtonStyle Counter =
        new ButtonStyle(Pictures.HudCounter, Pictures.HudCounter, Pictures.HudCounter) { Unit = 0.95f, Sinks = 4, FaceIsHigher = 0 }
            .Heard();

    private readonly Count _count = new() { Place = (42, 14, 142, 64) };

    public RaitingValue()
        : base(Counter, new Picture(Pictures.IconTrophy) { Place = (-38, 6, 80, 80) }) =>
        Face.Add(_count);

    /// <inheritdoc cref="CountedValue.IsWaiting"/>
    public bool IsWaiting
    {
        set => _count.IsWaiting = value;
    }

    private sealed class Count : CountedValue
    {
        [Inject] private readonly IPlayerModel _player = null!;

        protected override long Amount => _player.RaitingAmount.CurrentValue;

        protected override void Write(long amount) =>
            Text.SetText(StringFormatHelper.WriteGrouped(amount, stackalloc char[StringFormatHelper.LongestNumber]));
    }
}
