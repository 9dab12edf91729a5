using System.Reflection;

namespace HoardQuest.Engine.Injection;

/// <summary>Wrappers that ask the container when their value is needed, not when the object that holds them is made.</summary>
internal static class Deferred
{
    private static readonly Dictionary<Type, string> Makers = new()
    {
        [typeof(Live<>)] = nameof(MakeLive),
        [typeof(Lazy<>)] = nameof(MakeLazy),
        [typeof(Func<>)] = nameof(MakeFunc),
    };

    public static Func<Container, Dependency, object>? MakerOf(Type type) =>
        type.IsGenericType && Makers.TryGetValue(type.GetGenericTypeDefinition(), out string? maker)
            ? typeof(Deferred).GetMethod(maker, BindingFlags.Static | BindingFlags.NonPublic)!
                .MakeGenericMethod(type.GenericTypeArguments)
                .CreateDelegate<Func<Container, Dependency, object>>()
            : null;

    private static Func<T> MakeFunc<T>(Container container, Dependency dependency) =>
        () => (T)container.ResolveFor(dependency, typeof(T));

    private static Live<T> MakeLive<T>(Container container, Dependency dependency) => new(MakeFunc<T>(container, dependency));

    // This mode forgets a failure, so that a value asked for too early is there when asked for again.
    private static Lazy<T> MakeLazy<T>(Container container, Dependency dependency) =>
        new(MakeFunc<T>(container, dependency), LazyThreadSafetyMode.PublicationOnly);
}
