/*
 * Carries a node from New through Injected and Created to Destroyed, and keeps it registered with
 * its Stage while it is on. Enter injects a new subtree before Create runs through it from parent
 * to child; a node past New only takes on the new Stage. UpdateIsOn then passes the on state down
 * the tree. Leave undoes the stage side but keeps the phase, so a detached node can enter again,
 * while End is final.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;

namespace HoardQuest.Engine.Nodes;

// What happens to a node from its first moment in the tree to its last.
public partial class Node
{
    /// <summary>Called once, when the node is in the tree and its fields are injected.</summary>
    protected virtual void Created()
    {
    }

    /// <summary>Called once, before the first frame in which the node is enabled.</summary>
    protected virtual void Started()
    {
    }

    /// <summary>Called whenever <see cref="IsOn"/> changes.</summary>
    protected virtual void Switched(bool on)
    {
    }

    protected virtual void FixedUpdate()
    {
    }

    protected virtual void Update()
    {
    }

    protected virtual void LateUpdate()
    {
    }

    protected virtual void Destroyed()
    {
    }

    internal void RunStarted()
    {
        if (_hasStarted || !_isOn)
        {
            return;
        }

        // Set before the call, so Started isn't run again even if it throws.
        _hasStarted = true;
        Started();
    }

    internal void RunFixedUpdate() => FixedUpdate();

    internal void RunUpdate() => Update();

    internal void RunLateUpdate() => LateUpdate();

    /// <summary>Makes this node the root of a part of the picture.</summary>
    internal void EnterStage(Stage stage, Container container)
    {
        Stage = stage;
        Container = container;
        Enter(null);
    }

    private void Enter(Node? parent)
    {
        if (parent is not null)
        {
            Stage = parent.Stage;
        }

        if (_phase == Phase.New)
        {
            Inject(parent?.Container ?? Container!);
            Create();
        }
        else
        {
            // Loops over a copy, since hooks run by a child's Enter may change the list.
            foreach (var child in _children.ToArray())
            {
                child.Enter(this);
            }
        }

        RegisterOrder();
        UpdateIsOn();
    }

    private void Inject(Container container)
    {
        // A container the node already has wins, and is the one handed on to its children.
        Container ??= container;
        Container.Inject(this);
        _phase = Phase.Injected;
        for (int i = 0; i < _children.Count; i++)
        {
            if (_children[i]._phase == Phase.New)
            {
                _children[i].Inject(Container);
            }
        }
    }

    private void Create()
    {
        Stage = Parent?.Stage ?? Stage;
        _phase = Phase.Created;
        // One broken node must not take the whole screen with it.
        try
        {
            Created();
        }
        catch (Exception problem)
        {
            GameLoop.Current.Report(problem);
        }

        // Count and Exists are read anew each round, because Created may add children or end this
        // node.
        for (int i = 0; i < _children.Count && Exists; i++)
        {
            if (_children[i]._phase == Phase.Injected)
            {
                _children[i].Create();
            }
            else if (_children[i]._phase == Phase.New)
            {
                _children[i].Enter(this);
            }
        }

        RegisterOrder();
    }

    private void UpdateIsOn()
    {
        // An enabled child under a parent that is off stays off; a root needs no parent.
        bool on = _enabled && _phase == Phase.Created && Stage is not null && (Parent?._isOn ?? true);
        if (on == _isOn)
        {
            return;
        }

        // Must precede the loop below, where each child reads its parent's _isOn.
        _isOn = on;
        if (on)
        {
            Stage!.Register(this, _hooks, _hasStarted);
        }
        else
        {
            Stage?.Unregister(this, _hooks);
        }

        Switched(on);
        for (int i = 0; i < _children.Count; i++)
        {
            _children[i].UpdateIsOn();
        }
    }

    private void Detach()
    {
        var parent = Parent;
        Leave();
        if (parent is null)
        {
            return;
        }

        // Needs Parent still set, as ShownChanged does nothing without one.
        ShownChanged();
        parent._children.Remove(this);
        (Parent, _slot) = (null, null);
        parent.ChildrenChanged();
    }

    private void Leave()
    {
        bool wasOn = _isOn;
        _isOn = false;
        if (wasOn)
        {
            Stage?.Unregister(this, _hooks);
        }

        if (_order is not null || Parent is null)
        {
            Stage?.RemoveBlock(this);
        }

        for (int i = 0; i < _children.Count; i++)
        {
            _children[i].Leave();
        }

        // Cleared before Switched(false), so that hook finds no Stage; the children have left by
        // then.
        Stage = null;
        if (wasOn)
        {
            Switched(false);
        }
    }

    private void End()
    {
        _phase = Phase.Destroyed;
        // Children end first, so their Destroyed runs before this node's.
        while (_children.Count > 0)
        {
            var child = _children[^1];
            _children.RemoveAt(_children.Count - 1);
            child.Parent = null;
            child.End();
        }

        _lifetime?.Dispose();
        Destroyed();
    }
}
