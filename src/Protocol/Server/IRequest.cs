namespace HoardQuest.Protocol.Server;

/// <summary>A question to the game server.</summary>
public interface IRequest
{
    /// <summary>The path below the server's address, ready to be sent: its parameters are escaped.</summary>
    string Address { get; }
}

/// <summary>A question that names the type of its answer.</summary>
public interface IRequest<TResponse> : IRequest
    where TResponse : class, IResponse;
