namespace HoardQuest.Protocol.Server;

/// <summary>
/// A settings document: amounts that the server plays with, and that clients read under "servers"/{server version}/"settings"/{name}.
/// </summary>
public interface ISettings
{
    static abstract string Name { get; }
}
