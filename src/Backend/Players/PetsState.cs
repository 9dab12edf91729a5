using System.Text.Json.Serialization;
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Tuning;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Backend.Players;

/// <summary>The player's pets and their supplies.</summary>
internal sealed class PetsState
{
    /// <summary>Digs once more in a raid.</summary>
    public const string Racoon = "racoon";

    /// <summary>Strikes through guards.</summary>
    public const string Lion = "leo";

    /// <summary>Stops those who attack the player's village.</summary>
    public const string Corgi = "corgi";

    public static IReadOnlyList<string> Names { get; } = [Racoon, Lion, Corgi];

    public long Food { get; set; }

    /// <summary>Experience that can still be given to a pet.</summary>
    public long Experience { get; set; }

    public DateTimeOffset FedForFreeAt { get; set; } = DateTimeOffset.UnixEpoch;

    /// <summary>The pet that comes along. There always is one, even before the player has found any.</summary>
    public string Selected { get; set => field = Names.Contains(value) ? value : Racoon; } = Racoon;

    /// <summary>Those that the player has found, by name.</summary>
    public Dictionary<string, PetRecord> Found { get; set; } = [];

    /// <summary>The food, capped at what a 32-bit number holds.</summary>
    [JsonIgnore]
    public int ShownFood => (int)Math.Min(Food, int.MaxValue);

    [JsonIgnore]
    public int ShownExperience => (int)Math.Min(Experience, int.MaxValue);

    /// <summary>The pet that comes along, or one that has learnt nothing yet.</summary>
    [JsonIgnore]
    public PetRecord Companion => Found.GetValueOrDefault(Selected) ?? new PetRecord();

    /// <summary>How well a pet works at a moment, whether or not it comes along; null while it sleeps.</summary>
    public PetLevelTuning? AtWork(string name, Call call, DateTimeOffset moment) =>
        Found.GetValueOrDefault(name) is { } pet && pet.AwakeUntil > moment.ToUnixTimeMilliseconds()
            ? pet.RowOf(call.Tuning.Server.Pets)
            : null;

    public PetsModelResponse Describe(Call call)
    {
        var tuning = call.Tuning.Server.Pets;
        return new()
        {
            pets = [.. Names.Select(name => Describe(name, tuning, call.NowMilliseconds))],
            attackPetsLevels = LevelsOf(tuning, level => level.Attack),
            defencePetsLevels = LevelsOf(tuning, level => level.Defence),
            raidPetsLevels = LevelsOf(tuning, level => level.Raid),
            food = ShownFood,
            expBooster = ShownExperience,
            durationOfAwakening = (long)TimeSpan.FromHours(tuning.AwakeHours).TotalMilliseconds,
            freeFeedDelaySeconds = (long)TimeSpan.FromHours(tuning.FreeFeedHours).TotalSeconds,
        };
    }

    private PetResponseParameters Describe(string name, PetsTuning tuning, long now)
    {
        var pet = Found.GetValueOrDefault(name) ?? new PetRecord();
        long awake = Math.Max(0, pet.AwakeUntil - now);
        return new()
        {
            name = name,
            level = pet.Level,
            experience = pet.Experience,
            needExperience = (int)pet.NeedOf(tuning),
            status = !Found.ContainsKey(name) ? PetStatus.None : awake > 0 ? PetStatus.Active : PetStatus.Inactive,
            remainingActivationTime = awake,
            isOpeningAnimationPassed = pet.IsIntroduced,
            isSelected = name == Selected,
        };
    }

    private static IReadOnlyList<PetsLevelSettings> LevelsOf(PetsTuning tuning, Func<PetLevelTuning, int> percentage) =>
    [
        .. tuning.Levels.Select(level => new PetsLevelSettings
        {
            level = level.Level,
            experience = level.Experience,
            bonusPercent = percentage(level),
        }),
    ];
}

/// <summary>A pet that the player has found; it is awake until a moment in milliseconds since 1970.</summary>
internal sealed record PetRecord(int Level = 1, int Experience = 0, long AwakeUntil = 0, bool IsIntroduced = false)
{
    /// <summary>The experience that leads to the next level.</summary>
    public long NeedOf(PetsTuning tuning) => RowOf(tuning).Experience;

    public PetLevelTuning RowOf(PetsTuning tuning) => tuning.Levels[Math.Clamp(Level, 1, tuning.Levels.Count) - 1];
}
