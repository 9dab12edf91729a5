using HoardQuest.Engine.Drawing;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Accounts;

/// <summary>The player as seen by others.</summary>
public interface IProfileModel
{
    UserType UserType { get; }

    string Name { get; }

    string LastName { get; }

    /// <summary>The player's id on the server.</summary>
    string Uid { get; }

    PictureId? Avatar { get; }

    bool ReceivedConnectReward { get; }

    void ReceiveReward();
}
