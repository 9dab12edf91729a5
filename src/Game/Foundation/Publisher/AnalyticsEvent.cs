/*
 * Collects the data of a reported event in one dictionary, where the event's name is an entry
 * beside its parameters. Instances come from the Create methods, which return null without a
 * usable name, and the chained setters then all go through Set, which drops empty values. The
 * monetization variant builds on a dictionary that already holds a name and adds the cents.
 */
using System.Diagnostics.CodeAnalysis;
using HoardQuest.Engine.Storage;

namespace HoardQuest.Game.Foundation.Publisher;

/// <summary>Something worth reporting, with its parameters. Parameters without a value are left out.</summary>
public class AnalyticsEvent
{
    private protected const string NameEntry = "name";

    private readonly Log _log;
    private readonly Dictionary<string, object> _eventData;

    private protected AnalyticsEvent(Log log, Dictionary<string, object> eventData) => (_log, _eventData) = (log, eventData);

    public IReadOnlyDictionary<string, object> EventData => _eventData;

    /// <summary>
    /// Empty if the entry is missing or isn't a string.
    /// </summary>
    public string EventName => _eventData.GetValueOrDefault(NameEntry) as string ?? "";

    /// <summary>Creates an event; null, with a warning, if the name is empty.</summary>
    public static AnalyticsEvent? Create(string? eventName, Log log) =>
        IsName(eventName, log) ? new AnalyticsEvent(log, new Dictionary<string, object> { [NameEntry] = eventName }) : null;

    public AnalyticsEvent Value(long value) => Set("value", value);

    public AnalyticsEvent Parameter(string name, bool value) => Set(name, value);

    public AnalyticsEvent Parameter(string name, long value) => Set(name, value);

    public AnalyticsEvent Parameter(string name, double value) => Set(name, value);

    public AnalyticsEvent Parameter(string name, string? value) => Set(name, value);

    public AnalyticsEvent ST1(string? value) => Set("st1", value);

    public AnalyticsEvent ST2(string? value) => Set("st2", value);

    public AnalyticsEvent ST3(string? value) => Set("st3", value);

    /// <summary>
    /// Warns about a null or empty name. The monetization event's Create gets here only with a
    /// string, so a missing name gives null there without a warning.
    /// </summary>
    private protected static bool IsName([NotNullWhen(true)] string? eventName, Log log)
    {
        if (string.IsNullOrEmpty(eventName))
        {
            log.Warning("[AnalyticsEvent] Event name can't be null or empty value");
            return false;
        }

        return true;
    }

    private AnalyticsEvent Set(string name, object? value)
    {
        // Only null and the empty string are refused; 0 and false are stored. Value(0).ST1("")
        // therefore keeps "value" and logs an error for "st1". A refused value leaves an earlier
        // one of that name in place, while an accepted one replaces it.
        switch (value)
        {
            case null:
                _log.Error($"[AnalyticsEvent] Parameter can't be null. Parameter {name} won't be added.");
                break;
            case "":
                _log.Error($"[AnalyticsEvent] String parameter can't be empty. Parameter {name} won't be added.");
                break;
            default:
                _eventData[name] = value;
                break;
        }

        return this;
    }
}

/// <summary>An event that brought money.</summary>
public sealed class AnalyticsMonetizationEvent : AnalyticsEvent
{
    /// <summary>
    /// The dictionary is kept, not copied: "cents" and later parameters are written into the very
    /// one that the caller passed.
    /// </summary>
    private AnalyticsMonetizationEvent(Log log, Dictionary<string, object> eventData, int cents)
        : base(log, eventData) => (Cents, eventData["cents"]) = (cents, cents);

    public int Cents { get; }

    /// <summary>Creates one from another event's data; null if the data hold no name.</summary>
    public static AnalyticsMonetizationEvent? Create(Dictionary<string, object> eventData, int cents, Log log) =>
        eventData.GetValueOrDefault(NameEntry) is string name && IsName(name, log)
            ? new AnalyticsMonetizationEvent(log, eventData, cents)
            : null;
}
