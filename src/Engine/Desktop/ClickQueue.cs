namespace HoardQuest.Engine.Desktop;

/// <summary>Collects clicks from any thread; by itself it is the mouse of a game without a window.</summary>
public sealed class ClickQueue : IMouseClicks
{
    private readonly Lock _lock = new();
    private MouseClick[] _arriving = new MouseClick[16];
    private MouseClick[] _taken = new MouseClick[16];
    private int _count;

    public void Add(MouseClick click)
    {
        lock (_lock)
        {
            if (_count == _arriving.Length)
            {
                Array.Resize(ref _arriving, 2 * _count);
            }

            _arriving[_count++] = click;
        }
    }

    public ReadOnlySpan<MouseClick> Take()
    {
        lock (_lock)
        {
            (_taken, _arriving) = (_arriving, _taken);
            var count = _count;
            _count = 0;
            return _taken.AsSpan(0, count);
        }
    }
}
