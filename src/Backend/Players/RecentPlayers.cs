namespace HoardQuest.Backend.Players;

/// <summary>The players who have called last, as they were saved: reading a long document takes longer than most rules.</summary>
internal sealed class RecentPlayers
{
    private const int Most = 100;

    private readonly Dictionary<string, (string Json, PlayerState State)> _states = [];

    /// <summary>
    /// Hands out what the document says, if it is known. Who takes it may change it; only who has saved it brings it back.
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
