using HoardQuest.Engine.Drawing;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Accounts;

/// <summary>The profile of a player without Facebook, who has a name and a face of the game's own.</summary>
public sealed class ProfileModel(string name, string uid, PictureId? avatar, bool receivedConnectReward) : IProfileModel
{
    public UserType UserType => UserType.Guest;

    public string Name => name;

    public string LastName => "";

    public string Uid => uid;

    public PictureId? Avatar => avatar;

    public bool ReceivedConnectReward { get; private set; } = receivedConnectReward;

    public void ReceiveReward() => ReceivedConnectReward = true;
}
