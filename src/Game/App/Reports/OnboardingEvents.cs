using HoardQuest.Game.Analytics;

namespace HoardQuest.Game.App.Reports;

/// <summary>What the steps of the first two sessions are called, and which of them carry the player's balances.</summary>
public static class OnboardingEvents
{
    private static readonly Dictionary<AnalyticsAppEvent, (string Name, bool HasBalances)> Names = new()
    {
        [AnalyticsAppEvent.OBS_Start_BuildButton] = ("start_event_build_button", false),
        [AnalyticsAppEvent.OBS_Finish_BuildButton] = ("finish_event_build_button", false),
        [AnalyticsAppEvent.OBS_Start_BuildTownhall] = ("start_event_build_townhall", false),
        [AnalyticsAppEvent.OBS_Finish_BuildTownhall] = ("finish_event_build_townhall", false),
        [AnalyticsAppEvent.OBS_Start_SlotMachine] = ("start_event_slot_machine", false),
        [AnalyticsAppEvent.OBS_Finish_SlotMachine] = ("finish_event_slot_machine", false),
        [AnalyticsAppEvent.OBS_Start_ComboAttack] = ("start_event_combo_attack", false),
        [AnalyticsAppEvent.OBS_Finish_ComboAttack] = ("finish_event_combo_attack", false),
        [AnalyticsAppEvent.OBS_Start_ComboGate] = ("start_event_comgo_gate", false),
        [AnalyticsAppEvent.OBS_Finish_ComboGate] = ("finish_event_combo_gate", false),
        [AnalyticsAppEvent.OBS_Start_ComboLamp] = ("start_event_combo_lamp", false),
        [AnalyticsAppEvent.OBS_Finish_ComboLamp] = ("finish_event_combo_lamp", false),
        [AnalyticsAppEvent.OBS_Start_ComboRaid] = ("start_event_combo_raid", false),
        [AnalyticsAppEvent.OBS_Finish_ComboRaid] = ("finish_event_combo_raid", false),
        [AnalyticsAppEvent.OBS_Start_BET] = ("start_event_BET", true),
        [AnalyticsAppEvent.OBS_Finish_BET] = ("finish_event_BET", true),
        [AnalyticsAppEvent.OBS_Start_RegFacebook] = ("start_event_reg_FB", true),
        [AnalyticsAppEvent.OBS_Finish_RegFacebook] = ("finish_event_reg_FB", true),
        [AnalyticsAppEvent.OBS_Start_AutoSpin] = ("start_event_auto_spin", false),
        [AnalyticsAppEvent.OBS_Finish_AutoSpin] = ("finish_event_auto_spin", false),
        [AnalyticsAppEvent.OBS_Start_ProtectCityFromDog] = ("start_event_protect_city_from_dog", false),
        [AnalyticsAppEvent.OBS_Finish_ProtectCityFromDog] = ("finish_event_protect_city_from_dog", false),
        [AnalyticsAppEvent.OBS_Start_WatchAdsVillageBuilding] = ("start_event_watch_ads_village_building", true),
        [AnalyticsAppEvent.OBS_Finish_WatchAdsVillageBuilding] = ("finish_event_watch_ads_village_building", true),
        [AnalyticsAppEvent.OBS_Start_WatchAdsSlotMachine] = ("start_event_watch_ads_slot-machine", true),
        [AnalyticsAppEvent.OBS_Finish_WatchAdsSlotMachine] = ("finish_event_watch_ads_slot-machine", true),
        [AnalyticsAppEvent.OBS_Start_PlayerDontHaveMoneyToBuilding] = ("start_event_player_dont_have_money_to_building", true),
        [AnalyticsAppEvent.OBS_Finish_PlayerDontHaveMoneyToBuilding] = ("finish_event_player_dont_have_money_to_building", true),
        [AnalyticsAppEvent.OBS_Start_PlayerHasZeroEnergy] = ("start_event_player_has_0_energy", false),
        [AnalyticsAppEvent.OBS_Finish_PlayerHasZeroEnergy] = ("finish_event_player_has_0_energy", false),
        [AnalyticsAppEvent.OBS_Start_PlayerTakeSuccessOffer] = ("start_event_player_take_success_offer", false),
        [AnalyticsAppEvent.OBS_Finish_PlayerTakeSuccessOffer] = ("finish_event_player_take_success_offer", false),
        [AnalyticsAppEvent.OBS_Start_PlayerBuyFirstTimerPack] = ("start_event_player_buy_first_timerpack", false),
        [AnalyticsAppEvent.OBS_Finish_PlayerBuyFirstTimerPack] = ("finish_event_player_buy_first_timerpack", false),
        [AnalyticsAppEvent.OBS_Start_GlobalMap] = ("start_event_global_map", true),
        [AnalyticsAppEvent.OBS_Finish_GlobalMap] = ("finish_event_global_map", true),
        [AnalyticsAppEvent.OBS_Start_CapturedCity] = ("start_event_captured_city", true),
        [AnalyticsAppEvent.OBS_Finish_CapturedCity] = ("finish_event_captured_city", true),
        [AnalyticsAppEvent.OBS_Start_CollectedTax] = ("start_event_colected_tax", false),
        [AnalyticsAppEvent.OBS_Finish_CollectedTax] = ("finish_event_collected_tax", false),
        [AnalyticsAppEvent.OBS_Start_BonusFromNewVillage] = ("start_event_bonus_from_new_village", false),
        [AnalyticsAppEvent.OBS_Finish_BonusFromNewVillage] = ("finish_event_bonus_from_new_village", false),
        [AnalyticsAppEvent.OBS_Start_OfferGreatVillage] = ("start_event_offer_great_village", false),
        [AnalyticsAppEvent.OBS_Finish_OfferGreatVillage] = ("finish_event_offer_great_village", false),
        [AnalyticsAppEvent.OBS_Start_Riot] = ("start_event_riot", false),
        [AnalyticsAppEvent.OBS_Finish_Riot] = ("finish_event_riot", false),
        [AnalyticsAppEvent.OBS_Start_TournamentCombo] = ("start_event_tournament_combo", false),
        [AnalyticsAppEvent.OBS_Finish_TournamentCombo] = ("finish_event_tournament_combo", false),
        [AnalyticsAppEvent.OBS_Start_FinishedSecondVillage] = ("start_event_finished_second_village", false),
        [AnalyticsAppEvent.OBS_Finish_FinishedSecondVillage] = ("finish_event_finished_second_village", false),
        [AnalyticsAppEvent.OBS_Start_EnteredThirdVillage] = ("start_event_entered_third_village", true),
        [AnalyticsAppEvent.OBS_Finish_EnteredThirdVillage] = ("finish_event_entered_third_village", true),
        [AnalyticsAppEvent.OBS_Start_PlayerBuyInApp] = ("start_event_player_buy_inapp", false),
        [AnalyticsAppEvent.OBS_Finish_PlayerBuyInApp_Completed] = ("finish_event_player_buy_inapp_completed", false),
        [AnalyticsAppEvent.OBS_Finish_PlayerBuyInApp_Cancelled] = ("finish_event_player_buy_inapp_cancelled", false),
        [AnalyticsAppEvent.OBS_Finish_PlayerBuyInApp_Failed] = ("finish_event_player_buy_inapp_failed", false),
        [AnalyticsAppEvent.OBS_Start_PlayerTake30Energy] = ("start_event_player_take_30_energy", false),
        [AnalyticsAppEvent.OBS_Finish_PlayerTake30Energy] = ("finish_event_player_take_30_energy", false),
        [AnalyticsAppEvent.OBS_Start_PlayerWroteReview] = ("start_event_player_wrote_a_review", true),
        [AnalyticsAppEvent.OBS_Finish_PlayerWroteReviewSure] = ("finish_event_player_wrote_a_review_sure", true),
        [AnalyticsAppEvent.OBS_Finish_PlayerWroteReviewCarelane] = ("finish_event_player_wrote_a_review_carelane", true),
        [AnalyticsAppEvent.OBS_Finish_PlayerWroteReviewLater] = ("finish_event_player_wrote_a_review_later", true),
        [AnalyticsAppEvent.OBS_Start_OpenedCollections] = ("start_event_opened_collections", true),
        [AnalyticsAppEvent.OBS_Finish_OpenedCollections] = ("finish_event_opened_collections", true),
    };

    public static bool TryGet(AnalyticsAppEvent appEvent, out string name, out bool hasBalances)
    {
        bool isKnown = Names.TryGetValue(appEvent, out var found);
        (name, hasBalances) = (found.Name ?? "", found.HasBalances);
        return isKnown;
    }
}
