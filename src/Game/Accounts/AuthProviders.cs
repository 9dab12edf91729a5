using HoardQuest.Game.Server.Cloud;

namespace HoardQuest.Game.Accounts;

/// <summary>What the sign-in service calls the ways into an account.</summary>
public static class AuthProviders
{
    /// <summary>How guests sign in.</summary>
    public const string Password = "password";

    public const string Facebook = "facebook.com";
    public const string Apple = "apple.com";

    /// <summary>Whether the account is linked with this provider; false if nobody is signed in.</summary>
    public static bool IsLinkedWith(this CloudUser? user, string provider) =>
        user?.Providers.Any(entry => entry.ProviderId == provider) == true;

    /// <summary>How the player signed in. Of several linked providers, the one that tells most about the player counts.</summary>
    public static LoginType WayIn(this CloudUser? user) =>
        user.IsLinkedWith(Facebook) ? LoginType.Facebook
        : user.IsLinkedWith(Apple) ? LoginType.Apple
        : LoginType.Guest;
}
