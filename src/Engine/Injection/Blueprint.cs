using System.Collections.Concurrent;
using System.Reflection;

namespace HoardQuest.Engine.Injection;

/// <summary>What a type asks of the container: constructors, marked members and <c>Construct</c> methods, base class first.</summary>
internal sealed class Blueprint
{
    private const BindingFlags Declared =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    // What a type asks for never changes, so all containers share it; tests run theirs in parallel.
    private static readonly ConcurrentDictionary<Type, Blueprint> Known = new();

    private readonly Type _type;
    private Constructor[]? _constructors;

    private Blueprint(Type type)
    {
        _type = type;
        var above = type.BaseType is { } parent && parent != typeof(object) ? Of(parent) : null;
        Members = [.. above?.Members ?? [], .. MembersOf(type)];
        Constructs = [.. above?.Constructs ?? [], .. ConstructsOf(type)];
        IsEmpty = Members.Length == 0 && Constructs.Length == 0;
    }

    public Member[] Members { get; }

    public Construct[] Constructs { get; }

    /// <summary>Whether there is nothing to inject, which holds for most nodes.</summary>
    public bool IsEmpty { get; }

    /// <summary>Those with the most parameters first. Non-public ones count only if there is no public one.</summary>
    public Constructor[] Constructors => _constructors ??= ReadConstructors();

    public static Blueprint Of(Type type) => Known.GetOrAdd(type, static type => new Blueprint(type));

    private static IEnumerable<Member> MembersOf(Type type)
    {
        foreach (var field in type.GetFields(Declared).Where(field => field.IsDefined(typeof(InjectAttribute))))
        {
            yield return new(Dependency.Of(field, field.FieldType), field.SetValue);
        }

        foreach (var property in type.GetProperties(Declared).Where(property => property.IsDefined(typeof(InjectAttribute), false)))
        {
            yield return new(Dependency.Of(property, property.PropertyType), SetterOf(property));
        }
    }

    private static Action<object, object?> SetterOf(PropertyInfo property)
    {
        if (property.CanWrite)
        {
            return property.SetValue;
        }

        var field = property.DeclaringType!.GetField($"<{property.Name}>k__BackingField", Declared)
            ?? throw new InjectionException($"{property.DeclaringType.ToText()}.{property.Name} can't be injected: it has no setter.");
        return field.SetValue;
    }

    // An override is called once, in the place of the method that it overrides.
    private static IEnumerable<Construct> ConstructsOf(Type type) =>
        from method in type.GetMethods(Declared)
        where method.Name == "Construct" && method.ReturnType == typeof(void) && !method.IsGenericMethod
        where method.GetBaseDefinition() == method
        select new Construct(ParametersOf(method), MethodInvoker.Create(method));

    private static Dependency[] ParametersOf(MethodBase method) => [.. method.GetParameters().Select(Dependency.Of)];

    private Constructor[] ReadConstructors()
    {
        var all = _type.IsAbstract ? [] : _type.GetConstructors(Declared);
        var open = all.Where(constructor => constructor.IsPublic).ToArray();
        return
        [
            .. from constructor in open.Length > 0 ? open : all
               orderby constructor.GetParameters().Length descending
               select new Constructor(ParametersOf(constructor), ConstructorInvoker.Create(constructor)),
        ];
    }

    internal sealed record Member(Dependency Dependency, Action<object, object?> Set);

    internal sealed record Construct(Dependency[] Parameters, MethodInvoker Method);

    internal sealed record Constructor(Dependency[] Parameters, ConstructorInvoker Method);
}
