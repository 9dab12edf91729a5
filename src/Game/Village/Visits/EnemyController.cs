using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Village.Visits;

/// <summary>Keeps what the screens show of another player up to date.</summary>
public interface IEnemyController
{
    /// <summary>Shows the player of this record, then calls back. A picture from the web may still be on its way.</summary>
    void SetEnemyValues(VictimResponse victim, Action? callback = null);
}

public abstract class EnemyController(EnemyModel model, Func<IRequest<VictimResponse>> askForNext) : IEnemyController
{
    private const int LongestName = 8;

    [Inject] private readonly ISpriteLoader _spriteLoader = null!;
    [Inject] private readonly IRESTService _restService = null!;
    [Inject] private readonly GameLoop _loop = null!;
    [Inject] private readonly Log _log = null!;

    public Task Initialization(VictimResponse victim) => SetValues(victim);

    /// <summary>Asks the server for the player whom the next visit leads to, and shows that one.</summary>
    /// <param name="failure">What the log says if nobody is found.</param>
    public async Task VictimRequest(string failure = "VictimResponse: something went wrong. Exception: ")
    {
        if (await _restService.Get(askForNext()) is { } victim)
        {
            SetEnemyValues(victim);
        }
        else
        {
            _log.Error(failure);
        }
    }

    public void SetEnemyValues(VictimResponse victim, Action? callback = null) => _ = SetAndCallBack(victim, callback);

    public async Task SetValues(VictimResponse victim)
    {
        model.Coin.Value = victim.reward;
        model.Name.Value = victim.name.CutNameToSize(LongestName);
        model.Icon.Value = await _spriteLoader.ConvertUriToSpriteAsync(victim.avatar);
    }

    private async Task SetAndCallBack(VictimResponse victim, Action? callback)
    {
        try
        {
            await SetValues(victim);
            callback?.Invoke();
        }
        catch (Exception problem)
        {
            _loop.Report(problem);
        }
    }
}

public sealed class RaidEnemyController(RaidEnemyModel model) : EnemyController(model, static () => new RaidVictimRequest());

public sealed class AttackEnemyController(AttackEnemyModel model) : EnemyController(model, static () => new AttackVictimRequest());
