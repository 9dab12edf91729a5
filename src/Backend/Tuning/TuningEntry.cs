/*
 * Wraps a JSON value together with its path, so that rules can walk through a file and get
 * readable errors. The indexers, Items and Members create child entries with longer paths, while
 * Text, Number and Fraction end the walk with a plain value. All of them throw a TuningException
 * when the value has another form.
 */
using System.Text.Json;

namespace HoardQuest.Backend.Tuning;

/// <summary>An entry of a tuning file that knows where it stands, so that a complaint can name it.</summary>
/// <remarks>A class, not a struct: .NET ships LINQ over classes precompiled, which makes every start faster.</remarks>
internal sealed record TuningEntry(string Place, JsonElement Value)
{
    public TuningEntry this[string name] =>
        Value.ValueKind == JsonValueKind.Object && Value.TryGetProperty(name, out var found)
            ? new(Separate(name), found)
            : throw new TuningException($"{Place}: \"{name}\" is missing.");

    public TuningEntry this[int index] =>
        Items.ElementAtOrDefault(index) ?? throw new TuningException($"{Place} has no entry {index}.");

    public IReadOnlyList<TuningEntry> Items => [.. Expect(JsonValueKind.Array).EnumerateArray().Select(EntryAt)];

    public IReadOnlyDictionary<string, TuningEntry> Members
    {
        get
        {
            Dictionary<string, TuningEntry> members = [];
            foreach (var member in Expect(JsonValueKind.Object).EnumerateObject())
            {
                // JSON parsing lets repeated names through, and the indexer by name would quietly
                // take the last one.
                if (!members.TryAdd(member.Name, new(Separate(member.Name), member.Value)))
                {
                    throw new TuningException($"{Place}: \"{member.Name}\" stands there twice.");
                }
            }

            return members;
        }
    }

    public string Text => Expect(JsonValueKind.String).GetString()!;

    /// <summary>
    /// Refuses 2.5, and also whole numbers beyond the range of a long.
    /// </summary>
    public long Number =>
        Expect(JsonValueKind.Number).TryGetInt64(out long number)
            ? number
            : throw new TuningException($"{Place} must be a whole number.");

    public double Fraction => Expect(JsonValueKind.Number).GetDouble();

    /// <summary>
    /// The rules put entries straight into their messages and rely on getting the path, not a
    /// record's usual listing.
    /// </summary>
    public override string ToString() => Place;

    private TuningEntry EntryAt(JsonElement item, int index) => new($"{Place}[{index}]", item);

    /// <summary>
    /// The first step below a file gets a colon and later ones a dot, as in "server.json:
    /// spin.bets".
    /// </summary>
    private string Separate(string name) => Place.EndsWith(".json", StringComparison.Ordinal) ? $"{Place}: {name}" : $"{Place}.{name}";

    private JsonElement Expect(JsonValueKind kind) =>
        Value.ValueKind == kind ? Value : throw new TuningException($"{Place} must be of the kind {kind}, not {Value.ValueKind}.");
}
