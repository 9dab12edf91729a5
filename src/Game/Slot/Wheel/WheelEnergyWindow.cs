using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Slot.Windows;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>Comes when a turn wants more energy than there is, and says when there will be more.</summary>
public sealed class WheelEnergyWindow : PanelWindow<WheelEnergyWindow>
{
    private readonly Label _text = Message(Texts.WheelShortText, "");

    public WheelEnergyWindow()
        : base(Texts.ShopNotEnoughTitle, heading: Pictures.WindowCushion, panel: Pictures.WindowLetter) =>
        Content.Children =
        [
            new Picture(Pictures.SymbolEnergy),
            _text,
            new EnergyCountdown { Width = ContentWidth },
            new Button(Buttons.Green.Large(), Texts.CommonOk) { Width = 440, Height = 128, Pressed = () => Close() },
        ];

    public override void SetArgs(object?[] args) => _text.SetKey(Texts.WheelShortText, args);
}
