using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Monetisation.Shop;

/// <summary>What the player has bought bursts onto the screen and flies to where it belongs.</summary>
public sealed class PackReceivedWindow : SpotlightWindow<PackReceivedWindow>
{
    private const float LightHeight = 920;
    private const float PopTime = 0.3f;
    private const float LookTime = 0.7f;
    private const float ArrivalTime = 1.3f;
    private const int Flyers = 12;

    /// <summary>Where the middles of one, two and three things are, and how large they are.</summary>
    private static readonly (Vector2 Middle, float Size)[][] Places =
    [
        [(new(540, 870), 460)],
        [(new(290, 860), 330), (new(790, 860), 330)],
        [(new(210, 960), 330), (new(540, 700), 330), (new(870, 960), 330)],
    ];

    private readonly RewardItem[] _goods;
    private readonly Node[] _prizes;
    private readonly GlyphNumber[] _sums;
    private readonly Node _flights = new() { Anchor = Anchor.Stretch };
    private readonly ShopPlate _plate;
    private readonly CoinMountain _hoard = new();
    private readonly Node _show;
    private readonly Node _amounts;
    [Inject] private readonly IAudioManager _audioManager = null!;
    private bool _hasSent;

    public PackReceivedWindow(params RewardItem[] goods)
        : base(Glory.Prize, LightHeight)
    {
        _goods = goods;
        var places = PrizeRows.Of(goods.Length, Places, top: 640, step: 460, largest: 330);
        _prizes = [.. goods.Select((item, i) => new Picture(GoodsPictures.LargeOf(item)) { Place = PlaceOf(places[i].Middle, places[i].Size), Scale = 0 })];
        _sums = [.. goods.Select((item, i) => SumOf(item, places[i].Middle, places[i].Size))];
        var second = _goods.Select(static item => item.Type).FirstOrDefault(static type => type is ResourceType.Food or ResourceType.Experience, ResourceType.Energy);
        _plate = new ShopPlate(second, () => Close(), type => _goods.Where(item => item.Type == type).Sum(static item => item.Amount));
        _show = new Node
        {
            Anchor = Anchor.Stretch,
            Children =
            [
                new Picture(Pictures.FxParty) { Place = (0, 140, 1080, 1080) },
                new Picture(Pictures.SymbolGlow) { Place = (230, 560, 620, 620) },
                .. _prizes,
            ],
        };
        _amounts = new Node { Anchor = Anchor.Stretch, Children = _sums };
        _hoard.Enabled = goods.Any(static item => item.Type == ResourceType.Coins);
        Add(_hoard);
        Add(_show);
        Add(_plate);
        Add(_flights);
        Add(_amounts);
    }

    protected override void Begin()
    {
        _audioManager.PlaySound(Sounds.PurchaseArrives);
        if (_hoard.Enabled)
        {
            _hoard.Cheer(isAside: true);
        }

        var show = Motions.Sequence().OwnedBy(this);
        foreach (var prize in _prizes)
        {
            show.Join(prize.ScaleTo(1, PopTime, from: 0.4f).SetEase(Ease.BackOut));
        }

        foreach (var sum in _sums)
        {
            sum.Pop();
        }

        show.Wait(LookTime - PopTime).Call(Send).Wait(ArrivalTime).Call(() => Close());
    }

    // A touch lets the goods go at once, and a second one doesn't wait for them.
    protected override void Touched(in TouchEvent touch)
    {
        if (!touch.IsClick)
        {
            return;
        }

        if (_hasSent)
        {
            Close();
        }
        else
        {
            Send();
        }
    }

    private static Place PlaceOf(Vector2 middle, float size) => (middle.X - (size / 2), middle.Y - (size / 2), size, size);

    private static GlyphNumber SumOf(RewardItem item, Vector2 middle, float size)
    {
        float height = size > 400 ? 170 : 110;
        return new GlyphNumber(height)
        {
            Anchor = Anchor.TopLeft,
            Position = new Vector2(middle.X, -(middle.Y + (size / 2) + (height * 0.62f))),
            Text = "+" + Goods.TextOf(item),
            Enabled = item.ChestId is null,
        };
    }

    private void Send()
    {
        if (_hasSent)
        {
            return;
        }

        _hasSent = true;
        for (int i = 0; i < _goods.Length; i++)
        {
            if (_plate.CounterOf(_goods[i].Type) is { } counter)
            {
                Flight flight = _flights.Add(new Flight(FlyersOf(_goods[i].Type)) { Spread = 260 });
                flight.Fly(Flyers, _prizes[i].ToWindow(Vector2.Zero), counter.Icon, _ => counter.IsWaiting = false);
            }
        }

        foreach (var part in (Node[])[_show, _amounts])
        {
            part.FadeTo(0, 0.25f).SetDelay(0.3f).OwnedBy(this);
        }
    }

    private static PictureId[] FlyersOf(ResourceType type) => type == ResourceType.Coins
        ? [Pictures.FxCoin1, Pictures.FxCoin2, Pictures.FxCoin3, Pictures.FxCoin4]
        : [RewardItemView.PictureOf(type)];
}
