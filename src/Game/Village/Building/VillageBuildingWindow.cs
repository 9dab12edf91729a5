/*
 * Lists the village's buildings as rows, each with its ways to pay by coins or by an ad. Created
 * builds the rows, keeps them in _views and subscribes to the changes of each building, so that
 * one change refreshes them all through Show. The payment itself is left to _payment, and paying
 * with coins also closes the window.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Protocol.Village;
using R3;

namespace HoardQuest.Game.Village.Building;

/// <summary>The five buildings of the player's village, and what each needs next.</summary>
public sealed class VillageBuildingWindow : PanelWindow<VillageBuildingWindow>
{
    private const float WindowHeight = 1232;

    private readonly List<HouseBuildingView> _views = [];
    [Inject] private readonly Container _container = null!;
    [Inject] private readonly ScriptableVillageSettings _villageSettings = null!;
    [Inject] private readonly VillageModel _villageModel = null!;
    [Inject] private readonly BuildingAds _ads = null!;
    [Inject] private readonly IWindowManagerExt _windowManager = null!;
    [Inject] private readonly IAudioManager _audioManager = null!;
    private HousePayment _payment = null!;

    public VillageBuildingWindow()
        : base(WindowHeight, Texts.VillageBuildTitle)
    {
    }

    /// <summary>One row for each building, the town hall first.</summary>
    public IReadOnlyList<HouseBuildingView> BuildingViews => _views;

    protected override (float Scale, float Seconds) Exit => default;

    protected override void Created()
    {
        base.Created();
        _payment = _container.Create<HousePayment>();
        var record = _villageSettings.Find(_villageModel.Skin);
        foreach (var place in _villageModel.ContainerControllers.OrderBy(static place => place.Model.Bonus))
        {
            var row = CreateRow(place.Controller, record);
            // The place depends on the count before the row is added: the first row starts at 132,
            // the second at 338, which leaves 14 between rows 192 high.
            row.Place = (66, 132 + (206 * _views.Count), 828, 192);
            _views.Add(Panel.Add(row));
            Observable.Merge(place.Model.IsChanged, place.Model.IsIconsChanged)
                .Subscribe(_ => Show(_villageModel.CurrentCheapestForUpgradeAds))
                .AddTo(Lifetime);
        }

        // The first fill asks for the cheapest building that stands. Later ones take the village
        // model's current choice. Null marks no row.
        Show(_ads.FindUpgrade(_villageModel, mustStand: true)?.Bonus);
    }

    private HouseBuildingView CreateRow(HouseController house, VillageSettingsRecord record)
    {
        HouseBuildingView row = new(house.Model, record.Describe(house.Model.Bonus).Name)
        {
            UpgradePressed = () =>
            {
                _payment.PayWithCoins(house);
                Close();
            },
        };
        row.BonusButton.Clicked += () => OpenHint(house.Model.Bonus);
        // Closing is left to the callback, so the press alone does not close the window here,
        // while UpgradePressed pays and closes in one go.
        row.FixForAdsButton.Clicked += () => _payment.OfferAd(house, chosen: () => Close());
        row.UpgradeForAdsButton.Clicked += () => _payment.OfferAd(house, chosen: () => Close());
        return row;
    }

    private void Show(HouseBonus? upgradeForAds)
    {
        var fixForAds = _villageModel.CurrentCheapestForFixAds;
        foreach (var row in _views)
        {
            // The building can have changed since it was chosen, so the choice counts only while
            // its status is Ok.
            bool isUpgradeFree = row.Model.Bonus == upgradeForAds && row.Model.Status.CurrentValue == HouseStatus.Ok;
            row.Show(_payment.CanPay(row.Model), row.Model.Bonus == fixForAds, isUpgradeFree);
        }
    }

    private void OpenHint(HouseBonus type)
    {
        _audioManager.PlaySound(Sounds.ButtonOnclick);
        _windowManager.Show(new VillageHintWindow(type), _container);
    }
}
