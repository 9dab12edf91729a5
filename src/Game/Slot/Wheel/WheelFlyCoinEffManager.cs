using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Slot.Effects;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>Won coins burst out of the wheel and fly to the player's counter, which starts to count when the first is there.</summary>
public sealed class WheelFlyCoinEffManager : Node
{
    private const int Coins = 50;

    private static readonly Place Area = (0, 0, Stage.Width, Stage.Height);

    private readonly Flight _coins = new(Pictures.FxCoin1, Pictures.FxCoin2, Pictures.FxCoin3, Pictures.FxCoin4)
    {
        Place = Area,
        BurstTime = 0.7f,
        FlightTime = 0.9f,
        Apart = 0.012f,
        Spread = 430,
        PictureWidth = 104,
    };

    [Inject] private readonly Stage _stage = null!;
    private FlightsOverPanel? _overPanel;
    private CoinValue? _awaiting;

    public WheelFlyCoinEffManager()
    {
        Anchor = Anchor.Stretch;
        Touchable = false;
        Children = [_coins];
    }

    public void Play()
    {
        if (_stage.Find<PlayerPanel>() is not { } panel)
        {
            return;
        }

        _overPanel ??= panel.Flights.Add(new FlightsOverPanel((_coins, Area)));
        _awaiting = panel.CoinValue;
        _awaiting.IsWaiting = true;
        _coins.Fly(Coins, ToWindow(Rectangle.Center), panel.Coins, _ =>
        {
            Arrive();
            panel.Coins.Pop();
        });
    }

    protected override void Destroyed()
    {
        Arrive();
        _overPanel?.Destroy();
    }

    private void Arrive()
    {
        if (_awaiting is { Exists: true } counter)
        {
            counter.IsWaiting = false;
        }

        _awaiting = null;
    }
}
