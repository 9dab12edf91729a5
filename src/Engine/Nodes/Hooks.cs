/*
 * Works out by reflection which hooks a node type overrides, as flags that can be joined. Type
 * answers from a thread-safe cache; on a miss, Find asks Overrides once per hook.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace HoardQuest.Engine.Nodes;

/// <summary>What a type of node takes part in. Only nodes that override a hook are visited for it.</summary>
[Flags]
internal enum Hooks
{
    None = 0,
    Started = 1,
    FixedUpdate = 2,
    Update = 4,
    LateUpdate = 8,
    Paint = 16,
    Touched = 32,
}

internal static class HooksOf
{
    private static readonly ConcurrentDictionary<Type, Hooks> Known = new();

    public static Hooks Type(Type type) => Known.GetOrAdd(type, Find);

    private static Hooks Find(Type type) =>
        Overrides(type, "Started", Hooks.Started)
        | Overrides(type, "FixedUpdate", Hooks.FixedUpdate)
        | Overrides(type, "Update", Hooks.Update)
        | Overrides(type, "LateUpdate", Hooks.LateUpdate)
        | Overrides(type, "Paint", Hooks.Paint)
        | Overrides(type, "Touched", Hooks.Touched);

    private static Hooks Overrides(Type type, string name, Hooks hook)
    {
        // The type must be Node or derive from it, because the walk up the base types ends only at
        // Node. Node itself yields None.
        for (var owner = type; owner != typeof(Node); owner = owner!.BaseType)
        {
            // GetBaseDefinition must lead back to Node, so a method that merely shares a hook's
            // name doesn't count.
            if (owner!.GetMethods(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public | BindingFlags.DeclaredOnly)
                .Any(m => m.Name == name && m.IsVirtual && m.GetBaseDefinition().DeclaringType == typeof(Node)))
            {
                return hook;
            }
        }

        return Hooks.None;
    }
}
