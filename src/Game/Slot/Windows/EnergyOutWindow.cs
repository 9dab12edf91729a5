using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;

namespace HoardQuest.Game.Slot.Windows;

/// <summary>Comes when a spin wants more energy than there is, and says when there will be more.</summary>
public sealed class EnergyOutWindow : PanelWindow<EnergyOutWindow>
{
    private readonly Figure _wisp = new(Figures.FxSleeper) { Width = 380, Height = 380, Clip = "sleep" };
    private readonly Label _text = Message(Texts.SlotAsleepText);
    [Inject] private readonly IPlayerModel _player = null!;

    public EnergyOutWindow()
        : base(Texts.SlotAsleepTitle, heading: Pictures.WindowCushion, panel: Pictures.WindowLetter) =>
        Content.Children =
        [
            _wisp,
            _text,
            new EnergyCountdown { Width = ContentWidth },
            new Button(Buttons.Green.Large(), Texts.CommonOk) { Width = 440, Height = 128, Pressed = () => Close() },
        ];

    protected override void Created()
    {
        if (_player.EnergyAmount.CurrentValue > 0)
        {
            Title!.SetKey(Texts.ShopNotEnoughTitle);
            _text.SetKey(Texts.SlotShortText);
            _wisp.Enabled = false;
            Content.Insert(0, new Picture(Pictures.SymbolEnergy));
        }
    }
}
