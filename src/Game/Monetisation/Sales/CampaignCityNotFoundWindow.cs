/*
 * Shows the goods of a free pack and hands them out when the player presses the button. The
 * constructor lays out the panel from the sale, and Take passes the same sale to ISalesController
 * and closes the window. The window can't be closed otherwise by the player, so Take has to end in
 * Close whatever happens.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.Rewards;

namespace HoardQuest.Game.Monetisation.Sales;

/// <summary>Comes when the reels call for a siege and no city is left, with something for the player's trouble.</summary>
public sealed class CampaignCityNotFoundWindow : PanelWindow<CampaignCityNotFoundWindow>, IWindowAnalytics
{
    private const float PanelHeight = 1070;

    private readonly SaleData _data;
    private readonly Picture _nest = new(Pictures.CampaignNest) { Place = (584, 249, 156, 156), Rotation = -3 };
    private readonly Button _button = new(Buttons.Green.Large(), Texts.CommonCollect) { Place = (260, 870, 440, 128) };
    [Inject] private readonly ISalesController _salesController = null!;

    public CampaignCityNotFoundWindow(SaleData sale)
        : base(PanelHeight, Texts.CampaignNoCityTitle, canClose: false, heading: Pictures.WindowCushion, panel: Pictures.WindowLetter)
    {
        _data = sale;
        Row goods = new() { Spacing = 20, Place = (0, 674, PanelWidth, 150) };
        // OfType drops items for which RewardItem.Of gives null, and empty amounts get no plate.
        // This affects only what is shown; the controller reads the sale's items itself.
        foreach (var item in sale.Items.Select(RewardItem.Of).OfType<RewardItem>().Where(static item => item.Amount > 0))
        {
            goods.Add(new SumPlate(item));
        }

        Panel.Place = (60, 460, PanelWidth, PanelHeight);
        Panel.Children =
        [
            new Picture(Pictures.BattleCatapult) { Place = (230, 70, 480, 480) },
            _nest,
            new Label(Texts.CampaignNoCityText) { Font = Fonts.Body, FontSize = 40, Wraps = true, Place = (70, 552, 820, 112) },
            goods,
            _button,
        ];
        _button.Clicked += () => Take().Forget();
    }

    protected override void Created()
    {
        base.Created();
        // The nest rocks without end between -3 and 3. It starts at the rotation it was made with,
        // so it doesn't jump.
        Motions.To(-3, 3, 1, turn => _nest.Rotation = turn).SetEase(Ease.QuadInOut).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(_nest);
    }

    // The present can't be left behind by a touch beside it.
    protected override void OnBlendClick()
    {
    }

    private async Task Take()
    {
        // Switched off before the first await, so that a second press can't book the pack again.
        _button.Interactable = false;
        try
        {
            await _salesController.ReceiveRewards(_data);
        }
        finally
        {
            // Runs also when the server refuses or the call throws; with the button off, the
            // player would otherwise be stuck here.
            Close();
        }
    }
}
