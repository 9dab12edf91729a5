namespace HoardQuest.Engine.Injection;

/// <summary>How a container comes by the object that is asked for.</summary>
public abstract class Binding
{
    private protected Binding(Type contract)
    {
        Contracts = [contract];
        Implementation = contract;
    }

    internal Type[] Contracts { get; private protected set; }

    internal Type Implementation { get; private protected set; }

    internal string? Id { get; private protected set; }

    internal bool IsSingle { get; private protected set; } = true;

    /// <summary>Makes the object; without it, the container calls a constructor of the implementation.</summary>
    internal Func<Container, object>? Factory { get; private protected set; }

    /// <summary>The single object, once there is one.</summary>
    internal object? Instance { get; set; }

    internal bool IsBeingMade { get; set; }

    internal bool IsStarted { get; set; }

    internal bool WantsStart => IsSingle && !IsStarted && Implementation.IsAssignableTo(typeof(IInitializable));
}

/// <summary>Says where the objects for <typeparamref name="T"/> come from; unless told otherwise, one is made and kept.</summary>
public sealed class Binding<T> : Binding
{
    private readonly BindingTable _table;
    private readonly ContainerFamily _family;

    internal Binding(BindingTable table, ContainerFamily family)
        : base(typeof(T))
    {
        _table = table;
        _family = family;
    }

    public Binding<T> To<TImplementation>()
        where TImplementation : T
    {
        Implementation = typeof(TImplementation);
        return this;
    }

    public Binding<T> ToSelf() => To<T>();

    /// <summary>The object is also found by the interfaces of the implementation named so far, except those of .NET.</summary>
    public Binding<T> WithInterfaces() => FoundBy(InterfacesOfImplementation().Prepend(typeof(T)));

    /// <summary>Hands out this object as it is: it is neither injected nor disposed by the container.</summary>
    public Binding<T> FromInstance(T instance)
    {
        ArgumentNullException.ThrowIfNull(instance);
        Implementation = instance.GetType();
        Instance = instance;
        _family.Hold(instance);
        return this;
    }

    /// <summary>
    /// Hands out what the factory returns, as it is: one that needs injecting is made with <see cref="Container.Create{T}"/>.
    /// </summary>
    public Binding<T> FromFactory<TImplementation>(Func<Container, TImplementation> create)
        where TImplementation : T
    {
        Implementation = typeof(TImplementation);
        Factory = container => create(container)
            ?? throw new InjectionException($"The factory of {typeof(T).ToText()} in {container} returned nothing.");
        return this;
    }

    /// <summary>A new object for each request. The caller has to dispose it, not the container.</summary>
    public Binding<T> AsTransient()
    {
        IsSingle = false;
        return this;
    }

    /// <summary>Found only by those who name this id.</summary>
    public Binding<T> WithId(string id)
    {
        Id = id;
        return this;
    }

    // Nobody asks for a service by an interface of .NET or by the container's own.
    private IEnumerable<Type> InterfacesOfImplementation() =>
        Implementation.GetInterfaces().Where(type => type.Namespace?.StartsWith("System", StringComparison.Ordinal) != true
            && type != typeof(IInitializable));

    private Binding<T> FoundBy(IEnumerable<Type> contracts)
    {
        _table.Remove(this);
        Contracts = [.. contracts.Distinct()];
        _table.Add(this);
        return this;
    }
}
