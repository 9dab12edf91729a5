using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Accounts;

/// <summary>
/// Loads the player's name and picture from Facebook. The sign-in service keeps them for later starts, when Facebook can't be asked any
/// more, and the game's server shows them to other players.
/// </summary>
public sealed class FacebookProfileLoader(
    FacebookGraph graph, CloudAuth auth, IRESTService restService, ISpriteLoader spriteLoader, Log log)
{
    /// <param name="player">What is known of the player already, in case the server doesn't respond.</param>
    public async Task<FacebookProfileModel> Load(PlayerModelParameters? player)
    {
        var user = auth.CurrentUser ?? throw new InvalidOperationException("Nobody is signed in.");
        var asked = graph.ReadMe();
        var profile = await restService.Get(new ProfileDataRequest());
        var me = await asked;
        if (me is not null && auth.CurrentUser?.Uid == user.Uid)
        {
            Introduce(me, user).Forget();
        }

        string name = me?.Name ?? (user.DisplayName.Length > 0 ? user.DisplayName : profile?.name ?? player?.name ?? "");
        string picture = me?.PictureUri ?? (user.PhotoUrl.Length > 0 ? user.PhotoUrl : profile?.avatarUrl ?? player?.avatarUrl ?? "");
        return new FacebookProfileModel
        {
            Name = name,
            LastName = me?.LastName ?? "",
            Email = me?.Email ?? "empty",
            Uid = user.Uid,
            FacebookUid = me?.UserId ?? user.Providers.First(static provider => provider.ProviderId == AuthProviders.Facebook).UserId,
            AvatarUrl = picture,
            Avatar = await spriteLoader.ConvertUriToSpriteAsync(picture),
            ReceivedConnectReward = profile?.receivedConnectReward ?? player?.receivedConnectReward ?? true,
        };
    }

    private async Task Introduce(FacebookLoadedProfileData me, CloudUser user)
    {
        if (user.DisplayName == me.Name && user.PhotoUrl == me.PictureUri)
        {
            return;
        }

        await restService.Post(new FacebookChangeProfileDataRequest(me.Name!, me.PictureUri ?? ""));
        try
        {
            await auth.UpdateProfile(me.Name, me.PictureUri);
        }
        catch (Exception problem) when (problem is CloudAuthException or HttpRequestException or OperationCanceledException)
        {
            // The next sign-in does it.
            log.Warning($"[FacebookProfileLoader]: The sign-in service doesn't remember the player: {problem.GetType().Name}");
        }
    }
}
