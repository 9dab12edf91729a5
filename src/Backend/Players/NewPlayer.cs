/*
 * Builds the state and balances of a caller who has no stored state, using the start values of the
 * tuning. Player.Of calls Begin and keeps the result in the call, where later lookups find it.
 * Begin fills the player in memory, opens the documents that clients read, and saves last.
 */
using System.Globalization;
using HoardQuest.Backend.Calls;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Backend.Players;

/// <summary>Creates a new player, with a first village and the first coins.</summary>
internal static class NewPlayer
{
    /// <summary>
    /// Exclusive bound: the draw gives 0 to 999.
    /// </summary>
    private const int Numbers = 1000;

    /// <summary>How many built-in pictures there are to choose from.</summary>
    public const int Avatars = 10;

    public static Player Begin(Call call)
    {
        var start = call.Tuning.Settings<InitialSettings>();
        // Without SeenAt, the next call would look like a return after more than 100 days, and
        // PlayerClock would shift Began.
        PlayerState state = new()
        {
            Name = GuestName.Of(call.Random.Next(Numbers), call.Services.Language),
            Avatar = call.Random.Next(Avatars).ToString(CultureInfo.InvariantCulture),
            Began = call.Now,
            SeenAt = call.Now,
            Rating = start.rating,
            Pets = new() { Food = start.food, Experience = start.petExpBooster },
            Campaign = CampaignState.Begin(call.Tuning.Settings<CampaignSettings>()),
        };
        // Energy steps count from now; counted from 0, they would span the time since 1970 and
        // fill the energy up at once.
        SyncPlayerModel balances = new()
        {
            coins = start.coins,
            energy = start.energy,
            gameSlotModel = new() { lastEnergyAutoUpdatedAt = call.NowMilliseconds },
        };
        // Null differs from the new village, so Save publishes the village's document too.
        Player player = new(call, call.PlayerId, state, balances, publishedVillage: null);
        Rivals.ChooseAttackVictim(player);
        Rivals.ChooseRaidVictim(player);
        OpenBooks(call);
        player.Save();
        return player;
    }

    // Clients read these documents from their start.
    private static void OpenBooks(Call call)
    {
        call.Documents.Set(RewardRecord.PathOf(call.PlayerId), new Dictionary<string, RewardRecord>());
        call.Documents.Set(OfferRecordModel.PathOf(call.PlayerId), new Dictionary<string, OfferRecordModel>());
        call.Documents.Set(GameEventRecord.PathOf(call.PlayerId), new Dictionary<string, GameEventRecord>());
        call.Documents.Set(MarathonModel.PathOf(call.PlayerId), new MarathonModel());
        foreach (string common in (string[])[RewardRecord.CommonPath, OfferRecordModel.CommonPath])
        {
            // Players share these two, so one that exists keeps its records.
            if (call.Documents.Find<object>(common) is null)
            {
                call.Documents.Set(common, new Dictionary<string, object>());
            }
        }
    }
}
