using HoardQuest.Engine.Loop;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Village.Visits;

/// <summary>Keeps what the screens show of another player up to date.</summary>
public interface IEnemyController
{
    /// <summary>Shows the player of this record, then calls back. A picture from the web may still be on its way.</summary>
    void SetEnemyValues(VictimResponse victim, Action? callback = null);
}

public abstract class EnemyController(EnemyModel model, ISpriteLoader spriteLoader, GameLoop loop) : IEnemyController
{
    private const int LongestName = 8;

    public Task Initialization(VictimResponse victim) => SetValues(victim);

    public void SetEnemyValues(VictimResponse victim, Action? callback = null) => _ = SetAndCallBack(victim, callback);

    public async Task SetValues(VictimResponse victim)
    {
        model.Coin.Value = victim.reward;
        model.Name.Value = victim.name.CutNameToSize(LongestName);
        model.Icon.Value = await spriteLoader.ConvertUriToSpriteAsync(victim.avatar);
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
            loop.Report(problem);
        }
    }
}

public sealed class RaidEnemyController(RaidEnemyModel model, ISpriteLoader spriteLoader, GameLoop loop)
    : EnemyController(model, spriteLoader, loop);

public sealed class AttackEnemyController(AttackEnemyModel model, ISpriteLoader spriteLoader, GameLoop loop)
    : EnemyController(model, spriteLoader, loop);
