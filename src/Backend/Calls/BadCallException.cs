namespace HoardQuest.Backend.Calls;

/// <summary>The call can't be understood. The game never sends such a one; refusals by the rules are answers instead.</summary>
public sealed class BadCallException : Exception
{
    public BadCallException()
    {
    }

    public BadCallException(string message)
        : base(message)
    {
    }

    public BadCallException(string message, Exception innerException)
        : base(message, innerException)
    {
    }
}
