/*
 * Turns an event's name and the caller's parameters into a complete analytics event. Create first
 * adds what events have in common, then picks by name the categories and the extra data. Values
 * about the player, the session and the store come from the utils at the moment of the call, where
 * -1 or nothing stands for what isn't known yet. Some helpers leave unknown values out and others
 * send them as they are, so the choice of helper matters for events that can occur before the
 * sign-in.
 */
using System.Globalization;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Publisher;
using static HoardQuest.Game.Analytics.ZAnalyticsEventConstants;
using static HoardQuest.Game.Analytics.ZAnalyticsEventNames;

namespace HoardQuest.Game.App.Reports;

/// <summary>Makes the events that leave the game. They don't say who the player is in real life.</summary>
public sealed class AnalyticsEventFactory(AnalyticsEventFactoryUtils utils, Log log)
{
    private const string Sku = "hoardquest";
    private const string AccountLevel = "account_level";

    /// <summary>
    /// Computed anew at each use, so an event carries the balances of the moment it is made.
    /// </summary>
    private (string Name, long Value)[] Balances =>
    [
        ("resource1_balance", utils.Coins),
        ("resource2_balance", utils.Spins),
        ("resource3_balance", utils.Guards),
        ("power_measurement_1", utils.Rating),
    ];

    /// <param name="name">Also decides what belongs to the event.</param>
    /// <param name="parameters">What the caller knows of it.</param>
    public AnalyticsEvent? Create(string? name, IReadOnlyDictionary<string, object?> parameters)
    {
        // Callers must expect null: here when no event can be made from the name, and below when
        // the switch has no case for it.
        if (AnalyticsEvent.Create(name, log) is not { } made)
        {
            return null;
        }

        made.Parameter("sku", Sku)
            .Parameter("game_session_id", utils.GameSessionId)
            .Parameter("online", utils.IsOnline)
            .Parameter("is_tester", utils.IsTester);
        // These three events go out without a server id. Others carry the current user's id or the
        // one remembered from last time, and omit the parameter if both are empty.
        if (name is not (Installation or GdprDisplayed or GdprAccepted))
        {
            AddIfKnown(made, "server_id", utils.ServerId);
        }

        switch (name)
        {
            // These can come before the player is known, so unknown values are left out instead of
            // being sent as -1.
            case Ping or Focus or FocusLost:
                AddPlayerIfKnown(made.ST1("focus"));
                break;
            case Launch or Installation or GdprDisplayed or GdprAccepted:
                AddLaunch(made, parameters);
                // Only the launch itself adds balances here. They aren't filtered, so before the
                // player model exists each is -1, and the account level isn't included.
                if (name == Launch)
                {
                    AddBalances(made);
                }

                break;
            case LaunchOpened:
                AddLaunch(made, parameters);
                AddPlayer(made);
                break;
            // The caller's placement becomes the second category. The network is added only if the
            // caller names it.
            case VideoStarted or VideoFinished:
                made.ST1("monetization").ST2(Text(parameters, AdsPlacementParam))
                    .Parameter("ad_mediation", "applovin").Parameter("ad_type", "rewarded_video");
                AddIfKnown(made, "st3", Text(parameters, AdsNetworkParam));
                AddPlay(made, utils.FunnelInstanceId(FunnelMonetizationKey));
                break;
            case IapAttempt or IapFailed or IapCancelled or IapCompleted:
                made.ST1("iap_purchase").ST2(Text(parameters, IapProductId)).Parameter("offer_id", Text(parameters, IapProductId));
                AddIfKnown(made, "st3", Text(parameters, IapPlacement));
                AddIfKnown(made, "store_iap_id", Text(parameters, IapTransactionId));
                // The product id serves three purposes: category, offer id and key for looking up
                // the price.
                AddPrice(made, Text(parameters, IapProductId));
                AddPlay(made, utils.FunnelInstanceId(FunnelIapKey));
                break;
            case GameplayStarted or GameplayFinished:
                // The gameplay type is required: a missing key throws, and the cast needs the
                // boxed enum itself, not its name or number.
                made.ST1("gameplay").ST2(AnalyticsEnumIdConverter.GetGameplayIdByType((ZAnalyticsGameplayType)parameters[GameplayParam]!));
                AddPlay(made, utils.FunnelInstanceId(FunnelGameplayKey));
                break;
            case ReceiveFromAd or ReceiveAsReward or ReceiveFromPayment or SpentGoods:
                AddGoods(made.ST1(name == SpentGoods ? "spent" : "reward"), parameters);
                // Goods can move during any kind of play, so the event takes the funnel that is
                // current, not one with a fixed key.
                AddPlay(made, utils.CurrentFunnelInstanceId);
                break;
            default:
                log.Warning($"Nobody knows what belongs to the event '{name}'");
                return null;
        }

        return made;
    }

    /// <summary>
    /// Gives null both for a missing key and for a null value, unlike the indexer, which throws if
    /// the key is missing.
    /// </summary>
    private static string? Text(IReadOnlyDictionary<string, object?> parameters, string key) =>
        parameters.GetValueOrDefault(key)?.ToString();

    private static void AddIfKnown(AnalyticsEvent made, string name, string? value)
    {
        if (!string.IsNullOrEmpty(value))
        {
            made.Parameter(name, value);
        }
    }

    /// <summary>
    /// The goods type, the reason and the amount are all required. The two enums are replaced by
    /// their report ids, and Convert accepts an amount boxed as any integer type, where a plain
    /// cast to long would take only a long.
    /// </summary>
    private static void AddGoods(AnalyticsEvent made, IReadOnlyDictionary<string, object?> parameters)
    {
        var goods = (ZAnalyticsGoodsType)parameters[GoodsTypeParam]!;
        var reason = (ZAnalyticsMovementReasonType)parameters[MovementReasonParam]!;
        made.ST2(AnalyticsEnumIdConverter.GetGoodsIdByType(goods))
            .Parameter(MovementReasonParam, AnalyticsEnumIdConverter.GetMovementReasonIdByType(reason))
            .Value(Convert.ToInt64(parameters[ValueField], CultureInfo.InvariantCulture));
    }

    // The event says that a notification has led the player here, but not which one.
    private void AddLaunch(AnalyticsEvent made, IReadOnlyDictionary<string, object?> parameters)
    {
        AddIfKnown(made.ST1("launch"), "appsflyer_id", utils.AppsFlyerId);
        // The presence of the key decides; its value isn't read.
        if (parameters.ContainsKey("st2"))
        {
            made.ST2("notification");
        }
    }

    private void AddPrice(AnalyticsEvent made, string? product)
    {
        // Without a product, a store or a known price the event still goes out, only with no
        // price. For 499 cents, iap_amount is 4.99, while offer_price_point and the event's value
        // stay 499.
        if (product is not null && utils.Store is { } store && store.GetPriceInCents(product) is { } cents)
        {
            made.Parameter("iap_amount", cents / 100.0).Parameter("iap_currency_id", store.Currency)
                .Parameter("offer_price_point", (double)cents).Value(cents);
        }
    }

    private void AddPlay(AnalyticsEvent made, string? funnel)
    {
        AddPlayer(made);
        made.Parameter("gameplay_finished", utils.GameplayFinished).Parameter("gameplay_started", utils.GameplayStarted);
        AddIfKnown(made, "funnel_instance_id", funnel);
    }

    private void AddPlayerIfKnown(AnalyticsEvent made)
    {
        // Drops what is below zero, the mark for unknown, but keeps a real zero. Before the
        // village and player models exist, nothing is added at all.
        foreach (var (name, value) in Balances.Prepend((AccountLevel, utils.AccountLevel)).Where(static known => known.Value >= 0))
        {
            made.Parameter(name, value);
        }
    }

    /// <summary>
    /// Doesn't filter, so an unknown level or balance is sent as -1.
    /// </summary>
    private void AddPlayer(AnalyticsEvent made) => AddBalances(made.Parameter(AccountLevel, utils.AccountLevel));

    private void AddBalances(AnalyticsEvent made)
    {
        foreach (var (name, value) in Balances)
        {
            made.Parameter(name, value);
        }
    }
}
