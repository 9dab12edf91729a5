using HoardQuest.Engine.Loop;

namespace HoardQuest.Engine.Nodes;

/// <summary>The nodes that want one hook, in the order in which they came. They may come and go while it runs.</summary>
internal sealed class HookList(Action<Node> run)
{
    private readonly List<Node?> _nodes = [];
    private readonly Dictionary<Node, int> _places = [];
    private int _gone;

    public void Add(Node node)
    {
        _places[node] = _nodes.Count;
        _nodes.Add(node);
    }

    public void Remove(Node node)
    {
        if (!_places.Remove(node, out int place))
        {
            return;
        }

        _nodes[place] = null;
        _gone++;
    }

    /// <summary>Visits everyone who was there when it began.</summary>
    public void Run()
    {
        if (_gone > 16 && _gone * 2 > _nodes.Count)
        {
            CloseGaps();
        }

        int count = _nodes.Count;
        for (int i = 0; i < count; i++)
        {
            if (_nodes[i] is not { } node)
            {
                continue;
            }

            // One broken node must not stop the others.
            try
            {
                run(node);
            }
            catch (Exception problem)
            {
                GameLoop.Current.Report(problem);
            }
        }
    }

    /// <summary>Visits everyone once and forgets them.</summary>
    public void RunOnce()
    {
        if (_nodes.Count == 0)
        {
            return;
        }

        // Done before the nodes are counted, so that Run has no gaps to close and the count stays right.
        CloseGaps();
        int count = _nodes.Count;
        Run();
        for (int i = 0; i < count; i++)
        {
            if (_nodes[i] is { } node)
            {
                Remove(node);
            }
        }

        CloseGaps();
    }

    private void CloseGaps()
    {
        _nodes.RemoveAll(static node => node is null);
        _gone = 0;
        for (int i = 0; i < _nodes.Count; i++)
        {
            _places[_nodes[i]!] = i;
        }
    }
}
