using HoardQuest.Game.Accounts;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.App.Startup;

/// <summary>What the windows of a start have to tell. What the server didn't answer is nothing to tell.</summary>
public sealed record StartupWindowsData(
    SalesDataResponse Sales, IReadOnlyList<InteractionParameters> Interactions, IReadOnlyList<string> JoinedFriends)
{
    public static async Task<StartupWindowsData> Load(IRESTService restService, CloudAuth auth)
    {
        var sales = restService.Get(new SalesDataRequest());
        var interactions = restService.Get(new VillageInteractionsRequest());
        var friends = auth.CurrentUser.IsLinkedWith(AuthProviders.Facebook)
            ? restService.Get(new FacebookInviteRewardsRequest())
            : Task.FromResult<FacebookInviteRewardsResponse?>(null);
        return new(await sales ?? new(), (await interactions)?.interactions ?? [], (await friends)?.rewardGivenFor ?? []);
    }
}
