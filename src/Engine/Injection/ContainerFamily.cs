using System.Runtime.CompilerServices;

namespace HoardQuest.Engine.Injection;

/// <summary>What an application's container shares with those of its scenes.</summary>
internal sealed class ContainerFamily
{
    private static readonly object Marked = new();

    private readonly ConditionalWeakTable<object, object> _held = [];
    private readonly ConditionalWeakTable<object, object> _initialized = [];

    /// <summary>The places whose requests are being served, the innermost on top.</summary>
    public Stack<Dependency> Requests { get; } = new();

    /// <summary>
    /// Notes that a binding holds the object; false if another one did before. A factory may return what another binding
    /// made or was given, and such an object is not the factory's to dispose.
    /// </summary>
    public bool Hold(object instance) => _held.TryAdd(instance, Marked);

    public bool IsFirstToInitialize(object instance) => _initialized.TryAdd(instance, Marked);

    public string DescribeRequests() =>
        Requests.Count == 0 ? "Asked for directly." : $"Asked for by {string.Join(" > ", Requests.Reverse())}.";
}
