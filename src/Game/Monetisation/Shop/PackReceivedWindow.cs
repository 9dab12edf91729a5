using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Monetisation.Shop;

/// <summary>Shows goods that the player has just got: they burst out of a chest and fly to their counters.</summary>
public sealed class PackReceivedWindow : SpotlightWindow<PackReceivedWindow>
{
    private const float LightHeight = 920;
    private const float PopTime = 0.3f;
    private const float LookTime = 0.7f;
    private const float ArrivalTime = 1.6f;
    private const float TimeToRead = 0.5f;
    private const float FlyTime = 0.3f;
    private const float ShrinkTime = 0.3f;

    /// <summary>A chest's window takes so long to cover the screen.</summary>
    private const float FadeBehindChest = 0.5f;

    private const int Flyers = 12;

    /// <summary>They arrive for as long as the counter takes to count them.</summary>
    private const float FlyersApart = 0.07f;

    private const float SumsTop = 500;
    private const float SumsApart = 330;
    private const float IconSize = 130;
    private const int FinestChest = 3;

    // How deep the chest stands in the coins.
    private const float IntoCoins = 70;

    /// <summary>
    /// Where the middles of one, two and three things are, and how large they are. They form one group, with the first in front.
    /// </summary>
    private static readonly (Vector2 Middle, float Size)[][] Places =
    [
        [(new(540, 1160), 480)],
        [(new(420, 1150), 500), (new(680, 1160), 460)],
        [(new(410, 1190), 400), (new(680, 1190), 400), (new(545, 1040), 440)],
    ];

    // The goods come out of the chest behind its front, and in front of its lid.
    private static readonly Vector2 Mouth = new(540, -1370);
    private static readonly string[] PartsBehind = ["shadow", "halo-on", "glow-on", "lid-open", "inside", "stars-1", "stars-2"];

    private readonly RewardItem[] _goods;
    private readonly bool _leadsToChest;
    private readonly Figure _chest;
    private readonly Figure _front;
    private readonly Node[] _prizes;
    private readonly GlyphNumber[] _sums;
    private readonly Node _flights = new() { Anchor = Anchor.Stretch };
    private readonly ShopPlate _plate;
    private readonly CoinMountain _hoard = new();
    private readonly Picture _podium = new(Pictures.PrizePodium) { Place = (100, 1500, 880, 300) };
    private readonly Node _pile;
    [Inject] private readonly IAudioManager _audioManager = null!;
    private bool _hasSent;

    public PackReceivedWindow(params RewardItem[] goods)
        : base(Glory.Prize, LightHeight)
    {
        // A chest among the goods is what the others burst out of.
        _goods = [.. goods.Where(static item => item.ChestId is null)];
        _leadsToChest = _goods.Length < goods.Length;
        int chest = goods.Except(_goods).Select(static item => item.Type - ResourceType.WoodenChest + 1).FirstOrDefault(FinestChest);
        (_chest, _front) = (ChestWindow.FindChest(chest)!, ChestWindow.FindChest(chest)!);
        (_chest.Y, _front.Y) = (_chest.Y - IntoCoins, _front.Y - IntoCoins);
        var places = PrizeRows.Of(_goods.Length, Places, top: 640, step: 330, largest: 330);
        _prizes = [.. _goods.Select((item, i) => new Picture(GoodsPictures.LargeOf(item))
        {
            Place = PlaceOf(places[i].Middle, places[i].Size), Scale = 0,
        })];
        _sums = [.. goods.Select((item, i) => SumOf(item, i - ((goods.Length - 1) / 2f), goods.Length))];
        var second = _goods.Select(static item => item.Type)
            .FirstOrDefault(static type => type is ResourceType.Food or ResourceType.Experience, ResourceType.Energy);
        _plate = new ShopPlate(second, Leave, CountEarly) { IsWaiting = true };
        _pile = new Node
        {
            Anchor = Anchor.Stretch,
            Children = [_chest, new Picture(Pictures.SymbolGlow) { Place = (140, 560, 800, 800), Light = 1 }, .. _prizes.Reverse(), _front],
        };
        _hoard.Enabled = goods.Any(static item => item.Type == ResourceType.Coins);
        _podium.Enabled = !_hoard.Enabled;
        FadesAsOne = true;
        Children = [new Picture(Pictures.FxParty) { Place = (0, 140, 1080, 1080) }, _podium, _pile, _hoard, _plate, _flights, .. _sums];
    }

    /// <summary>The goods set off for their counters.</summary>
    public event Action? Sent;

    // Waits longer for the pictures: goods without their chest would hang in the air.
    protected override float Patience => 10;

    protected override float FadeTime =>
        _leadsToChest && ActivatableState == ActivatableState.ToInactive ? FadeBehindChest : base.FadeTime;

    protected override void Begin()
    {
        _audioManager.PlaySound(Sounds.PurchaseArrives);
        if (_hoard.Enabled)
        {
            _hoard.Cheer(isAside: true);
        }

        foreach (var player in (FigurePlayer[])[_chest.Player, _front.Player])
        {
            player.Play("open", blend: 0, speed: 2);
            player.Queue("loop");
        }

        foreach (string part in PartsBehind)
        {
            _front.Player.Show(_front.Player.Part(part), false);
        }

        var show = Motions.Sequence().OwnedBy(this);
        foreach (var prize in _prizes)
        {
            var rest = prize.Position;
            show.Join(prize.ScaleTo(1, PopTime, from: 0.4f).SetEase(Ease.BackOut));
            show.Join(Motions.To(Mouth, rest, PopTime, place => prize.Position = place));
        }

        foreach (var sum in _sums)
        {
            sum.Enabled = true;
            sum.Pop();
        }

        // Coins and energy can still be read when this window is gone.
        float timeToRead = _goods.Any(item => CountEarly(item.Type) > 0) ? TimeToRead : 0;
        show.Wait(LookTime - PopTime).Call(Send).Wait(ArrivalTime + timeToRead).Call(() => Close());
    }

    // The first click sends the goods off, and the second closes the window without waiting for them.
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

    /// <summary>All amounts stand in one row, each below what it counts unless it is alone.</summary>
    private static GlyphNumber SumOf(RewardItem item, float place, int count)
    {
        GlyphNumber sum = new(count == 1 ? 190 : 126)
        {
            Anchor = Anchor.TopLeft, Position = new Vector2(540 + (place * MathF.Min(SumsApart, 1000f / count)), -SumsTop),
            Text = "+" + Goods.TextOf(item), Enabled = false,
        };
        if (count > 1)
        {
            sum.Add(new Picture(RewardItemView.PictureOf(item.Type)) { Width = IconSize, Height = IconSize, Y = IconSize });
        }

        return sum;
    }

    // Treats and experience are among the pets' supplies before the player sees them arrive.
    private long CountEarly(ResourceType type) => type is ResourceType.Food or ResourceType.Experience ? _goods.AmountOf(type) : 0;

    private void Leave()
    {
        Send();
        Close();
    }

    private void Send()
    {
        if (_hasSent)
        {
            return;
        }

        _hasSent = true;
        Sent?.Invoke();
        for (int i = 0; i < _goods.Length; i++)
        {
            if (_plate.CounterOf(_goods[i].Type) is { } counter)
            {
                var flight = _flights.Add(new Flight(FlyersOf(_goods[i].Type)) { Spread = 260, Apart = FlyersApart });
                flight.Fly(Flyers, _prizes[i].ToWindow(Vector2.Zero), counter.Icon, _ => counter.IsWaiting = false);
            }
        }

        // The empty chest and the amounts shrink away.
        foreach (var part in (Node[])[_pile, .. _sums])
        {
            part.ScaleTo(0, ShrinkTime).SetEase(Ease.BackIn).SetDelay(FlyTime).OwnedBy(this);
        }
    }

    private static PictureId[] FlyersOf(ResourceType type) => type == ResourceType.Coins
        ? [Pictures.FxCoin1, Pictures.FxCoin2, Pictures.FxCoin3, Pictures.FxCoin4]
        : [RewardItemView.PictureOf(type)];
}
