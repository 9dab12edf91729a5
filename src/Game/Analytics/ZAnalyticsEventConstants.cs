/*
 * Holds the fixed strings of the analytics: the first class has the parameter and funnel keys, the
 * second the event names. They are compile-time constants, so an assembly that uses one carries
 * its own copy of the value and has to be built again after a change. A changed value also counts
 * as a new name for whoever reads the events.
 */
namespace HoardQuest.Game.Analytics;

/// <summary>The parameters that callers give with an event, and the keys of the funnels.</summary>
public static class ZAnalyticsEventConstants
{
    public const string NameField = "name";
    public const string ValueField = "value";
    public const string FunnelIapKey = "iap";
    public const string FunnelMonetizationKey = "monetization";
    public const string FunnelGameplayKey = "gameplay";
    public const string AdsPlacementParam = "ad_placement";
    public const string AdsNetworkParam = "ad_network";
    /// <summary>
    /// Not to be mixed up with FunnelGameplayKey, whose value is the bare word "gameplay".
    /// </summary>
    public const string GameplayParam = "gameplay_type";
    public const string GoodsTypeParam = "goods_type";
    public const string MovementReasonParam = "movement_reason_name";
    public const string IapPlacement = "iap_placement";
    public const string IapTransactionId = "iap_transaction_id";
    public const string IapProductId = "iap_product_id";
}

/// <summary>The names of the events that leave the game.</summary>
public static class ZAnalyticsEventNames
{
    public const string Launch = "launch";
    public const string Installation = "installation";
    public const string GdprDisplayed = "gdpr_displayed";
    public const string GdprAccepted = "gdpr_accepted";
    public const string LaunchOpened = "launch_opened";
    public const string VideoStarted = "video_started";
    public const string VideoFinished = "video_finished";
    public const string FocusLost = "focus_lost";
    public const string Focus = "focus";
    public const string Ping = "ping";
    /// <summary>
    /// The four purchase values have no prefix, so "failed" alone doesn't say that a purchase is
    /// meant. The same holds for "started" and "finished" below.
    /// </summary>
    public const string IapAttempt = "attempt";
    public const string IapCancelled = "cancelled";
    public const string IapFailed = "failed";
    public const string IapCompleted = "completed";
    public const string TutorialCompleted = "tutorial_completed";
    public const string GameplayStarted = "started";
    public const string GameplayFinished = "finished";
    public const string ReceiveAsReward = "receive_as_reward";
    public const string ReceiveFromAd = "receive_from_ad";
    public const string ReceiveFromPayment = "receive_from_payment";
    /// <summary>
    /// The value shares no word with the constant's name, so look for "buy" when tracing this
    /// event.
    /// </summary>
    public const string SpentGoods = "buy";
}
