using System.Collections.ObjectModel;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.LiveEvents;

/// <summary>The calendar's rewards.</summary>
public sealed record MarathonSettings : ISettings
{
    public static string Name => "marathons";

    public ShortMarathonSettings ShortMarathon { get; init => field = value ?? new(); } = new();
    public LongMarathonSettings LongMarathon { get; init => field = value ?? new(); } = new();
}

/// <summary>The weeks of the calendar, by village level.</summary>
public sealed record ShortMarathonSettings
{
    public IReadOnlyList<ShortMarathonLevelSettings> Levels { get; init => field = value ?? []; } = [];
}

/// <summary>The seven rewards of a week.</summary>
public sealed record ShortMarathonLevelSettings
{
    public IReadOnlyList<string> DaysRewardListId { get; init => field = value ?? []; } = [];
}

/// <summary>The months of the calendar, by village level.</summary>
public sealed record LongMarathonSettings
{
    public IReadOnlyList<LongMarathonLevelSettings> Levels { get; init => field = value ?? []; } = [];
}

/// <summary>The rewards of a month, under the number of their day, counted from 0.</summary>
public sealed record LongMarathonLevelSettings
{
    public IReadOnlyDictionary<string, string> DayRewards
    {
        get;
        init => field = value ?? ReadOnlyDictionary<string, string>.Empty;
    } = ReadOnlyDictionary<string, string>.Empty;
}
