using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;

namespace HoardQuest.Game.Player.Hud;

/// <summary>The player's coins, counted up or down to every new value.</summary>
public sealed class CoinValue : Node
{
    private readonly Label _text = new("") { Font = Fonts.Counter, Anchor = Anchor.Stretch };
    [Inject] private readonly IPlayerModel _player = null!;
    private Motion? _counting;
    private long _goal;
    private long _shown;

    public CoinValue()
    {
        Children = [_text];
    }

    /// <summary>While coins are on their way to it, the number waits for the first of them. What has arrived before is counted to its end.</summary>
    public bool IsWaiting { get; set; }

    protected override void Created()
    {
        _goal = _player.MoneyAmount.CurrentValue;
        Show(_goal);
    }

    // Not at once: whoever changes the balance may still say that the coins have yet to fly.
    protected override void Update()
    {
        long coins = _player.MoneyAmount.CurrentValue;
        if (IsWaiting || coins == _goal)
        {
            return;
        }

        if (coins > _shown)
        {
            _text.Pop();
        }

        _goal = coins;
        _counting?.Kill();
        _counting = Motions.Count(_shown, coins, Show).OwnedBy(this);
    }

    private void Show(long coins)
    {
        _shown = coins;
        _text.SetText(StringFormatHelper.WriteGrouped(coins, stackalloc char[StringFormatHelper.LongestNumber]));
    }
}
