/*
 * Sends coins from the middle of this node to the player's panel and times the panel's counter to
 * match their arrival. Play borrows the counter: CountWithCoins keeps its settings in
 * _countAsBefore, and they are put back by the last coin, by the next Play or when the node is
 * destroyed.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Slot.Effects;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>Won coins burst out of the wheel and fly to the player's counter, which counts from the first of them to the last.</summary>
public sealed class WheelFlyCoinEffManager : Node
{
    private const int Coins = 50;
    private const float BurstTime = 0.7f;
    private const float FlightTime = 0.9f;
    private const float Apart = 0.0135f;
    private const float FirstArrives = BurstTime + FlightTime;
    /// <summary>
    /// Between 50 coins lie 49 gaps: the first arrives after 0.7 + 0.9 = 1.6 seconds, the last
    /// about 0.66 seconds later, at 2.26.
    /// </summary>
    private const float EffectDuration = FirstArrives + ((Coins - 1) * Apart);

    private static readonly Place Area = (0, 0, Stage.Width, Stage.Height);

    private readonly Flight _coins = new(Pictures.FxCoin1, Pictures.FxCoin2, Pictures.FxCoin3, Pictures.FxCoin4)
    {
        Place = Area,
        BurstTime = BurstTime,
        FlightTime = FlightTime,
        Apart = Apart,
        Spread = 430,
        PictureWidth = 104,
    };

    [Inject] private readonly Stage _stage = null!;
    private FlightsOverPanel? _overPanel;
    private Action? _countAsBefore;

    public WheelFlyCoinEffManager()
    {
        Anchor = Anchor.Stretch;
        Touchable = false;
        Children = [_coins];
    }

    public void Play()
    {
        // Without a panel the coins have no target, so nothing flies and no counter is touched.
        if (_stage.Find<PlayerPanel>() is not { } panel)
        {
            return;
        }

        _overPanel ??= panel.Flights.Add(new FlightsOverPanel((_coins, Area)));
        CountWithCoins(panel.CoinValue.TextValue);
        _coins.Fly(Coins, ToWindow(Rectangle.Center), panel.Coins, isLast =>
        {
            panel.Coins.Pop();
            if (isLast)
            {
                CountAsBefore();
            }
        });
    }

    protected override void Destroyed()
    {
        CountAsBefore();
        _overPanel?.Destroy();
    }

    private void CountWithCoins(AnimatedCounter counter)
    {
        // Play may come again while coins are still in the air. Restoring first makes sure that
        // the values saved below are the counter's own and not those of the last flight.
        CountAsBefore();
        var before = (counter.NeedPulseCount, counter.WaitBeforeAnimation);
        _countAsBefore = () => (counter.NeedPulseCount, counter.WaitBeforeAnimation) = before;
        // As many whole pulses as fit between the first coin and the last.
        counter.NeedPulseCount = (int)((EffectDuration - FirstArrives) / AnimatedCounter.PulseTime);
        counter.WaitBeforeAnimation = FirstArrives;
    }

    private void CountAsBefore()
    {
        _countAsBefore?.Invoke();
        // Makes a further call do nothing, so destroying the node after the last coin doesn't
        // overwrite what the counter has been given since.
        _countAsBefore = null;
    }
}
