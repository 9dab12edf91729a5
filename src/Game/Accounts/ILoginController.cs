using HoardQuest.Engine.Injection;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Accounts;

/// <summary>One way to sign in.</summary>
public interface ILoginController
{
    Task<LoginResult> Login();

    /// <summary>Links the current account with this provider.</summary>
    Task<LoginResult> Link(LoginType currentAccountType);

    Task<IProfileModel> GetProfile(PlayerModelParameters? player);

    /// <summary>The player's friends; null if this way to sign in knows of none.</summary>
    Task<IReadOnlyList<IUserProfile>?> LoadFriends();
}

/// <summary>A player's credentials. ToString must not show them, since it may get into the log.</summary>
public interface ILoginData
{
    /// <summary>Whether there are credentials; false if the player has declined.</summary>
    bool Successful { get; }

    Task<CloudUser> SignIn(CloudAuth auth);

    /// <summary>Links the current account with these credentials.</summary>
    Task<CloudUser> Link(CloudAuth auth) => throw new NotSupportedException("This opens one account only.");
}

/// <summary>Finds the controller for each way to sign in.</summary>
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
