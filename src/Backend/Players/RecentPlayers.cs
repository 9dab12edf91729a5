namespace HoardQuest.Backend.Players;

/// <summary>The players who have called last, as they were saved: reading a long document takes longer than most rules.</summary>
internal sealed class RecentPlayers
{
    private const int Most = 100;

    private readonly Dictionary<string, (string Json, PlayerState State)> _states = [];

    /// <summary>
    /// Hands out the state in this document, if it is known, and forgets it. The caller may change the state, and returns it after saving.
    /// </summary>
    public PlayerState? Take(string uid, string? json) =>
        _states.Remove(uid, out var kept) && kept.Json == json ? kept.State : null;

    public void Return(string uid, string json, PlayerState state)
    {
        if (_states.Count >= Most)
        {
            _states.Clear();
        }

        _states[uid] = (json, state);
    }
}
