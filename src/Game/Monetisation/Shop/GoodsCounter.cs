using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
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
    private readonly Label _text = new("") { Font = Fonts.Counter };
    [Inject] private readonly IPlayerModel _player = null!;
    [Inject] private readonly Live<IPetsModel> _pets = null!;
    private Motion? _counting;
    private long _shown;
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
            if (field != value)
            {
                field = value;
                Count();
            }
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
    }

    private void Follow(long value)
    {
        bool isFirst = _text.Text.Length == 0;
        _value = value;
        if (isFirst)
        {
            Show(Math.Max(0, value - _onItsWay));
        }
        else
        {
            Count();
        }
    }

    private void Count()
    {
        if (IsWaiting || _shown == _value)
        {
            return;
        }

        _counting?.Kill();
        _counting = Motions.Count(_shown, _value, Show).SetEase(Ease.QuadOut).OwnedBy(this);
    }

    private void Show(long value)
    {
        _shown = value;
        _text.Text = _type == ResourceType.Energy && value <= _player.MaxEnergy.CurrentValue
            ? string.Create(CultureInfo.InvariantCulture, $"{value}/{_player.MaxEnergy.CurrentValue}")
            : StringFormatHelper.ConvertValueToThousedFormat(value);
    }
}
