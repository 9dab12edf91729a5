using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Game.Rewards;

/// <summary>
/// A gift that shines in the night. Its goods pop up one after the other, and what is taken flies to the player's counters.
/// </summary>
public abstract class GiftWindow<T> : SpotlightWindow<T>
{
    private const float GoodsApart = 0.15f;
    private const float GoodsTime = 0.25f;
    private const float BreathTime = 0.8f;

    private readonly List<(RewardItem Reward, Node View)> _goods = [];
    private readonly SerialDisposable _hold = new();
    [Inject] private readonly Stage _stage = null!;
    private PlayerPanel? _counters;
    private bool _isPaying;

    /// <param name="lightHeight">How far below the upper edge the light comes from.</param>
    /// <param name="caption">What the button says.</param>
    /// <param name="button">Where it is.</param>
    /// <param name="glory">The colours of the moment, if not those of gifts.</param>
    protected GiftWindow(float lightHeight, TextKey caption, Place button, Glory? glory = null)
        : base(glory ?? Glory.Gift, lightHeight) =>
        CollectButton = new Button(Buttons.Green.Large(), caption) { Place = button, Pressed = () => Collect().Forget() };

    public Button CollectButton { get; }

    /// <summary>The goods, side by side.</summary>
    protected Row Goods { get; } = new() { Spacing = 24 };

    /// <summary>Claims the gift from the server, unless it has been paid already.</summary>
    /// <returns>Whether the goods are the player's now. If not, the window closes and hands nothing over.</returns>
    protected abstract Task<bool> Claim();

    /// <summary>A title on a ribbon.</summary>
    protected static Node Ribbon(TextKey title, Place place, float fontSize)
    {
        Label word = new(title)
        {
            Font = Fonts.Title, FontSize = fontSize,
            Width = 0.61f * place.Width, Height = fontSize * 1.3f, Y = 0.05f * place.Height,
        };
        return new Picture(Pictures.WindowRibbon) { Place = place, Unit = place.Height / 170, Children = [word] };
    }

    protected void Offer(RewardItem reward, float width, float height, bool isShort = false) =>
        Offer(reward, new RewardItemView(reward, width, height, GoodsPictures.Of(reward), isShort));

    /// <summary>Offers something that is shown in a way of its own.</summary>
    protected void Offer(RewardItem reward, Node view)
    {
        _goods.Add((reward, view));
        Goods.Add(view);
    }

    /// <summary>Raises the counters above this window, so that the player sees what is added to them.</summary>
    /// <param name="wasCovered">Whether this window has hidden them until now.</param>
    protected void ShowCounters(bool wasCovered = false)
    {
        _counters = _stage.Find<PlayerPanel>();
        bool hasEnergy = _goods.Exists(static goods => goods.Reward.Type == ResourceType.Energy);
        _hold.Disposable = _counters?.RiseAbove((Order ?? 0) + 1, hasEnergy, wasCovered);
    }

    protected override void Begin()
    {
        foreach (var (place, view) in Goods.Children.OfType<RewardItemView>().Index())
        {
            view.Scale = 0;
            Motions.Sequence().Wait(GoodsApart * (place + 1)).Call(view.CountUp).Append(Pop(view, GoodsTime)).OwnedBy(view);
        }

        Breathe();
    }

    /// <summary>Draws the eye to the button.</summary>
    protected void Breathe() => CollectButton.ScaleTo(1.04f, BreathTime, from: 1)
        .SetEase(Ease.SineInOut).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(CollectButton);

    // The window stays until the last coin has arrived, so that what comes next waits for it.
    protected override void Update()
    {
        if (_isPaying && _counters is not { Exists: true, IsReceiving: true })
        {
            Close();
        }
    }

    protected override void Destroyed()
    {
        _hold.Dispose();
        base.Destroyed();
    }

    protected virtual async Task Collect()
    {
        if (!CollectButton.Interactable)
        {
            return;
        }

        CollectButton.Interactable = false;

        // The new balances may be known before the goods arrive.
        _counters = _stage.Find<PlayerPanel>();
        _hold.Disposable = _counters?.AwaitGoods();
        bool isPaid = false;
        try
        {
            isPaid = await Claim();
        }
        finally
        {
            if (isPaid)
            {
                Carry();
            }
            else
            {
                Close();
            }
        }
    }

    private void Carry()
    {
        if (_counters is not { Exists: true } panel || !this.IsActiveOrActivated)
        {
            Close();
            return;
        }

        ShowCounters(wasCovered: true);
        foreach (var (reward, view) in _goods)
        {
            // Coins and energy come out from behind the plate, so that its amount stays in sight.
            view.Order = panel.Order + 1;
            panel.Fly(reward, view.ToWindow(view.Rectangle.Center));
        }

        CollectButton.FadeTo(0, 0.15f).OwnedBy(this);
        _isPaying = true;
    }
}
