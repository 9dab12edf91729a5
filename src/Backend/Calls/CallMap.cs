using System.Text.Json;

namespace HoardQuest.Backend.Calls;

/// <summary>
/// Collects the calls that the features answer. An address is written as the game sends it, with variable parts in braces.
/// All but "anon/..." need a signed-in player.
/// </summary>
public sealed class CallMap
{
    private readonly List<CallRoute> _routes = [];
    private readonly List<Action<Call>> _preparations = [];

    internal IReadOnlyList<CallRoute> Routes => _routes;

    internal IReadOnlyList<Action<Call>> Preparations => _preparations;

    /// <summary>Answers a call. Null is sent as an empty answer, which the game reads as null again.</summary>
    public void Get(string address, Func<Call, object?> rule) => _routes.Add(new(HttpMethods.Get, address, (call, _) => rule(call)));

    /// <summary>Answers a call that only wants something done.</summary>
    public void Get(string address, Action<Call> rule) => Get(address, call => Done(rule, call));

    /// <summary>Answers a call that brings a request record.</summary>
    public void Post<TRequest>(string address, Func<Call, TRequest, object?> rule)
        where TRequest : class =>
        _routes.Add(new(HttpMethods.Post, address, (call, body) => rule(call, Read<TRequest>(body))));

    /// <summary>
    /// Runs a rule before each new call of a signed-in player, in the same transaction: what time has brought is then up to date.
    /// The player may not have begun to play yet.
    /// </summary>
    public void BeforeEachCall(Action<Call> rule) => _preparations.Add(rule);

    private static object Done(Action<Call> rule, Call call)
    {
        rule(call);
        return new object();
    }

    private static TRequest Read<TRequest>(string body)
    {
        try
        {
            return WireJson.Read<TRequest>(body) ?? throw new BadCallException("The call has no body.");
        }
        catch (JsonException error)
        {
            throw new BadCallException("The body of the call can't be read.", error);
        }
    }
}

/// <summary>One address and the rule behind it.</summary>
internal sealed record CallRoute(string Method, string Address, Func<Call, string, object?> Rule)
{
    public bool NeedsPlayer => !Address.StartsWith("anon/", StringComparison.Ordinal);
}
