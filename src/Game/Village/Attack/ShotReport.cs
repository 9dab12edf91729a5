using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village.Attack;

/// <summary>Tells the server which building was struck, and finds out who is next.</summary>
public sealed class ShotReport(Container container, IRESTService rest, IPlayerController player, Log log)
{
    private const int Refused = 2;
    private const int Warning = 1;

    private readonly VisitReport _report = container.Create<VisitReport>();

    public void Earn(long coins) => _report.Earn(coins);

    public Task SendRequest(EnemyVillage village, HouseBonus building)
    {
        VillageAttackRequest shot = new(building);
        GainRequest gain = new() { addCoins = village.CoinsFor(building) };
        return _report.Send(async () =>
        {
            var answer = village.IsFake ? await _report.FakeRequest(gain, "ATTACK") : await Send(shot);
            if (answer == ReportAnswer.Accepted)
            {
                container.Resolve<AttackEnemyController>().VictimRequest().Forget();
            }
            else if (answer == ReportAnswer.Refused)
            {
                // The server would only refuse the same request again.
                shot = new(building);
            }

            return answer;
        });
    }

    private async Task<ReportAnswer> Send(VillageAttackRequest shot)
    {
        if (await rest.Get(shot) is not { } answer)
        {
            log.Error("VillageAttackResponse: something went wrong.");
            return ReportAnswer.None;
        }

        if (answer.result == Refused)
        {
            log.Error("AttackVillageResponse: " + answer.error);
            return ReportAnswer.Refused;
        }

        if (answer.result == Warning)
        {
            log.Warning("AttackVillageResponse: " + answer.error);
        }

        player.SetRatingValue(answer.rating);
        return ReportAnswer.Accepted;
    }
}
