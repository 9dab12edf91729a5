namespace HoardQuest.Engine.Desktop;

/// <summary>Collects clicks from any thread, also those that are over before the next frame.</summary>
public sealed class ClickQueue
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

    /// <summary>Gives what has happened since the last call, in order. It stays valid until the next call.</summary>
    public ReadOnlySpan<MouseClick> Take()
    {
        lock (_lock)
        {
            (_taken, _arriving) = (_arriving, _taken);
            int count = _count;
            _count = 0;
            return _taken.AsSpan(0, count);
        }
    }
}
