using System.Diagnostics.CodeAnalysis;

namespace HoardQuest.Engine.Injection;

/// <summary>
/// Creates the game's services and fills objects with them. Bindings may change at any time, because the models of an account
/// are bound anew at every sign-in. Used on the main thread only.
/// </summary>
public sealed class Container : IDisposable
{
    private readonly Container? _parent;
    private readonly Assembler _assembler;
    private readonly List<Container> _children = [];
    private readonly BindingTable _bindings = new();
    private readonly Stack<IDisposable> _made = new();
    private bool _isDisposed;

    public Container()
        : this("application", null)
    {
    }

    private Container(string name, Container? parent)
    {
        Name = name;
        _parent = parent;
        Family = parent?.Family ?? new ContainerFamily();
        _assembler = new Assembler(this);
    }

    public string Name { get; }

    internal ContainerFamily Family { get; }

    /// <summary>Creates a container that also finds what this one has, and ends with it at the latest.</summary>
    public Container CreateChild(string name)
    {
        ObjectDisposedException.ThrowIf(_isDisposed, this);
        var child = new Container(name, this);
        _children.Add(child);
        return child;
    }

    public Binding<T> Bind<T>()
    {
        ObjectDisposedException.ThrowIf(_isDisposed, this);
        var binding = new Binding<T>(_bindings, Family);
        _bindings.Add(binding);
        return binding;
    }

    /// <summary>
    /// Removes every binding of the type from this container, or only those with the id. Objects that they made and kept live on until
    /// the container is disposed.
    /// </summary>
    public void Unbind<T>(string? id = null) => _bindings.Remove(typeof(T), id);

    /// <summary>Puts the instance in the place of every binding that this container has for the type.</summary>
    public void Rebind<T>(T instance)
    {
        ArgumentNullException.ThrowIfNull(instance);
        Unbind<T>();
        Bind<T>().FromInstance(instance);
    }

    public T Resolve<T>(string? id = null) => (T)Resolve(typeof(T), id);

    public object Resolve(Type type, string? id = null) =>
        TryResolve(type, id, out object? value) ? value : throw Refuse(type, id, $"is not bound in {this}");

    /// <summary>Resolves the type if it is bound. Still throws if its object can't be made.</summary>
    public bool TryResolve<T>([MaybeNullWhen(false)] out T value)
    {
        bool isBound = TryResolve(typeof(T), null, out object? found);
        value = isBound ? (T)found! : default;
        return isBound;
    }

    public bool IsBound<T>() => IsBound(typeof(T), null);

    /// <summary>Creates an object that needs no binding, with these arguments and what is bound, and injects it.</summary>
    public T Create<T>(params object[] extra) => (T)_assembler.Create(typeof(T), extra);

    /// <summary>
    /// Fills the members marked with <see cref="InjectAttribute"/>, then calls <c>Construct</c> with what its parameters ask for.
    /// Where a class and its base each declare one, both are called, the base's first.
    /// </summary>
    public void Inject(object target, params object[] extra) => _assembler.Inject(target, extra);

    /// <summary>Starts each <see cref="IInitializable"/> that is bound as a single object, in order of binding and only once.</summary>
    public void Initialize()
    {
        // Starting a service may bind others, which then get their turn too.
        while (_bindings.First(binding => binding.WantsStart) is { } next)
        {
            next.IsStarted = true;
            var service = (IInitializable)Get(next);
            if (Family.IsFirstToInitialize(service))
            {
                service.Initialize();
            }
        }
    }

    /// <summary>Disposes the containers created from this one, then the objects that it made and kept, the latest first.</summary>
    public void Dispose()
    {
        if (_isDisposed)
        {
            return;
        }

        _isDisposed = true;
        _parent?._children.Remove(this);
        List<Exception> failures = [];
        while (_children.LastOrDefault() is { } child)
        {
            DisposeOne(child, failures);
        }

        while (_made.TryPop(out var made))
        {
            DisposeOne(made, failures);
        }

        _bindings.Clear();
        if (failures.Count > 0)
        {
            throw new AggregateException($"Not everything in {this} could be disposed.", failures);
        }
    }

    public override string ToString() =>
        $"container '{Name}'{(_isDisposed ? " (disposed)" : "")}{(_parent is null ? "" : $" inside {_parent}")}";

    internal bool CanGive(Dependency dependency) => dependency.Defer is not null || IsBound(dependency.Type, dependency.Id);

    internal object Give(Dependency dependency) =>
        dependency.Defer is { } defer && !IsBound(dependency.Type, dependency.Id)
            ? defer(this, dependency)
            : ResolveFor(dependency, dependency.Type);

    /// <summary>Resolves the type, and names the place that asked if that fails.</summary>
    internal object ResolveFor(Dependency dependency, Type type)
    {
        Family.Requests.Push(dependency);
        try
        {
            return Resolve(type, dependency.Id);
        }
        finally
        {
            Family.Requests.Pop();
        }
    }

    private static void DisposeOne(IDisposable made, List<Exception> failures)
    {
        try
        {
            made.Dispose();
        }
        catch (Exception failure)
        {
            failures.Add(failure);
        }
    }

    private bool IsBound(Type type, string? id) =>
        (type == typeof(Container) && id is null) || _bindings.Find(type, id, out _) is not null || _parent?.IsBound(type, id) == true;

    private bool TryResolve(Type type, string? id, [NotNullWhen(true)] out object? value)
    {
        if (type == typeof(Container) && id is null)
        {
            value = this;
            return true;
        }

        for (var container = this; container is not null; container = container._parent)
        {
            if (container._bindings.Find(type, id, out bool isAmbiguous) is { } binding)
            {
                value = isAmbiguous ? throw Refuse(type, id, $"is bound more than once in {container}") : container.Get(binding);
                return true;
            }
        }

        value = null;
        return false;
    }

    private object Get(Binding binding)
    {
        if (binding.Instance is { } instance)
        {
            return instance;
        }

        if (binding.IsBeingMade)
        {
            throw Refuse(binding.Implementation, binding.Id, $"needs itself in {this}; a Live or Lazy on the way breaks the circle");
        }

        binding.IsBeingMade = true;
        try
        {
            object made = binding.Factory?.Invoke(this) ?? _assembler.Create(binding.Implementation, []);
            if (binding.IsSingle)
            {
                Keep(binding, made);
            }

            return made;
        }
        finally
        {
            binding.IsBeingMade = false;
        }
    }

    private void Keep(Binding binding, object made)
    {
        binding.Instance = made;
        if (Family.Hold(made) && made is IDisposable disposable)
        {
            _made.Push(disposable);
        }
    }

    private InjectionException Refuse(Type type, string? id, string reason) =>
        new($"{type.ToText()}{(id is null ? "" : $" with id '{id}'")} {reason}. {Family.DescribeRequests()}");
}
