using HoardQuest.Game.Accounts;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.App.Startup;

/// <summary>What the windows at the start show. Where the server doesn't answer, there is nothing to show.</summary>
/// <param name="Sales">The offers of the store.</param>
/// <param name="Interactions">What others have done to the village.</param>
/// <param name="Newcomers">The names of invited friends who have begun to play. The player has been paid for them.</param>
public sealed record StartupWindowsData(
    SalesDataResponse Sales, IReadOnlyList<InteractionParameters> Interactions, IReadOnlyList<string> Newcomers)
{
    public static async Task<StartupWindowsData> Load(
        IRESTService restService, IFacebookController facebook, ServerErrorWindowTaskController retry)
    {
        // The server names each friend once, so the same request is repeated until its answer has come.
        FacebookInviteRewardsRequest question = new();
        var newcomers = facebook.IsLoggedInFirebase()
            ? retry.Load(() => restService.Get(question))
            : Task.FromResult<FacebookInviteRewardsResponse?>(null);
        var sales = restService.Get(new SalesDataRequest());
        var interactions = restService.Get(new VillageInteractionsRequest());
        return new(await sales ?? new(), (await interactions)?.interactions ?? [], (await newcomers)?.rewardGivenFor ?? []);
    }
}
