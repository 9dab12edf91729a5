using System.Globalization;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Publisher;

namespace HoardQuest.Game.Analytics;

/// <summary>Counts how often the player has played, on this computer and across starts.</summary>
public sealed class ZAnalyticsModel(Preferences preferences, ZLog log)
{
    private const string SessionIdKey = "_ANALYTICS_SESSION_ID";
    private const string GameplayStartedKey = "_ANALYTICS_GAMEPLAY_STARTED_ID";
    private const string GameplayFinishedKey = "_ANALYTICS_GAMEPLAY_FINISHED_ID";
    private const string GameplayCountDuelKey = "_ANALYTICS_GAMEPLAY_COUNT_Duel";
    private const string GameplayCountVillageAttackKey = "_ANALYTICS_GAMEPLAY_COUNT_VillageAttack";
    private const string GameplayCountVillageRaidKey = "_ANALYTICS_GAMEPLAY_COUNT_VillageRaid";

    /// <summary>The number of the latest session that is known; -1 if none is.</summary>
    public long SessionId => Read(SessionIdKey, -1);

    /// <summary>How often the player has come to the slot machine.</summary>
    public long GameplayStarted => Read(GameplayStartedKey);

    /// <summary>How often the player has left the slot machine.</summary>
    public long GameplayFinished => Read(GameplayFinishedKey);

    public long GameplayCountDuel => Read(GameplayCountDuelKey);

    public long GameplayCountVillageAttack => Read(GameplayCountVillageAttackKey);

    public long GameplayCountVillageRaid => Read(GameplayCountVillageRaidKey);

    public void SetSessionId(long id)
    {
        Write(SessionIdKey, id);
        log.Message<ZAnalyticsModel>(string.Create(CultureInfo.InvariantCulture, $"Session Id was set up to '{id}'"));
    }

    /// <summary>Takes over what the server has counted, unless this computer has counted further.</summary>
    public void SetGameplayStarted(long current) => Write(GameplayStartedKey, Math.Max(current, GameplayStarted));

    public void SetGameplayFinished(long current) => Write(GameplayFinishedKey, Math.Max(current, GameplayFinished));

    public long RecordGameplayStarted() => Write(GameplayStartedKey, GameplayStarted + 1);

    public long RecordGameplayFinished() => Write(GameplayFinishedKey, GameplayFinished + 1);

    public void SetGameplayCountDuel(long current) => Write(GameplayCountDuelKey, current);

    public void SetGameplayCountVillageAttack(long current) => Write(GameplayCountVillageAttackKey, current);

    public void SetGameplayCountVillageRaid(long current) => Write(GameplayCountVillageRaidKey, current);

    private long Read(string key, long absent = 0) =>
        long.TryParse(preferences.GetString(key), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long value)
            ? value
            : absent;

    private long Write(string key, long value)
    {
        preferences.SetString(key, value.ToString(CultureInfo.InvariantCulture));
        preferences.Save();
        return value;
    }
}
