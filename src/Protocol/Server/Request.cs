namespace HoardQuest.Protocol.Server;

/// <summary>The base of all requests: a GET says everything in its path, a POST also sends its members as the body.</summary>
/// <remarks>Requests are classes, not records: the same question asked twice is two requests.</remarks>
public abstract class Request(RequestPath path) : IRequest
{
    public string Address { get; } = path.ToString();
}

/// <inheritdoc cref="Request"/>
/// <typeparam name="TResponse">The answer.</typeparam>
public abstract class Request<TResponse>(RequestPath path) : Request(path), IRequest<TResponse>
    where TResponse : class, IResponse;
