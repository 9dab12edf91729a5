/*
 * Bundles the settings, clock, chance and accounts that the rules of calls work with; the three
 * members in the body are created with the record, so what they remember lasts as long as it does.
 */
using HoardQuest.Backend.Accounts;
using HoardQuest.Backend.Documents;
using HoardQuest.Backend.Hosting;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Push;
using HoardQuest.Backend.Tuning;

namespace HoardQuest.Backend.Calls;

/// <summary>What all calls of one server share.</summary>
internal sealed record CallServices(
    TuningFiles Tuning,
    AccountService Accounts,
    EventStreams Streams,
    TimeProvider Time,
    Random Random,
    OperatorFile Operator,
    string Language,
    bool IsForDevelopers)
{
    public RecentPlayers RecentPlayers { get; } = new();

    public StoredAnswers Answers { get; } = new();

    public AwayPlayers Away { get; } = new(Time);
}
