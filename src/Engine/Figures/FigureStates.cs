namespace HoardQuest.Engine.Figures;

/// <summary>
/// Decides which clip a figure plays: states with a clip each, and the ways from one to the next, taken on a trigger,
/// while a flag has a value, or when the clip is over.
/// </summary>
public sealed class FigureStates
{
    private readonly FigurePlayer _player;
    private readonly Dictionary<string, (string Clip, float Blend)> _states = [];
    private readonly List<Way> _ways = [];
    private readonly Dictionary<string, bool> _flags = [];

    public FigureStates(FigurePlayer player)
    {
        _player = player;
        _player.Heard += (name, _) =>
        {
            if (name == "end")
            {
                Take(Cause.End);
            }
        };
    }

    /// <summary>The state the figure is in; none before the first <see cref="Enter"/>.</summary>
    public string? State { get; private set; }

    /// <summary>Raised with the name of every state that the figure enters.</summary>
    public event Action<string>? Entered;

    public FigureStates Add(string state, string clip, float blend = 0.2f)
    {
        _states.Add(state, (clip, blend));
        return this;
    }

    /// <summary>Leads from a state, or from any, to another one when the trigger is pulled.</summary>
    public FigureStates OnTrigger(string trigger, string? from, string to) => Add(new Way(from, to, Cause.Trigger, trigger));

    public FigureStates WhileFlag(string flag, bool value, string? from, string to)
    {
        _flags[flag] = false;
        return Add(new Way(from, to, Cause.Flag, flag, value));
    }

    public FigureStates AtEnd(string from, string to) => Add(new Way(from, to, Cause.End));

    public bool Flag(string name) => _flags.GetValueOrDefault(name);

    public void SetFlag(string name, bool value)
    {
        _flags[name] = value;
        FollowFlags();
    }

    /// <summary>Takes the way that waits for this trigger; false if the present state has none.</summary>
    public bool Trigger(string name) => Take(Cause.Trigger, name);

    public void Enter(string state)
    {
        var (clip, blend) = _states[state];
        State = state;
        _player.Play(clip, 0, blend);
        Entered?.Invoke(state);
        FollowFlags();
    }

    private FigureStates Add(Way way)
    {
        _ways.Add(way);
        return this;
    }

    private void FollowFlags() => Take(Cause.Flag);

    private bool Take(Cause cause, string trigger = "")
    {
        foreach (var way in _ways)
        {
            if (State is not null && (way.From ?? State) == State && way.To != State && Fits(way, cause, trigger))
            {
                Enter(way.To);
                return true;
            }
        }

        return false;
    }

    private bool Fits(Way way, Cause cause, string trigger) => way.Cause == cause && cause switch
    {
        Cause.Trigger => way.Name == trigger,
        Cause.Flag => Flag(way.Name) == way.Value,
        _ => true,
    };

    private enum Cause
    {
        Trigger,
        Flag,
        End,
    }

    private sealed record Way(string? From, string To, Cause Cause, string Name = "", bool Value = false);
}
