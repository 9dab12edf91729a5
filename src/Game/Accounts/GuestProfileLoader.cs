using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Accounts;

/// <summary>Asks the server for the name and the face that the player has in the game.</summary>
public sealed class GuestProfileLoader(IRESTService restService, ISpriteLoader spriteLoader)
{
    /// <param name="uid">The player's id on the server.</param>
    /// <param name="player">What is known of the player already, in case the server doesn't respond.</param>
    public async Task<IProfileModel> Load(string uid, PlayerModelParameters? player)
    {
        if (await restService.Get(new ProfileDataRequest()) is { } profile)
        {
            return await Create(profile.name, uid, profile.avatarUrl, profile.receivedConnectReward);
        }

        return player is not null
            ? await Create(player.name, uid, player.avatarUrl, player.receivedConnectReward)
            : throw new InvalidOperationException("The server doesn't say who the player is.");
    }

    private async Task<IProfileModel> Create(string name, string uid, string avatarUrl, bool receivedConnectReward) =>
        new ProfileModel(name, uid, await spriteLoader.ConvertUriToSpriteAsync(avatarUrl), receivedConnectReward);
}
