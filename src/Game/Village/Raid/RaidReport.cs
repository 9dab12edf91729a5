/*
 * Sends the result of a raid and, once it is accepted, asks for the next victim. Coins are booked
 * one find at a time through Earn, while FinishResponse runs once at the end and hands VisitReport
 * a delegate that makes one attempt and returns its outcome.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Server;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village.Raid;

/// <summary>Tells the server what was dug up, and finds out who is next.</summary>
public sealed class RaidReport(Container container, IRESTService rest, Log log)
{
    private readonly VisitReport _report = container.Create<VisitReport>();

    public void Earn(long coins) => _report.Earn(coins);

    /// <param name="village">Where the raid was.</param>
    /// <param name="digs">How many finds were dug up; always the first ones of the list.</param>
    /// <param name="found">The coins among them.</param>
    public Task FinishResponse(EnemyVillage village, int digs, long found)
    {
        // Finds are named by their place in the list: three digs give "0-1-2", none gives an empty
        // string.
        string pits = string.Join('-', Enumerable.Range(0, digs));
        VillageFinishRaidRequest finish = new(pits);
        GainRequest gain = new() { addCoins = found };
        return _report.Send(async () =>
        {
            // A fake village has no raid to finish on the server, so just the gain is sent.
            var answer = village.IsFake ? await _report.FakeRequest(gain, "RAID") : await Send(finish, pits);
            if (answer == ReportAnswer.Accepted)
            {
                var next = container.Resolve<RaidEnemyController>();
                (village.IsFake ? next.VictimRequest() : next.VictimRequest("VictimResponse: something went wrong - ")).Forget();
            }
            else if (answer == ReportAnswer.Refused)
            {
                // The delegate captures this variable, so another attempt after a refusal sends a
                // new request, while one after no answer sends the same object again.
                finish = new(pits);
            }

            return answer;
        });
    }

    /// <summary>
    /// An empty error means accepted, no answer at all gives None, and any other error is a
    /// refusal.
    /// </summary>
    private async Task<ReportAnswer> Send(VillageFinishRaidRequest finish, string pits)
    {
        var answer = await rest.Get(finish);
        if (answer is { error: "" })
        {
            return ReportAnswer.Accepted;
        }

        log.Error("VillageFinishRaidResponse: something went wrong.");
        if (answer is null)
        {
            return ReportAnswer.None;
        }

        log.Error($"{answer.error} [Pits: {pits}]");
        return ReportAnswer.Refused;
    }
}
