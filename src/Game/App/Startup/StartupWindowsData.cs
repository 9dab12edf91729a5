using HoardQuest.Game.Server;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.App.Startup;

/// <summary>What the windows at the start show. Where the server doesn't answer, there is nothing to show.</summary>
public sealed record StartupWindowsData(SalesDataResponse Sales, IReadOnlyList<InteractionParameters> Interactions)
{
    public static async Task<StartupWindowsData> Load(IRESTService restService)
    {
        var sales = restService.Get(new SalesDataRequest());
        var interactions = restService.Get(new VillageInteractionsRequest());
        return new(await sales ?? new(), (await interactions)?.interactions ?? []);
    }
}
