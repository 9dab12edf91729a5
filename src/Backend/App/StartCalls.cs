using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Push;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.App;

/// <summary>What a game asks and reports around its start: news, the first gift, devices, how often it was played.</summary>
internal static class StartCalls
{
    private const int DevicesKept = 5;
    private const int LongestDeviceId = 64;
    private const int LongestLanguage = 32;

    public static void Add(CallMap calls)
    {
        calls.Play("guest/interactions", TellNews);
        calls.Play("guest/interactions/read", ForgetNews);
        calls.Play("guest/startaward/collect", TakeStartAward);
        calls.Play("guest/registerOneSignalId/{device}/{language}", RegisterDevice);
        calls.Play("guest/application/activated/{device?}", Return);
        calls.Play("guest/application/deactivated/{device?}", Leave);
        calls.Play<SetAnalyticsGameplayDataRequest>("guest/analytics/gameplay", CountPlays);
    }

    private static VillageInteractionsResponse TellNews(Player player)
    {
        NewsState[] news = [.. player.State.News.Where(static visit => !visit.IsTold)];
        player.State.News = [.. player.State.News.Select(static visit => visit with { IsTold = true })];
        player.Call.SynchroniseBalances();
        return new()
        {
            interactions =
            [
                .. news.Reverse().Select(visit => new InteractionParameters
                {
                    type = visit.Type,
                    name = visit.Name,
                    avatar = visit.Avatar,
                    leftTime = (long)Math.Max(0, (player.Call.Now - visit.Time).TotalMilliseconds),
                }),
            ],
        };
    }

    private static VillageInteractionsReadResponse ForgetNews(Player player)
    {
        player.State.News = [.. player.State.News.Where(static visit => !visit.IsTold)];
        return new();
    }

    private static StartAwardCollectResponse TakeStartAward(Player player)
    {
        // The award may have been taken on another computer. Then this game takes over the balances.
        player.Call.SynchroniseBalances();
        if (player.State.Gifts.StartAwardTaken)
        {
            return new();
        }

        player.State.Gifts.StartAwardTaken = true;
        RewardBook.Pay(player, "StartAwardReward");
        return new() { successful = true };
    }

    private static AddOneSignalIdResponse RegisterDevice(Player player)
    {
        OneSignalIdRecord device = new() { id = player.Call.Text("device"), language = player.Call.Text("language") };
        if (device.id.Length is 0 or > LongestDeviceId || device.language.Length is 0 or > LongestLanguage)
        {
            return new() { error = "The device can't be registered." };
        }

        player.State.Devices = [.. player.State.Devices.Where(known => known.id != device.id).TakeLast(DevicesKept - 1), device];
        return new();
    }

    private static ApplicationStateChangedResponse Return(Player player)
    {
        player.Call.Services.Away.Return(player.Uid);
        return new() { success = true };
    }

    private static ApplicationStateChangedResponse Leave(Player player)
    {
        if (player.Settings<OneSignalSettings>().oneSignalAppId.Length > 0
            && player.State.Devices.FirstOrDefault(known => known.id == player.Call.Text("device")) is { } device)
        {
            player.Call.Services.Away.Leave(player.Uid, device.language, Messenger.Foresee(player));
        }

        return new() { success = true };
    }

    // Reports may overtake each other, and a new device begins at 0.
    private static SetAnalyticsGameplayDataResponse CountPlays(Player player, SetAnalyticsGameplayDataRequest report)
    {
        var counts = player.State.Counts;
        counts.Started = Math.Max(counts.Started, report.gameplayStarted);
        counts.Finished = Math.Max(counts.Finished, report.gameplayFinished);
        return new() { successful = true };
    }
}
