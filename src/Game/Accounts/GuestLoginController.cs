using HoardQuest.Engine.Storage;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Accounts;

/// <summary>Signs in as the guest that belongs to this installation, who is made at the first visit.</summary>
public sealed class GuestLoginController(CloudAuth auth, IDevice device, IRESTService restService, GuestProfileSettings faces, Log log) : ILoginController
{
    private const string GuestDomain = "guest.hoardquest.example";
    private const string NoSuchUser = "There is no user record";

    public async Task<LoginResult> Login()
    {
        string email = $"{device.UniqueIdentifier}@{GuestDomain}";
        try
        {
            await auth.SignIn(email, device.UniqueIdentifier);
            return new LoginResult(true);
        }
        catch (CloudAuthException refusal) when (refusal.Message.Contains(NoSuchUser, StringComparison.Ordinal))
        {
            return await Create(email);
        }
        catch (Exception problem) when (problem is CloudAuthException or HttpRequestException or OperationCanceledException)
        {
            log.Error($"[GuestLoginController]: {problem.Message}");
            return new LoginResult(false, LoginErrorCode.FirebaseUserIsNull);
        }
    }

    public async Task<IProfileModel> GetProfile(PlayerModelParameters player)
    {
        var profile = await restService.Get<ProfileDataRequest, ProfileDataResponse>(new ProfileDataRequest());
        return new ProfileModel(
            profile?.name ?? player.name, auth.CurrentUser?.Uid ?? "", faces.Find(profile?.avatarUrl ?? player.avatarUrl), profile?.receivedConnectReward ?? false);
    }

    private async Task<LoginResult> Create(string email)
    {
        try
        {
            await auth.CreateUser(email, device.UniqueIdentifier);
            return new LoginResult(true);
        }
        catch (Exception problem) when (problem is CloudAuthException or HttpRequestException or OperationCanceledException)
        {
            log.Error($"[GuestLoginController]: {problem.Message}");
            return new LoginResult(false, LoginErrorCode.GuestCreatingFailed);
        }
    }
}
