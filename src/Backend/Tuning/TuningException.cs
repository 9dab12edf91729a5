namespace HoardQuest.Backend.Tuning;

/// <summary>The tuning files can't be played; the message names each broken file and entry.</summary>
public sealed class TuningException : Exception
{
    public TuningException()
    {
    }

    public TuningException(string message)
        : base(message)
    {
    }

    public TuningException(string message, Exception innerException)
        : base(message, innerException)
    {
    }
}
