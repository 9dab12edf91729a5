using HoardQuest.Engine.Injection;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.Accounts;

namespace HoardQuest.Game.Menu.Profile;

/// <summary>Gives a guest the name and the face that they have chosen.</summary>
public interface IGuestProfileController
{
    /// <summary>True once the server has taken over both; otherwise the guest keeps the old ones.</summary>
    Task<bool> ChooseProfileData(string name, int avatarId);
}

public sealed class GuestProfileController(IRESTService restService, GuestProfileSettings faces, Live<IPlayerController> player)
    : IGuestProfileController
{
    public async Task<bool> ChooseProfileData(string name, int avatarId)
    {
        string? guest = restService.UserId.CurrentValue;
        if (!GuestName.IsAllowed(name)
            || await restService.Get(new GuestChangeProfileDataRequest(name, avatarId)) is not { successful: true })
        {
            return false;
        }

        // Whoever has signed in meanwhile has a name and a face of their own.
        if (restService.UserId.CurrentValue == guest)
        {
            string uid = player.Value.Model.Profile.CurrentValue?.Uid ?? guest ?? "";
            player.Value.SetProfile(new ProfileModel(name, uid, faces.Avatars[avatarId], receivedConnectReward: false));
        }

        return true;
    }
}
