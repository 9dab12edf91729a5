/*
 * Maps the game's onboarding events to the names under which they are reported, with a flag for
 * those that also carry balances. AppMetricaAnalyticsController asks TryGet for each event it is
 * given and drops the ones that aren't in the table, so the table is also the filter that decides
 * what counts as onboarding. It is filled once, when the class is first used, and only read
 * afterwards. To report a further step, it needs an entry here; the controller needs no change.
 */
using HoardQuest.Game.Analytics;

namespace HoardQuest.Game.App.Reports;

/// <summary>What the steps of the first two sessions are called, and which of them carry the player's balances.</summary>
public static class OnboardingEvents
{
    /// <summary>
    /// The names are written out because they can't be derived from the enum: OBSStartRegFacebook,
    /// for instance, is reported as "start_event_reg_FB". They go into the event exactly as they
    /// stand, so changing one changes what is reported. A start and its finish have the same flag
    /// throughout, so balances can be compared between the two. Buying in the app and writing a
    /// review have one start but three finishes each, one for each outcome. The indexer form lets a
    /// repeated key silently replace the earlier entry instead of throwing, so look for an existing
    /// key before adding one.
    /// </summary>
    private static readonly Dictionary<AnalyticsAppEvent, (string Name, bool HasBalances)> Names = new()
    {
        [AnalyticsAppEvent.OBSStartBuildButton] = ("start_event_build_button", false),
        [AnalyticsAppEvent.OBSFinishBuildButton] = ("finish_event_build_button", false),
        [AnalyticsAppEvent.OBSStartBuildTownhall] = ("start_event_build_townhall", false),
        [AnalyticsAppEvent.OBSFinishBuildTownhall] = ("finish_event_build_townhall", false),
        [AnalyticsAppEvent.OBSStartSlotMachine] = ("start_event_slot_machine", false),
        [AnalyticsAppEvent.OBSFinishSlotMachine] = ("finish_event_slot_machine", false),
        [AnalyticsAppEvent.OBSStartComboAttack] = ("start_event_combo_attack", false),
        [AnalyticsAppEvent.OBSFinishComboAttack] = ("finish_event_combo_attack", false),
        [AnalyticsAppEvent.OBSStartComboGate] = ("start_event_comgo_gate", false),
        [AnalyticsAppEvent.OBSFinishComboGate] = ("finish_event_combo_gate", false),
        [AnalyticsAppEvent.OBSStartComboLamp] = ("start_event_combo_lamp", false),
        [AnalyticsAppEvent.OBSFinishComboLamp] = ("finish_event_combo_lamp", false),
        [AnalyticsAppEvent.OBSStartComboRaid] = ("start_event_combo_raid", false),
        [AnalyticsAppEvent.OBSFinishComboRaid] = ("finish_event_combo_raid", false),
        [AnalyticsAppEvent.OBSStartBET] = ("start_event_BET", true),
        [AnalyticsAppEvent.OBSFinishBET] = ("finish_event_BET", true),
        [AnalyticsAppEvent.OBSStartRegFacebook] = ("start_event_reg_FB", true),
        [AnalyticsAppEvent.OBSFinishRegFacebook] = ("finish_event_reg_FB", true),
        [AnalyticsAppEvent.OBSStartAutoSpin] = ("start_event_auto_spin", false),
        [AnalyticsAppEvent.OBSFinishAutoSpin] = ("finish_event_auto_spin", false),
        [AnalyticsAppEvent.OBSStartProtectCityFromDog] = ("start_event_protect_city_from_dog", false),
        [AnalyticsAppEvent.OBSFinishProtectCityFromDog] = ("finish_event_protect_city_from_dog", false),
        [AnalyticsAppEvent.OBSStartWatchAdsVillageBuilding] = ("start_event_watch_ads_village_building", true),
        [AnalyticsAppEvent.OBSFinishWatchAdsVillageBuilding] = ("finish_event_watch_ads_village_building", true),
        [AnalyticsAppEvent.OBSStartWatchAdsSlotMachine] = ("start_event_watch_ads_slot-machine", true),
        [AnalyticsAppEvent.OBSFinishWatchAdsSlotMachine] = ("finish_event_watch_ads_slot-machine", true),
        [AnalyticsAppEvent.OBSStartPlayerDontHaveMoneyToBuilding] = ("start_event_player_dont_have_money_to_building", true),
        [AnalyticsAppEvent.OBSFinishPlayerDontHaveMoneyToBuilding] = ("finish_event_player_dont_have_money_to_building", true),
        [AnalyticsAppEvent.OBSStartPlayerHasZeroEnergy] = ("start_event_player_has_0_energy", false),
        [AnalyticsAppEvent.OBSFinishPlayerHasZeroEnergy] = ("finish_event_player_has_0_energy", false),
        [AnalyticsAppEvent.OBSStartPlayerTakeSuccessOffer] = ("start_event_player_take_success_offer", false),
        [AnalyticsAppEvent.OBSFinishPlayerTakeSuccessOffer] = ("finish_event_player_take_success_offer", false),
        [AnalyticsAppEvent.OBSStartPlayerBuyFirstTimerPack] = ("start_event_player_buy_first_timerpack", false),
        [AnalyticsAppEvent.OBSFinishPlayerBuyFirstTimerPack] = ("finish_event_player_buy_first_timerpack", false),
        [AnalyticsAppEvent.OBSStartGlobalMap] = ("start_event_global_map", true),
        [AnalyticsAppEvent.OBSFinishGlobalMap] = ("finish_event_global_map", true),
        [AnalyticsAppEvent.OBSStartCapturedCity] = ("start_event_captured_city", true),
        [AnalyticsAppEvent.OBSFinishCapturedCity] = ("finish_event_captured_city", true),
        [AnalyticsAppEvent.OBSStartCollectedTax] = ("start_event_colected_tax", false),
        [AnalyticsAppEvent.OBSFinishCollectedTax] = ("finish_event_collected_tax", false),
        [AnalyticsAppEvent.OBSStartBonusFromNewVillage] = ("start_event_bonus_from_new_village", false),
        [AnalyticsAppEvent.OBSFinishBonusFromNewVillage] = ("finish_event_bonus_from_new_village", false),
        [AnalyticsAppEvent.OBSStartOfferGreatVillage] = ("start_event_offer_great_village", false),
        [AnalyticsAppEvent.OBSFinishOfferGreatVillage] = ("finish_event_offer_great_village", false),
        [AnalyticsAppEvent.OBSStartRiot] = ("start_event_riot", false),
        [AnalyticsAppEvent.OBSFinishRiot] = ("finish_event_riot", false),
        [AnalyticsAppEvent.OBSStartTournamentCombo] = ("start_event_tournament_combo", false),
        [AnalyticsAppEvent.OBSFinishTournamentCombo] = ("finish_event_tournament_combo", false),
        [AnalyticsAppEvent.OBSStartFinishedSecondVillage] = ("start_event_finished_second_village", false),
        [AnalyticsAppEvent.OBSFinishFinishedSecondVillage] = ("finish_event_finished_second_village", false),
        [AnalyticsAppEvent.OBSStartEnteredThirdVillage] = ("start_event_entered_third_village", true),
        [AnalyticsAppEvent.OBSFinishEnteredThirdVillage] = ("finish_event_entered_third_village", true),
        [AnalyticsAppEvent.OBSStartPlayerBuyInApp] = ("start_event_player_buy_inapp", false),
        [AnalyticsAppEvent.OBSFinishPlayerBuyInAppCompleted] = ("finish_event_player_buy_inapp_completed", false),
        [AnalyticsAppEvent.OBSFinishPlayerBuyInAppCancelled] = ("finish_event_player_buy_inapp_cancelled", false),
        [AnalyticsAppEvent.OBSFinishPlayerBuyInAppFailed] = ("finish_event_player_buy_inapp_failed", false),
        [AnalyticsAppEvent.OBSStartPlayerTake30Energy] = ("start_event_player_take_30_energy", false),
        [AnalyticsAppEvent.OBSFinishPlayerTake30Energy] = ("finish_event_player_take_30_energy", false),
        [AnalyticsAppEvent.OBSStartPlayerWroteReview] = ("start_event_player_wrote_a_review", true),
        [AnalyticsAppEvent.OBSFinishPlayerWroteReviewSure] = ("finish_event_player_wrote_a_review_sure", true),
        [AnalyticsAppEvent.OBSFinishPlayerWroteReviewCarelane] = ("finish_event_player_wrote_a_review_carelane", true),
        [AnalyticsAppEvent.OBSFinishPlayerWroteReviewLater] = ("finish_event_player_wrote_a_review_later", true),
        [AnalyticsAppEvent.OBSStartOpenedCollections] = ("start_event_opened_collections", true),
        [AnalyticsAppEvent.OBSFinishOpenedCollections] = ("finish_event_opened_collections", true),
    };

    /// <summary>
    /// Looks an event up without throwing. OBSFinishBET gives true with "finish_event_BET" and
    /// balances; ZAppsFlyerEvent, which the session loader logs for milestones, has no entry and
    /// gives false with an empty name and no balances. Callers should go by the result, since the
    /// out values of a failed lookup are only fillers. The controller calls this last among its
    /// conditions, so the name and flag are used only when the event is going to be reported.
    /// </summary>
    public static bool TryGet(AnalyticsAppEvent appEvent, out string name, out bool hasBalances)
    {
        // A failed lookup leaves the default tuple, whose name is null although its type says it
        // can't be. The next line turns that null into an empty string, which keeps the promise of
        // the non-nullable out parameter; the flag is already false by default.
        bool isKnown = Names.TryGetValue(appEvent, out var found);
        (name, hasBalances) = (found.Name ?? "", found.HasBalances);
        // True means only that the event has an entry; the limit on sessions is checked by the
        // caller.
        return isKnown;
    }
}
