using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Touch;

namespace HoardQuest.Game.Village.Raid;

/// <summary>Notices a player who presses again and again on the village. What lies over it, such as a window, keeps its presses.</summary>
public sealed class PressBursts : Node
{
    // A burst is over when no press has followed for so long.
    private const double Silence = 0.3;

    [Inject] private readonly Touches _touches = null!;
    [Inject] private readonly Stage _stage = null!;
    private double _silence;
    private int _presses;

    /// <summary>The player has pressed at least twice in a row, and has stopped.</summary>
    public event Action? OnDoubleClick;

    protected override void Update()
    {
        _silence += GameLoop.Current.RealDelta;
        if (_presses > 0 && _silence >= Silence)
        {
            bool isDouble = _presses > 1;
            _presses = 0;
            if (isDouble)
            {
                OnDoubleClick?.Invoke();
            }
        }

        if (_touches.Left.Pressed && ReachesVillage(_touches.HitsAt(_touches.Position)))
        {
            (_silence, _presses) = (0, _presses + 1);
        }
    }

    private bool ReachesVillage(IReadOnlyList<Node> hits)
    {
        if (hits.Count == 0)
        {
            return true;
        }

        var node = hits[0];
        while (node.Parent is { } parent && node != Parent)
        {
            node = parent;
        }

        return node == Parent || node == _stage.Scene?.World;
    }
}
