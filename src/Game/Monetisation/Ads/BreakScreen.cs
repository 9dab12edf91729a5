/*
 * Covers the screen with a countdown and reports once whether the player stayed to its end. The
 * constructor builds the picture, the optional row with the promised reward and the skip button;
 * Created starts the fade and a sequence that calls Count each second. Both the last Count and the
 * button lead to End, where _isOver lets the first of them win. A listener should subscribe to
 * Ended before the screen is added to the stage, as TeaBreak does.
 */
using System.Globalization;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.Monetisation.Store;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Monetisation.Ads;

/// <summary>A few seconds of the pets' tea party, counted down on the moon. A player who leaves early gets nothing.</summary>
public sealed class BreakScreen : Node
{
    /// <summary>
    /// Serves as the first number shown and as the number of loops, so the last Count reaches
    /// exactly zero.
    /// </summary>
    public const int Seconds = 12;

    private const float FadeTime = 0.25f;

    private readonly GlyphNumber _seconds = new(150) { Anchor = Anchor.TopLeft, Position = new(480, -330) };
    private int _left = Seconds;
    private bool _isOver;

    public BreakScreen(RewardItem? promise)
    {
        (Anchor, Order, TakesTouch) = (Anchor.Stretch, Till.StoreOrder, true);
        _seconds.Text = _left.ToString(CultureInfo.InvariantCulture);
        Node panel = new()
        {
            Anchor = Anchor.Stretch,
            Children =
            [
                new Picture(Pictures.ShopBreak) { Place = (60, 330, 960, 1120), Children = [_seconds] },
                new Picture(Pictures.WindowCushion) { Place = (130, 230, 820, 186), Unit = 1.094f },
                new Label(Texts.AdsTitle) { Font = Fonts.Title, FontSize = 68, Place = (260, 258, 560, 100) },
            ],
        };
        if (promise is { } reward)
        {
            panel.Children =
            [
                new Picture(Pictures.HudCounter) { Place = (330, 1490, 420, 110), Unit = 1.14f },
                new Picture(reward.Type == ResourceType.Coins ? Pictures.IconCoin : RewardItemView.PictureOf(reward.Type))
                {
                    Place = (290, 1484, 120, 120),
                },
                new Label("+" + Goods.TextOf(reward)) { Font = Fonts.Counter, FontSize = 60, Place = (420, 1500, 280, 90) },
            ];
        }

        // The reward row reaches down to 1484 + 120 = 1604, so with a promise the button moves
        // from 1540 to 1680 to stay clear of it.
        float exit = promise is null ? 1540 : 1680;
        panel.Add(new Button(Buttons.Red.Small(), Texts.AdsSkip) { Place = (290, exit, 500, 110), Pressed = () => End(false) });
        Children = [new ColorRect(Inks.Dim) { Anchor = Anchor.Stretch }, panel];
    }

    /// <summary>Raised once, with true if the player has stayed to the end.</summary>
    public event Action<bool>? Ended;

    protected override void Created()
    {
        this.FadeTo(1, FadeTime, from: 0).OwnedBy(this).SetRealTime();
        // The wait comes before the call, so 12 stands for a full second and zero is reached after
        // 12 seconds.
        Motions.Sequence().Wait(1).Call(Count).SetLoops(Seconds).OwnedBy(this).SetRealTime();
    }

    private void Count()
    {
        _left--;
        _seconds.Text = _left.ToString(CultureInfo.InvariantCulture);
        _seconds.ScaleTo(1, 0.2f, from: 1.2f).OwnedBy(this).SetRealTime();
        if (_left == 0)
        {
            End(true);
        }
    }

    private void End(bool isSeen)
    {
        // The countdown can still tick during the fade. A player who skips just before the last
        // tick has already been reported with false, and the tick's End(true) stops here.
        if (_isOver)
        {
            return;
        }

        _isOver = true;
        Touchable = false;
        this.FadeTo(0, FadeTime).OwnedBy(this).SetRealTime().OnComplete(Destroy);
        // Listeners are told when the fade begins, not when the screen is gone, so they may run
        // while it is still partly visible.
        Ended?.Invoke(isSeen);
    }
}
