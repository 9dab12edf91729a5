using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Player.Settings;
using HoardQuest.Game.Screens;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.Player.Hud;

/// <summary>What the player has, along the top of the screens that lie side by side, and the settings behind it.</summary>
public sealed class PlayerPanel : Node
{
    private const float FadeTime = 0.2f;
    private const float TimeToRead = 0.8f;
    private const float TimeToCount = 2.2f;
    private const int FewestThings = 8, MostThings = 10;

    private readonly SettingPanel _settings = new();
    private readonly Node _energy;
    private readonly Picture _energyIcon = new(Pictures.IconEnergy) { Place = (0, 6, 80, 80) };
    private readonly Flight _coins = new(Pictures.FxCoin1, Pictures.FxCoin2, Pictures.FxCoin3, Pictures.FxCoin4) { Spread = 200 };
    private readonly EnergyPurse _energyValue = new() { Place = (80, 14, 142, 64) };
    private readonly Flight _drops = new(Pictures.IconEnergy) { Spread = 200 };

    [Inject] private readonly IPlayerModel _player = null!;
    private Motion? _fade;
    private Motion? _sinking;
    private int _holds;
    private bool _isOnWheel;

    public PlayerPanel()
    {
        Anchor = Anchor.Stretch;
        Children =
        [
            _settings,
            new Picture(Pictures.HudPlate) { Place = (0, 0, 1080, 150) },
            _settings.Handle,
            new Picture(Pictures.HudCounter) { Place = (180, 19, 356, 92), Unit = 0.95f },
            Coins,
            Rating,
            _energy = new Node
            {
                Place = (550, 19, 236, 92), Enabled = false,
                Children = [new Picture(Pictures.HudCounter) { Place = (38, 0, 198, 92), Unit = 0.95f }, _energyIcon, _energyValue],
            },
            Shields,
            Flights,
            CoinValue,
        ];
        Flights.Children = [_coins, _drops];
    }

    /// <summary>What flies to the counters, in front of them. Only the balance lies above it, so that it can always be read.</summary>
    public Node Flights { get; } = new() { Anchor = Anchor.Stretch };

    /// <summary>Where coins fly to.</summary>
    public Node Coins { get; } = new Picture(Pictures.IconCoin) { Place = (142, 23, 84, 84) };

    public CoinValue CoinValue { get; } = new() { Place = (246, 33, 220, 64) };

    /// <summary>The player's rating. A press on it opens the hall of fame.</summary>
    public RaitingValue Rating { get; } = new() { Place = (588, 19, 198, 92) };

    public DefenceValueViewController Shields { get; } = new() { Place = (806, 22, 256, 84) };

    /// <summary>Coins or energy are on their way to their counters.</summary>
    public bool IsReceiving => _coins.IsPlaying || _drops.IsPlaying;

    /// <summary>Holds new values of balance and energy back until the goods begin to arrive, or until the result is disposed.</summary>
    public IDisposable AwaitGoods()
    {
        CoinValue.IsWaiting = true;
        if (!_energy.Enabled && !_energyValue.IsWaiting)
        {
            _energyValue.CatchUp();
        }

        _energyValue.IsWaiting = true;
        return Hold();
    }

    /// <summary>Lets coins or energy fly from a point of the window into their counter. Other goods are ignored.</summary>
    public void Fly(RewardItem goods, Vector2 from)
    {
        int count = (int)Math.Clamp(goods.Amount, FewestThings, MostThings);
        if (goods.Type == ResourceType.Coins)
        {
            _coins.Fly(count, from, Coins, _ =>
            {
                CoinValue.IsWaiting = false;
                Coins.Pop();
            });
        }
        else if (goods.Type == ResourceType.Energy)
        {
            _drops.Fly(count, from, _energyIcon, _ =>
            {
                _energyValue.IsWaiting = false;
                _energyIcon.Pop();
            });
        }
    }

    /// <summary>Lets goods fly into the counters, which stand above a window until all is counted.</summary>
    /// <param name="goods">What has been paid.</param>
    /// <param name="from">The point of the window that they come from.</param>
    /// <param name="order">The order of what lies above the window.</param>
    public void Receive(IReadOnlyList<RewardItem> goods, Vector2 from, int order)
    {
        if (!Exists || goods is [])
        {
            return;
        }

        var raised = RiseAbove(order, goods.Any(static item => item.Type == ResourceType.Energy), wasCovered: true);
        foreach (var item in goods)
        {
            Fly(item, from);
        }

        Motions.Wait(TimeToCount, raised.Dispose).OwnedBy(this);
    }

    /// <summary>Shows the counters above a window that pays, until the result is disposed.</summary>
    /// <param name="order">The order of what lies above the window.</param>
    /// <param name="withEnergy">Whether energy is to be seen in place of the rating.</param>
    /// <param name="wasCovered">Whether the window has hidden or dimmed the counters until now. Then they fade in.</param>
    public IDisposable RiseAbove(int order, bool withEnergy, bool wasCovered = false)
    {
        _sinking?.Kill();
        if (wasCovered && Order is null)
        {
            _fade?.Kill();
            _fade = this.FadeTo(1, FadeTime, from: 0).OwnedBy(this);
        }

        (Order, Touchable) = (order, false);
        ShowEnergy(withEnergy || _isOnWheel);
        return Hold();
    }

    /// <summary>Hides the panel while something else fills the whole screen, or shows it again.</summary>
    public void StandBack(bool isAway)
    {
        Touchable = !isAway;
        if (isAway)
        {
            // The player's number lies in the drawer without being part of it, so it wouldn't fade with the panel.
            _settings.Fold();
        }

        _fade?.Kill();
        _fade = this.FadeTo(isAway ? 0 : 1, FadeTime).OwnedBy(this);
    }

    /// <summary>Called when the player goes to a screen. At the wheel the panel shows the energy in place of the rating.</summary>
    public void Follow(string screen)
    {
        _settings.Fold();
        _isOnWheel = screen == ChunksSettings.Wheel;
        ShowEnergy(_isOnWheel);
    }

    protected override void Created() => _player.GuardAmount.Subscribe(Shields.SetNewValueOfFields).AddTo(Lifetime);

    // Several presents may need the counters at once. These go back to their place when the last one is over.
    private IDisposable Hold()
    {
        _holds++;
        return Disposable.Create(() =>
        {
            if (--_holds == 0 && Exists)
            {
                SinkBack();
            }
        });
    }

    // The energy stays for a moment, so that it can be read.
    private void SinkBack()
    {
        if (Order is { } above && Parent is { Exists: true } screen)
        {
            // Something may have dimmed the screen by now. The counters darken softly then, not in one step.
            var afterglow = screen.Add(new Mirror(this) { Anchor = Anchor.Stretch, Order = above, Touchable = false, FadesAsOne = true });
            afterglow.FadeTo(0, FadeTime).OwnedBy(afterglow).OnComplete(afterglow.Destroy);
        }

        (Order, Touchable) = (null, true);
        CoinValue.IsWaiting = _energyValue.IsWaiting = false;
        if (_energy.Enabled)
        {
            _sinking = Motions.Wait(TimeToRead, () => ShowEnergy(_isOnWheel)).OwnedBy(this);
        }
    }

    private void ShowEnergy(bool showsEnergy)
    {
        if (_energy.Enabled != showsEnergy)
        {
            if (!_energyValue.IsWaiting)
            {
                _energyValue.CatchUp();
            }

            (_energy.Enabled, Rating.Enabled) = (showsEnergy, !showsEnergy);
            (showsEnergy ? _energy : Rating).Pop(0.6f);
        }
    }
}
