using HoardQuest.Protocol.Server;

namespace HoardQuest.Game.Tests.Playing;

/// <summary>Lets a test's server change the player in the way that the test has prepared.</summary>
internal sealed class ChangeRequest() : Request<CommonResponse>($"guest/change")
{
    public const string Path = "guest/change";
}
