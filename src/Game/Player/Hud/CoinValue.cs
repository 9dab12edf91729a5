using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;

namespace HoardQuest.Game.Player.Hud;

/// <summary>The player's coins.</summary>
public sealed class CoinValue : Node
{
    [Inject] private readonly IPlayerModel _player = null!;

    public CoinValue() => Children = [TextValue];

    /// <summary>
    /// Holds a new balance back until the coins that fly to this counter begin to arrive. A count that is already running goes on.
    /// </summary>
    public bool IsWaiting { get; set; }

    // No sum is so high that it would be shortened.
    public AnimatedCounter TextValue { get; } = new()
    {
        Font = Fonts.Counter, Anchor = Anchor.Stretch, ConvertToSuffixedFormat = true, ConvertFromValue = long.MaxValue,
    };

    protected override void Created() => TextValue.Value = _player.MoneyAmount.CurrentValue;

    // Read once a frame, not at the change itself: the code that changes the balance may set IsWaiting right after it.
    protected override void Update()
    {
        long coins = _player.MoneyAmount.CurrentValue;
        if (!IsWaiting && coins != TextValue.Value)
        {
            TextValue.Value = coins;
        }
    }
}
