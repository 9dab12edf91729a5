namespace HoardQuest.Backend.Tuning;

/// <summary>The tuning files can't be played; the message names each broken file and entry.</summary>
public sealed class TuningException(string message, Exception? cause = null) : Exception(message, cause);
