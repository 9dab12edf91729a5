namespace HoardQuest.Backend.Calls;

/// <summary>The call can't be understood. The game never sends such a one; refusals by the rules are answers instead.</summary>
public sealed class BadCallException(string message, Exception? cause = null) : Exception(message, cause);
