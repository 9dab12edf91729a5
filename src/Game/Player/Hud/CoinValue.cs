using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using R3;

namespace HoardQuest.Game.Player.Hud;

/// <summary>The player's coins, counted up or down to every new value.</summary>
public sealed class CoinValue : Node
{
    private readonly Label _text = new("") { Font = Fonts.Counter, Anchor = Anchor.Stretch };
    [Inject] private readonly IPlayerModel _player = null!;
    private Motion? _counting;
    private long _shown;

    public CoinValue()
    {
        Children = [_text];
    }

    /// <summary>While coins are on their way to it, the number waits for the first of them.</summary>
    public bool IsWaiting
    {
        get;
        set
        {
            field = value;
            _counting?.Kill();
            Count(_player.MoneyAmount.CurrentValue);
        }
    }

    protected override void Created()
    {
        Show(_player.MoneyAmount.CurrentValue);
        _player.MoneyAmount.Subscribe(Count).AddTo(Lifetime);
    }

    private void Count(long coins)
    {
        if (IsWaiting)
        {
            return;
        }

        long from = _shown;
        if (coins > from)
        {
            _text.Pop();
        }

        _counting?.Kill();
        _counting = Motions.Count(from, coins, Show).OwnedBy(this);
    }

    private void Show(long coins)
    {
        _shown = coins;
        _text.SetText(StringFormatHelper.WriteGrouped(coins, stackalloc char[StringFormatHelper.LongestNumber]));
    }
}
