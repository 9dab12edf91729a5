using HoardQuest.Engine.Storage;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Accounts;

/// <summary>The stages that every sign-in goes through.</summary>
public abstract class BaseLoginController(CloudAuth auth, IRESTService restService, IGameChoice choice, Log log) : ILoginController
{
    /// <summary>The other account's sign-in, if the player goes on there.</summary>
    private CloudAuth? _chosen;

    protected CloudAuth Auth => auth;

    protected IRESTService RestService => restService;

    protected Log Log => log;

    /// <summary>The kinds of account that can be linked with this provider.</summary>
    protected virtual IReadOnlyList<LoginType> SupportedLinkAccountTypes => [];

    public async Task<LoginResult> Login()
    {
        if (_chosen is not null)
        {
            await auth.Follow(_chosen);
            return new LoginResult(true);
        }

        if (await PreProcessLogin() is { Successful: true } done)
        {
            return done;
        }

        var data = await GetCredentials();
        if (data.Successful)
        {
            return await LoginViaFirebase(data, auth);
        }

        log.Record($"{data.GetType().Name}.successful == false;");
        return new LoginResult(false, LoginErrorCode.FailedGetCredentials);
    }

    public async Task<LoginResult> Link(LoginType currentAccountType)
    {
        string previousToken = await auth.GetToken(forceRefresh: true);
        var data = await GetCredentials();
        return data.Successful && SupportedLinkAccountTypes.Contains(currentAccountType)
            ? await OnLink(currentAccountType, previousToken, data)
            : new LoginResult(false, LoginErrorCode.LinkingThisAccountIsNotAllowed);
    }

    public abstract Task<IProfileModel> GetProfile(PlayerModelParameters? player);

    public virtual Task<IReadOnlyList<IUserProfile>?> LoadFriends() => Task.FromResult<IReadOnlyList<IUserProfile>?>(null);

    /// <summary>May find that the player is signed in already.</summary>
    protected virtual Task<LoginResult> PreProcessLogin() => Task.FromResult(new LoginResult(false, LoginErrorCode.SkipPreProcess));

    protected abstract Task<ILoginData> GetCredentials();

    protected virtual async Task<LoginResult> LoginViaFirebase(ILoginData data, CloudAuth door)
    {
        await data.SignIn(door);
        return new LoginResult(true);
    }

    /// <param name="currentAccountType">How the player is signed in so far.</param>
    /// <param name="previousToken">The token of the account that is signed in so far.</param>
    /// <param name="data">The new credentials.</param>
    protected virtual Task<LoginResult> OnLink(LoginType currentAccountType, string previousToken, ILoginData data) =>
        currentAccountType switch
        {
            LoginType.Apple => new AppleToUserLinker(auth).Link(data),
            LoginType.Guest => MoveGuest(previousToken, data),
            _ => throw new NotSupportedException($"An account of {currentAccountType} can't be opened to another way in."),
        };

    // The guest stays signed in until their game has moved.
    // If the program ends meanwhile, or no response comes, the next start finds out whether the game has moved.
    private async Task<LoginResult> MoveGuest(string guestToken, ILoginData data)
    {
        var door = auth.OpenAnother();
        if (await LoginViaFirebase(data, door) is { Successful: false } refusal)
        {
            return refusal;
        }

        if (await IsUserExists(door.CurrentUser!.Uid) is { Successful: false } owned)
        {
            if (owned.ErrorCode == LoginErrorCode.UserExists)
            {
                if (!await GoesOnThere(guestToken, await door.GetToken()))
                {
                    return new LoginResult(false, LoginErrorCode.LinkingThisAccountIsNotAllowed) { PrefersGuest = true };
                }

                // Renews the token if it has expired: the player may have taken hours to choose.
                await door.GetToken();
                _chosen = door;
            }

            return owned;
        }

        await auth.Expect(door);
        bool? answer = await new GuestToUserLinker(restService).Link(await door.GetToken(), guestToken);
        if (answer is { } hasMoved)
        {
            await auth.Welcome(hasMoved ? door : null);
        }

        return answer == true ? new LoginResult(true) : new LoginResult(false, LoginErrorCode.FailedLinking);
    }

    // There is nothing to choose if one of the accounts has no game, or if the guest's game has moved already and the response was
    // lost: then both tokens lead to the same game.
    private async Task<bool> GoesOnThere(string guestToken, string otherToken) =>
        await Describe(guestToken) is not { exists: true } here
        || await Describe(otherToken) is not { exists: true } there
        || here == there
        || await choice.GoesOnThere(here, there);

    private async Task<GameSummaryResponse> Describe(string token) =>
        await restService.Get(new GameSummaryRequest(), restService.CreateRestClient(token))
            ?? throw new InvalidOperationException("The server doesn't say how far the game is.");

    /// <summary>Successful if nobody plays with this account yet.</summary>
    private async Task<LoginResult> IsUserExists(string uid) =>
        await restService.Post(new IsUserExistsRequest(uid), restService.CreateRestClient()) switch
        {
            null => new LoginResult(false, LoginErrorCode.UserExistsResponseIsNull),
            { exists: true } => new LoginResult(false, LoginErrorCode.UserExists),
            _ => new LoginResult(true),
        };
}
