using System.Net;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Accounts;

/// <summary>Signs in as this installation's guest, whose account is created at the first sign-in.</summary>
public sealed class GuestLoginController(
    FacebookModel facebook, CloudAuth auth, IRESTService restService, IGameChoice choice, IDevice device, Container container, Log log)
    : BaseLoginController(auth, restService, choice, log)
{
    private const string NotRegisteredYetError = "There is no user record corresponding to this identifier";
    private const string AlreadyRegisteredError = "The email address is already in use by another account";

    public override Task<IProfileModel> GetProfile(PlayerModelParameters? player) =>
        container.Create<GuestProfileLoader>().Load(Auth.CurrentUser?.Uid ?? "", player);

    /// <summary>A guest has no friends, and those of the previous player have to go.</summary>
    public override Task<IReadOnlyList<IUserProfile>?> LoadFriends()
    {
        facebook.UpdateFriends([]);
        return base.LoadFriends();
    }

    protected override async Task<ILoginData> GetCredentials() => new GuestLoginData(await device.Identify());

    protected override async Task<LoginResult> LoginViaFirebase(ILoginData data, CloudAuth door)
    {
        try
        {
            return await base.LoginViaFirebase(data, door);
        }
        catch (CloudAuthException refusal) when (refusal.Message.Contains(NotRegisteredYetError, StringComparison.Ordinal))
        {
            return await CreateGuest((GuestLoginData)data, door);
        }
        catch (Exception problem) when (IsExpected(problem))
        {
            Log.Error($"[GuestLoginController]: {problem.Message}");
            return new LoginResult(false, LoginErrorCode.FirebaseUserIsNull);
        }
    }

    // A full disk is told to the player, who can do something about it.
    private static bool IsExpected(Exception problem) =>
        problem is CloudAuthException or OperationCanceledException
            or HttpRequestException { StatusCode: not HttpStatusCode.InsufficientStorage };

    private async Task<LoginResult> CreateGuest(GuestLoginData data, CloudAuth door)
    {
        try
        {
            await data.CreateUser(door);
            return new LoginResult(true);
        }
        catch (Exception problem) when (IsExpected(problem))
        {
            Log.Error($"[GuestLoginController]: {problem.Message}");
            return new LoginResult(false, LoginErrorCode.GuestCreatingFailed);
        }
    }

    private sealed class GuestLoginData(string deviceId) : ILoginData
    {
        // Part of every guest's name: another one would lock them all out.
        private const string GuestDomain = "guest.hoardquest.example";

        private readonly string _email = $"{deviceId}@{GuestDomain}";

        public bool Successful => true;

        public Task<CloudUser> SignIn(CloudAuth auth) => auth.SignIn(_email, deviceId);

        public async Task<CloudUser> CreateUser(CloudAuth auth)
        {
            try
            {
                return await auth.CreateUser(_email, deviceId);
            }
            catch (CloudAuthException refusal) when (refusal.Message.Contains(AlreadyRegisteredError, StringComparison.Ordinal))
            {
                // The request was sent twice, and the first response was lost.
                return await SignIn(auth);
            }
        }
    }
}
