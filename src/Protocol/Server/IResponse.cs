namespace HoardQuest.Protocol.Server;

/// <summary>An answer of the game server.</summary>
public interface IResponse;
