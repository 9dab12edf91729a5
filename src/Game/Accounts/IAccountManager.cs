using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Accounts;

public enum LoginType
{
    Guest = 0,
    Apple = 1,
    Facebook = 2,
}

public enum LoginErrorCode
{
    None = 0,
    FailedGetCredentials = 1,
    FirebaseUserIsNull = 2,
    FailedLinking = 3,
    UserExists = 4,
    UserExistsResponseIsNull = 5,
    LinkingThisAccountIsNotAllowed = 6,
    GuestCreatingFailed = 7,
    SkipPreProcess = 8,
    Unexpected = 9,
}

/// <summary>How a sign-in has ended, and why if it failed.</summary>
public sealed record LoginResult(bool Successful, LoginErrorCode ErrorCode = LoginErrorCode.None)
{
    /// <summary>The player has another game in that account, and would rather go on with the guest's.</summary>
    public bool PrefersGuest { get; init; }
}

/// <summary>Signs the player in.</summary>
public interface IAccountManager
{
    event Action<LoginResult>? OnLinkFinished;

    event Action<LoginResult>? OnLoginFinished;

    /// <summary>Signs in. A guest takes their game along to the new account, unless somebody plays with that one already.</summary>
    Task<LoginResult> Login(LoginType type);

    /// <summary>Links the current account with one more provider.</summary>
    Task<LoginResult> Link(LoginType type);

    /// <summary>Name and face of whoever is signed in.</summary>
    /// <param name="player">What is known of the player already, in case the server doesn't respond.</param>
    Task<IProfileModel> GetProfile(PlayerModelParameters? player = null);

    /// <summary>The player's friends who play, too; null where nobody can tell.</summary>
    Task<IReadOnlyList<IUserProfile>?> GetFriends();
}
