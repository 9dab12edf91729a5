using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Slot.Windows;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>Comes when a turn wants more energy than there is, and says when there will be more.</summary>
public sealed class WheelEnergyWindow : PanelWindow<WheelEnergyWindow>
{
    /// <param name="price">The energy that a turn costs.</param>
    public WheelEnergyWindow(long price)
        : base(Texts.ShopNotEnoughTitle, heading: Pictures.WindowCushion, panel: Pictures.WindowLetter) =>
        Content.Children =
        [
            new Picture(Pictures.SymbolEnergy),
            Message(Texts.WheelShortText, price),
            new EnergyCountdown { Width = ContentWidth },
            new Button(Buttons.Green.Large(), Texts.CommonOk) { Width = 440, Height = 128, Pressed = () => Close() },
        ];
}
