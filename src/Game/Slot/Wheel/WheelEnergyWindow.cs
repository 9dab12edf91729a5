using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.App;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Slot.Effects;
using R3;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>Comes when a turn wants more energy than there is, and says when there will be more.</summary>
public sealed class WheelEnergyWindow : PanelWindow<WheelEnergyWindow>
{
    private readonly Label _text = Message(Texts.WheelShortText, "");
    private readonly Label _countdown = new("") { Font = Fonts.Sum, FontSize = 64, Width = ContentWidth };
    [Inject] private readonly IPlayerModel _player = null!;
    [Inject] private readonly IGameModel _gameModel = null!;

    public WheelEnergyWindow()
        : base(Texts.ShopNotEnoughTitle) =>
        Content.Children =
        [
            new Picture(Pictures.SymbolEnergy),
            _text,
            _countdown,
            new Button(Buttons.Green.Large(), Texts.CommonOk) { Width = 440, Height = 128, Pressed = () => Close() },
        ];

    public override void SetArgs(object?[] args) => _text.SetKey(Texts.WheelShortText, args);

    protected override void Created() =>
        _player.RemainingTimeRestoreEnergy
            .Subscribe(remaining => _countdown.SetKey(Texts.SlotSpinIn, EnergyTimer.Parameters(_gameModel.EnergyRecover, remaining)))
            .AddTo(Lifetime);
}
