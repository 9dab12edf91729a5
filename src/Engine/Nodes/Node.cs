using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using R3;

namespace HoardQuest.Engine.Nodes;

/// <summary>
/// Anything on screen. Its life: constructed, injected, <see cref="Created"/> (still inside the call that adds it),
/// <see cref="Started"/> (before its first enabled frame), the update hooks, <see cref="Destroyed"/>.
/// </summary>
public partial class Node : IExisting
{
    private static readonly List<Node> NoChildren = [];

    private readonly Hooks _hooks;
    private List<Node> _children = NoChildren;
    private CompositeDisposable? _lifetime;
    private Phase _phase;
    private bool _enabled = true;
    private bool _isOn;
    private bool _hasStarted;

    public Node() => _hooks = HooksOf.Type(GetType());

    private enum Phase
    {
        New,
        Injected,
        Created,
        Destroyed,
    }

    public Node? Parent { get; private set; }

    /// <summary>The nodes inside this one, the later above the earlier. Setting it adds the given nodes.</summary>
    public IReadOnlyList<Node> Children
    {
        get => _children;
        set
        {
            foreach (var child in value)
            {
                Add(child);
            }
        }
    }

    /// <summary>A mark to find this node by.</summary>
    public string? Tag { get; set; }

    /// <summary>Whether the node is switched on. If not, neither it nor anything inside it is drawn, touched or updated.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value)
            {
                return;
            }

            _enabled = value;
            ShownChanged();
            Parent?.ChildrenChanged();
            UpdateIsOn();
        }
    }

    /// <summary>Whether the node is on the stage, and enabled together with everything that it lies in.</summary>
    public bool IsOn => _isOn;

    public bool Exists => _phase != Phase.Destroyed;

    /// <summary>What ends with this node, such as its subscriptions.</summary>
    public CompositeDisposable Lifetime => _lifetime ??= [];

    internal Stage? Stage { get; private set; }

    /// <summary>The container that fills this node and those inside it.</summary>
    protected internal Container? Container { get; private set; }

    protected Motions Motions => GameLoop.Current.Motions;

    public T Add<T>(T child)
        where T : Node => Insert(_children.Count, child);

    /// <summary>Adds a node that is filled from another container than those round it.</summary>
    public T Add<T>(T child, Container container)
        where T : Node
    {
        child.Container = container;
        return Add(child);
    }

    /// <summary>Adds a node at this index. The nodes from there on move up and are drawn above it.</summary>
    public T Insert<T>(int index, T child)
        where T : Node
    {
        ObjectDisposedException.ThrowIf(!Exists, this);
        ObjectDisposedException.ThrowIf(!child.Exists, child);
        if (child.Parent is not null)
        {
            child.Detach();
        }

        if (ReferenceEquals(_children, NoChildren))
        {
            _children = [];
        }

        // Taking out a child that was here already may have left the index beyond the end.
        _children.Insert(Math.Min(index, _children.Count), child);
        child.Parent = this;
        child.Remeasure();
        child.ShownChanged();
        ChildrenChanged();
        if (_phase == Phase.Created)
        {
            child.Enter(this);
        }

        return child;
    }

    /// <summary>Moves this node to another index among its neighbours. Those with a higher index are drawn above it.</summary>
    public void MoveTo(int index)
    {
        if (Parent is not { } parent)
        {
            return;
        }

        parent._children.Remove(this);
        parent._children.Insert(Math.Clamp(index, 0, parent._children.Count), this);
        ShownChanged();
        parent.ChildrenChanged();
    }

    public void MoveToTop() => MoveTo(int.MaxValue);

    /// <summary>Takes the node out of its parent at once and ends it with everything inside it.</summary>
    public void Destroy()
    {
        if (!Exists)
        {
            return;
        }

        Detach();
        End();
    }

    public void DestroyChildren()
    {
        while (_children.Count > 0)
        {
            _children[^1].Destroy();
        }
    }

    /// <summary>The first node of this kind inside this one, itself included; null if there is none.</summary>
    public T? Find<T>(string? tag = null)
        where T : class
    {
        if (this is T found && (tag is null || Tag == tag))
        {
            return found;
        }

        foreach (var child in _children)
        {
            if (child.Find<T>(tag) is { } inside)
            {
                return inside;
            }
        }

        return null;
    }

    public IEnumerable<T> FindAll<T>(string? tag = null)
        where T : class
    {
        if (this is T found && (tag is null || Tag == tag))
        {
            yield return found;
        }

        foreach (var child in _children)
        {
            foreach (var inside in child.FindAll<T>(tag))
            {
                yield return inside;
            }
        }
    }

    /// <summary>The nearest node of this kind that this one lies in.</summary>
    public T? FindAbove<T>()
        where T : class
    {
        for (var node = Parent; node is not null; node = node.Parent)
        {
            if (node is T found)
            {
                return found;
            }
        }

        return null;
    }
}
