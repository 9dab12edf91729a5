using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Game.Monetisation.Shop;

/// <summary>How much of one thing the player has. While more of it is on its way, the number waits.</summary>
public sealed class GoodsCounter : Node
{
    private readonly ResourceType _type;
    private readonly long _onItsWay;
    private readonly Picture _icon;

    // No sum is so high that it would be shortened.
    private readonly AnimatedCounter _text = new()
    {
        Font = Fonts.Counter, ConvertToSuffixedFormat = true, ConvertFromValue = long.MaxValue,
    };

    [Inject] private readonly IPlayerModel _player = null!;
    [Inject] private readonly Live<IPetsModel> _pets = null!;
    private long _value;

    /// <param name="type">What is counted.</param>
    /// <param name="width">How wide it is, with the picture at its left end.</param>
    /// <param name="onItsWay">How much of it the player already has, but hasn't seen arrive yet.</param>
    public GoodsCounter(ResourceType type, float width, long onItsWay = 0)
    {
        (_type, _onItsWay) = (type, onItsWay);
        (Width, Height) = (width, 92);
        _text.Place = (88, 14, width - 110, 64);
        Children =
        [
            new Picture(Pictures.HudCounter) { Place = (38, 0, width - 38, 92), Unit = 0.95f },
            _icon = new Picture(type == ResourceType.Coins ? Pictures.IconCoin : RewardItemView.PictureOf(type)) { Place = (0, 4, 84, 84) },
            _text,
        ];
    }

    /// <summary>Where goods fly to.</summary>
    public Node Icon => _icon;

    public bool IsWaiting
    {
        get;
        set
        {
            field = value;
            Count();
        }
    }

    protected override void Created()
    {
        var amount = _type switch
        {
            ResourceType.Coins => _player.MoneyAmount,
            ResourceType.Energy => _player.EnergyAmount,
            ResourceType.Food => _pets.Value.CountFeed.Select(static count => (long)count),
            _ => _pets.Value.CountBoosters.Select(static count => (long)count),
        };
        amount.Subscribe(Follow).AddTo(Lifetime);
        Show(Math.Max(0, _value - _onItsWay));
    }

    private void Follow(long value)
    {
        _value = value;
        Count();
    }

    private void Count()
    {
        if (!IsWaiting && _text.Value != _value)
        {
            Show(_value);
        }
    }

    private void Show(long value)
    {
        long most = _player.MaxEnergy.CurrentValue;
        _text.FormatString = _type == ResourceType.Energy && value <= most
            ? string.Create(CultureInfo.InvariantCulture, $"{{0}}/{most}")
            : null;
        _text.Value = value;
    }
}
