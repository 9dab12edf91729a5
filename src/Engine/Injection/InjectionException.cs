namespace HoardQuest.Engine.Injection;

/// <summary>Thrown when the container can't create or fill an object. The message says why.</summary>
public sealed class InjectionException(string message) : Exception(message);
