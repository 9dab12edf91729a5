/*
 * Shows the goods of a sale as a gift and hands them over when the button is clicked. The
 * constructor lays out the panel, Created sets the nest rocking, and Take receives the sale before
 * it closes the window. Without a sale the row of goods stays empty and the button merely closes.
 */
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Sales;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Campaign;

/// <summary>Shown when a spin has won a siege but no city is left to besiege. The player gets a gift instead.</summary>
public sealed class CampaignCityNotFoundWindow : PanelWindow<CampaignCityNotFoundWindow>
{
    private const float PanelMiddle = 995;
    private const float Rocking = 3;
    private const float RockingTime = 2;

    private readonly Picture _nest = new(Pictures.CampaignNest) { Place = (584, 249, 156, 156) };
    private readonly Button _collect = new(Buttons.Green.Large(), Texts.CommonCollect) { Place = (260, 870, 440, 128) };
    private readonly SaleData? _sale;
    /// <summary>
    /// Filled by injection, so the constructor leaves it alone and it is first used in Take, after
    /// a click.
    /// </summary>
    [Inject] private readonly ISalesController _sales = null!;

    /// <param name="sale">The gift, if there is one.</param>
    public CampaignCityNotFoundWindow(SaleData? sale)
        : base(1070, Texts.CampaignNoCityTitle, canClose: false, heading: Pictures.WindowCushion, panel: Pictures.WindowLetter)
    {
        _sale = sale;
        // Shifts the panel by its own middle, not by half its height: a stage 1920 high gives 960
        // - 995 = -35.
        Panel.Y = Stage.Height / 2 - PanelMiddle;
        Panel.Children =
        [
            new Picture(Pictures.ViewDay) { Place = (70, 190, 820, 316) },
            new Figure(Figures.BattleCatapult) { Place = (230, 70, 480, 480) },
            _nest,
            new Label(Texts.CampaignNoCityText) { Font = Fonts.Body, FontSize = 40, Wraps = true, Place = (70, 536, 820, 124) },
            new Row { Place = (60, 674, 840, 150), Spacing = 30, Children = [.. GoodsOf(sale).Select(CreateView)] },
            _collect,
        ];
        _collect.Clicked += () => Take().Forget();
    }

    protected override (float Scale, float Seconds, Ease Ease) Entrance => (0, 0.3f, Ease.QuadOut);

    protected override (float Scale, float Seconds) Exit => (0, 0.3f);

    protected override bool IsOpenAtOnce => true;

    /// <summary>
    /// Left empty on purpose of the gift: a click beside the panel must not dismiss it uncollected.
    /// </summary>
    protected override void OnBlendClick()
    {
    }

    /// <summary>
    /// Each sweep takes half of RockingTime, so the nest turns from -3 to 3 in one second and back
    /// in the next, endlessly until the window that owns the motion goes.
    /// </summary>
    protected override void Created() =>
        Motions.To(-Rocking, Rocking, RockingTime / 2, turn => _nest.Rotation = turn)
            .SetEase(Ease.SineInOut).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this);

    /// <summary>
    /// Items that give no reward are dropped, and so are amounts of zero or less. This concerns the
    /// view alone; Take passes on the whole sale.
    /// </summary>
    private static IEnumerable<RewardItem> GoodsOf(SaleData? sale) =>
        sale?.Items.Select(static item => RewardItem.Of(item)).OfType<RewardItem>().Where(static reward => reward.Amount > 0) ?? [];

    /// <summary>
    /// Three of these fill the row exactly: 3 * 260 + 2 * 30 = 840. A fourth would need more width
    /// than it has.
    /// </summary>
    private static Picture CreateView(RewardItem reward) => new(Pictures.WindowRow)
    {
        Width = 260,
        Height = 150,
        Children =
        [
            new Picture(RewardItemView.PictureOf(reward.Type)) { Place = (20, 12, 124, 124) },
            new Label(RewardItemView.TextOf(reward.Amount)) { Font = Fonts.Heading, FontSize = 70, Place = (140, 30, 104, 90) },
        ],
    };

    private async Task Take()
    {
        // Disabled before the wait, so that a second click can't receive the gift twice.
        _collect.Interactable = false;
        if (_sale is not null)
        {
            await _sales.ReceiveRewards(_sale);
        }

        Close();
    }
}
