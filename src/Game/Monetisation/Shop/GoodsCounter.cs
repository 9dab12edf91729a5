using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Game.Monetisation.Shop;

/// <summary>How many coins or how much energy the player has.</summary>
public sealed class GoodsCounter : Node
{
    private readonly ResourceType _type;

    // No sum is so high that it would be shortened.
    private readonly AnimatedCounter _text = new()
    {
        Font = Fonts.Counter, ConvertToSuffixedFormat = true, ConvertFromValue = long.MaxValue,
    };

    [Inject] private readonly IPlayerModel _player = null!;

    /// <param name="type">What is counted.</param>
    /// <param name="width">How wide it is, with the picture at its left end.</param>
    public GoodsCounter(ResourceType type, float width)
    {
        _type = type;
        _text.Place = (88, 14, width - 110, 64);
        Children =
        [
            new Picture(Pictures.HudCounter) { Place = (38, 0, width - 38, 92), Unit = 0.95f },
            new Picture(type == ResourceType.Coins ? Pictures.IconCoin : RewardItemView.PictureOf(type)) { Place = (0, 4, 84, 84) },
            _text,
        ];
    }

    protected override void Created() =>
        (_type == ResourceType.Coins ? _player.MoneyAmount : _player.EnergyAmount).DistinctUntilChanged().Subscribe(Show).AddTo(Lifetime);

    private void Show(long value)
    {
        long most = _player.MaxEnergy.CurrentValue;
        _text.FormatString = _type == ResourceType.Energy && value <= most
            ? string.Create(CultureInfo.InvariantCulture, $"{{0}}/{most}")
            : null;
        _text.Value = value;
    }
}
