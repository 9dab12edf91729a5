namespace HoardQuest.Engine.Injection;

/// <summary>A request that the container can't serve, with what asked for it and where it looked.</summary>
public sealed class InjectionException(string message) : Exception(message);
