using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village.Building;

/// <summary>Tells how many coins are missing for a building, and leads to where they come from.</summary>
public sealed class VillageNotEnoughCoinsSaleWindow : PanelWindow<VillageNotEnoughCoinsSaleWindow>
{
    private readonly HouseBonus _building;
    private readonly Label _missing = new("") { Font = Fonts.Sum, FontSize = 76 };
    [Inject] private readonly IPlayerModel _player = null!;
    [Inject] private readonly VillageModel _village = null!;
    [Inject] private readonly Live<ICameraMovementController> _screens = null!;

    public VillageNotEnoughCoinsSaleWindow(HouseBonus building)
        : base(Texts.ShopNotEnoughTitle, heading: Pictures.WindowCushion, panel: Pictures.WindowStall)
    {
        _building = building;
        Content.Children =
        [
            Message(Texts.ShopNotEnoughText),
            new Row { Spacing = 16, Children = [new Picture(Pictures.IconCoin) { Width = 92, Height = 92 }, _missing] },
            new ButtonRow { Children = [new Button(Buttons.Green.Large().Heard(), Texts.SlotSpin) { Pressed = GoToSlotMachine }] },
        ];
    }

    protected override void Created()
    {
        base.Created();
        _missing.Text = HousePayment.Format(Math.Max(0, _village.HouseModels[_building].Price - _player.MoneyAmount.CurrentValue));
    }

    private void GoToSlotMachine()
    {
        Close();
        _screens.Value.MoveToSectorByName(ChunksSettings.SlotGame);
    }
}
