using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Player.Settings;
using HoardQuest.Game.Screens;
using R3;

namespace HoardQuest.Game.Player.Hud;

/// <summary>What the player has, along the top of every screen, and the settings behind it.</summary>
public sealed class PlayerPanel : Node
{
    private readonly DefenceValueViewController _shields = new() { Place = (806, 22, 256, 84) };
    private readonly SettingPanel _settings = new();
    private readonly Node _energy;
    [Inject] private readonly IPlayerModel _player = null!;

    public PlayerPanel()
    {
        Anchor = Anchor.Stretch;
        _energy = SecondCounter(Pictures.IconEnergy, new EnergyValue());
        _energy.Enabled = false;
        Children =
        [
            _settings,
            new Picture(Pictures.HudPlate) { Place = (0, 0, 1080, 150) },
            new Button(Buttons.Round with { Sinks = 4 }, new Picture(Pictures.IconMenu) { Place = (27, 26, 58, 58) }) { Place = (14, 10, 112, 112), Pressed = _settings.Toggle },
            new Picture(Pictures.HudCounter) { Place = (180, 19, 356, 92), Unit = 0.95f },
            new Picture(Pictures.IconCoin) { Place = (142, 23, 84, 84) },
            CoinValue,
            Rating,
            _energy,
            _shields,
        ];
    }

    /// <summary>Where coins fly to.</summary>
    public Node Coins => Children[4];

    public CoinValue CoinValue { get; } = new() { Place = (232, 33, 286, 64) };

    /// <summary>Leads to how others do.</summary>
    public RaitingValue Rating { get; } = new() { Place = (588, 19, 198, 92) };

    public DefenceValueViewController Shields => _shields;

    /// <summary>The player comes to a screen, which may have no bar for his energy.</summary>
    public void Follow(string screen)
    {
        _settings.Fold();
        bool showsEnergy = screen == ChunksSettings.Wheel;
        if (_energy.Enabled != showsEnergy)
        {
            (_energy.Enabled, Rating.Enabled) = (showsEnergy, !showsEnergy);
            (showsEnergy ? _energy : Rating).Pop(0.6f);
        }
    }

    protected override void Created() => _player.GuardAmount.Subscribe(_shields.SetNewValueOfFields).AddTo(Lifetime);

    private static Node SecondCounter(Engine.Drawing.PictureId icon, Node value)
    {
        value.Place = (80, 14, 142, 64);
        return new Node
        {
            Place = (550, 19, 236, 92),
            Children = [new Picture(Pictures.HudCounter) { Place = (38, 0, 198, 92), Unit = 0.95f }, new Picture(icon) { Place = (0, 6, 80, 80) }, value],
        };
    }
}
