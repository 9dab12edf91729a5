/*
 * Fills the call map from which a starting server takes its routes and preparations, by handing
 * the same map to one feature class after another. GameServer passes this method as the default
 * set of features, and its internal Start accepts another set instead. A feature that isn't added
 * here gets no route from the map, so its address ends in the host's fallback for unknown calls.
 */
using HoardQuest.Backend.Accounts;
using HoardQuest.Backend.App;
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Campaign;
using HoardQuest.Backend.Duel;
using HoardQuest.Backend.LiveEvents;
using HoardQuest.Backend.Monetisation;
using HoardQuest.Backend.PetsCollections;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Slot;
using HoardQuest.Backend.TutorialPages;
using HoardQuest.Backend.Village;

namespace HoardQuest.Backend;

/// <summary>Everything that this server answers, feature by feature.</summary>
internal static class Features
{
    /// <summary>
    /// Runs once per start, before the host listens; an exception from here ends the start.
    /// </summary>
    public static void Add(CallMap calls)
    {
        ServerRoute.Add(calls);
        AccountCalls.Add(calls);
        PlayerClock.Add(calls);
        GameModelCalls.Add(calls);
        StartCalls.Add(calls);
        ProfileCalls.Add(calls);
        BonusCalls.Add(calls);
        MoveCalls.Add(calls);
        FriendCalls.Add(calls);
        InvitationCalls.Add(calls);
        TutorialCalls.Add(calls);
        SpinCalls.Add(calls);
        WheelCalls.Add(calls);
        EnergyCalls.Add(calls);
        GainCalls.Add(calls);
        VillageCalls.Add(calls);
        AttackCalls.Add(calls);
        RaidCalls.Add(calls);
        PetCalls.Add(calls);
        RewardCalls.Add(calls);
        StandingCalls.Add(calls);
        SaleCalls.Add(calls);
        PurchaseCalls.Add(calls);
        AdCalls.Add(calls);
        CardCalls.Add(calls);
        CampaignCalls.Add(calls);
        CityCalls.Add(calls);
        MapChestCalls.Add(calls);
        DuelCalls.Add(calls);
    }
}
