using HoardQuest.Engine.Injection;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Accounts;

/// <summary>One way to sign in.</summary>
public interface ILoginController
{
    Task<LoginResult> Login();

    /// <summary>Opens the account that is signed in to this way, too.</summary>
    Task<LoginResult> Link(LoginType currentAccountType);

    Task<IProfileModel> GetProfile(PlayerModelParameters? player);

    /// <summary>The player's friends; null from those who know of none.</summary>
    Task<IReadOnlyList<IUserProfile>?> LoadFriends();
}

/// <summary>What a player shows at the door. Its text must not tell it, since it may get into the log.</summary>
public interface ILoginData
{
    /// <summary>The player has something to show.</summary>
    bool Successful { get; }

    Task<CloudUser> SignIn(CloudAuth auth);

    /// <summary>Lets whoever is signed in come in with this from now on.</summary>
    Task<CloudUser> Link(CloudAuth auth) => throw new NotSupportedException("This opens one account only.");
}

/// <summary>Knows who signs in which kind of player.</summary>
public interface ILoginControllersRepository
{
    /// <summary>Null if nobody here can sign in that way.</summary>
    ILoginController? Get(LoginType type);
}

public sealed class LoginControllersRepository(Container container) : ILoginControllersRepository
{
    public ILoginController? Get(LoginType type) => type switch
    {
        LoginType.Guest => container.Resolve<GuestLoginController>(),
        LoginType.Facebook => container.Resolve<FacebookLoginController>(),
        LoginType.Apple => container.Resolve<AppleLoginController>(),
        _ => null,
    };
}
