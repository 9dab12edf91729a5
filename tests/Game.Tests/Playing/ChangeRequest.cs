using HoardQuest.Protocol.Server;

namespace HoardQuest.Game.Tests.Playing;

/// <summary>Asks the server of a test to do to the player what the test has prepared.</summary>
internal sealed class ChangeRequest() : Request<CommonResponse>($"guest/change")
{
    public const string Path = "guest/change";
}
