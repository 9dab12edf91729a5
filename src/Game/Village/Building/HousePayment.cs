using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Ads;
using HoardQuest.Game.Monetisation.Store;
using HoardQuest.Game.Player;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village.Building;

/// <summary>Pays for the next step of a building, with coins or with an ad.</summary>
public sealed class HousePayment(
    Container container,
    Live<IPlayerModel> player,
    Live<VillageModel> village,
    ISyncDataManager sync,
    IWindowManagerExt windows,
    Live<IADSController> ads,
    Live<IIAPModel> store,
    Log log)
{
    private const long LongestPrice = 1_000_000_000;

    // While another building is being paid, the server's balance may still include those coins, and seem to be enough for both.
    private bool IsPaying => village.Value.HouseModels.Values.Any(static house => house.Status.CurrentValue == HouseStatus.WaitOk);

    /// <summary>All digits, as long as they fit.</summary>
    public static string Format(long price) => StringFormatHelper.ConvertValueToSuffixedFormat(price, LongestPrice, 2);

    public bool CanPay(HouseModel house) => player.Value.MoneyAmount.CurrentValue >= house.Price;

    /// <summary>Takes the step, or says what is missing for it.</summary>
    public void PayWithCoins(HouseController house)
    {
        if (CanPay(house.Model) || (!IsPaying && sync.Covers(player.Value.MoneyAmount, house.Model.Price)))
        {
            house.Upgrade();
        }
        else
        {
            if (!store.Value.IsInit)
            {
                log.Error("IAP is not ready");
            }

            windows.Show(new VillageNotEnoughCoinsSaleWindow(house.Model.Bonus), container);
        }
    }

    /// <summary>Lets the player choose between an ad and paying with coins.</summary>
    /// <param name="house">The building.</param>
    /// <param name="chosen">Called when the player has chosen, before the choice takes effect.</param>
    public void OfferAd(HouseController house, Action? chosen = null)
    {
        bool isRepair = house.Model.Status.CurrentValue == HouseStatus.Broken;
        (string price, bool canPay) = (Format(house.Model.Price), CanPay(house.Model));
        var window = windows.Show<IBuildingRewardForAdsWindow>(
            isRepair ? new BuildingFixRewardForAdsWindow(price, canPay) : new BuildingUpgradeRewardForAdsWindow(price, canPay), container);
        window.OnNotFreeButtonClick += chosen;
        window.OnFreeButtonClick += chosen;
        window.OnNotFreeButtonClick += () => PayWithCoins(house);
        window.OnFreeButtonClick += () =>
            (isRepair
                ? ads.Value.ShowAdsForBuildingFix(house.Model.Bonus)
                : ads.Value.ShowAdsForBuildingUpgrade(house.Model.Bonus)).Forget();
    }
}
