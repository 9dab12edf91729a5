/*
 * Reports movements of goods through whichever analytics controller the caller passes in. The
 * public log methods differ only in the name that they give to the private Log, which sends them
 * all as the same app event. GoodsTypeOf translates the protocol's resources first, and a caller
 * has to skip the report where it gives null. Its switch has no default arm, so a resource that it
 * doesn't list throws.
 */
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Analytics;

/// <summary>Reports what the player gains and spends.</summary>
public static class AnalyticsHelper
{
    /// <summary>What reports call these goods; null for those that they leave out.</summary>
    public static ZAnalyticsGoodsType? GoodsTypeOf(ResourceType goods) => goods switch
    {
        ResourceType.Coins => ZAnalyticsGoodsType.Coins,
        ResourceType.Energy => ZAnalyticsGoodsType.Energy,
        ResourceType.Food => ZAnalyticsGoodsType.PetFood,
        ResourceType.Experience => ZAnalyticsGoodsType.PetExp,
        ResourceType.Rating or ResourceType.WoodenChest or ResourceType.SilverChest or ResourceType.GoldenChest => null,
    };

    /// <summary>
    /// The value goes out as given, with no sign added: 50 coins spent arrive as 50, and only the
    /// name tells them from 50 coins won.
    /// </summary>
    public static void LogSpentGoodEvent(
        IAnalyticsController controller, long value, ZAnalyticsGoodsType goods, ZAnalyticsMovementReasonType reason) =>
        Log(controller, ZAnalyticsEventNames.SpentGoods, value, goods, reason);

    public static void LogReceiveRewardGoodEvent(
        IAnalyticsController controller, long value, ZAnalyticsGoodsType goods, ZAnalyticsMovementReasonType reason) =>
        Log(controller, ZAnalyticsEventNames.ReceiveAsReward, value, goods, reason);

    public static void LogReceiveFromAdGoodEvent(
        IAnalyticsController controller, long value, ZAnalyticsGoodsType goods, ZAnalyticsMovementReasonType reason) =>
        Log(controller, ZAnalyticsEventNames.ReceiveFromAd, value, goods, reason);

    public static void LogReceiveFromPaymentGoodEvent(
        IAnalyticsController controller, long value, ZAnalyticsGoodsType goods, ZAnalyticsMovementReasonType reason) =>
        Log(controller, ZAnalyticsEventNames.ReceiveFromPayment, value, goods, reason);

    /// <summary>
    /// Goods and reason travel as enum values, not as the ids of AnalyticsEnumIdConverter, so
    /// AnalyticsController would write Coins and not "coins".
    /// </summary>
    private static void Log(
        IAnalyticsController controller, string name, long value, ZAnalyticsGoodsType goods, ZAnalyticsMovementReasonType reason) =>
        controller.LogAppEvent(
            AnalyticsAppEvent.ZReceivedGoods,
            (ZAnalyticsEventConstants.NameField, name),
            (ZAnalyticsEventConstants.ValueField, value),
            (ZAnalyticsEventConstants.GoodsTypeParam, goods),
            (ZAnalyticsEventConstants.MovementReasonParam, reason));
}
