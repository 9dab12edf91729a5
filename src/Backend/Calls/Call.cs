using System.Globalization;
using HoardQuest.Backend.Accounts;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Storage;
using HoardQuest.Backend.Tuning;

namespace HoardQuest.Backend.Calls;

/// <summary>One call of a player, with all that a game rule may ask for. What the rule changes is kept as a whole or not at all.</summary>
public sealed class Call
{
    private readonly CallPath _path;

    internal Call(CallPath path, CallServices services, string playerId, DocumentSet documents)
    {
        _path = path;
        PlayerId = playerId;
        Documents = documents;
        Services = services;
        Now = services.Time.GetUtcNow();
    }

    /// <summary>The caller's id; empty for calls that need no sign-in.</summary>
    public string PlayerId { get; }

    /// <summary>Everyone's documents, to read and to write.</summary>
    public DocumentSet Documents { get; }

    public DateTimeOffset Now { get; }

    /// <summary>The time as clients write it: milliseconds since 1970 UTC.</summary>
    public long NowMilliseconds => Now.ToUnixTimeMilliseconds();

    public Random Random => Services.Random;

    public TuningFiles Tuning => Services.Tuning;

    public AccountService Accounts => Services.Accounts;

    /// <summary>Whether the aids of development builds are answered here.</summary>
    public bool IsForDevelopers => Services.IsForDevelopers;

    /// <summary>The address of this server as the caller wrote it.</summary>
    public string ServerAddress => _path.ServerAddress;

    internal CallServices Services { get; }

    internal bool SynchronisesBalances { get; private set; }

    /// <summary>
    /// How many documents were written only to note that the player has called. No answer is kept because of them, or an idle game would
    /// soon push out the answers that count.
    /// </summary>
    internal int IdleWrites { get; set; }

    /// <summary>The player who calls; null until a rule needs it. All rules of a call change the same object.</summary>
    internal Player? Player { get; set; }

    /// <summary>
    /// Lets the client take coins, energy and duel tokens from the player's document. For calls whose gain it doesn't add itself.
    /// </summary>
    public void SynchroniseBalances() => SynchronisesBalances = true;

    /// <summary>A part of the address, as in "guest/pets/select/{pet}"; empty if it was left out.</summary>
    public string Text(string name) => _path.Part(name);

    public long Number(string name) =>
        long.TryParse(Text(name), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long number)
            ? number
            : throw new BadCallException($"{{{name}}} must be a whole number.");

    /// <summary>A part of the address that names a member of an enumeration, or gives its number.</summary>
    public T Choice<T>(string name)
        where T : struct, Enum =>
        Enum.TryParse(Text(name), ignoreCase: true, out T choice) && Enum.IsDefined(choice)
            ? choice
            : throw new BadCallException($"{{{name}}} must be one of {string.Join(", ", Enum.GetNames<T>())}.");
}
