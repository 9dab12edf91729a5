using HoardQuest.Engine.Drawing;
using HoardQuest.Game.Server.Cloud;

namespace HoardQuest.Game.Accounts;

/// <summary>A friend of the player.</summary>
public interface IUserProfile
{
    PictureId? Avatar { get; }

    string Name { get; }

    /// <summary>How Facebook knows him.</summary>
    string Id { get; }
}

public sealed record FacebookUserProfile(string Id, string Name, PictureId? Avatar) : IUserProfile;

/// <summary>What the game knows of the player from Facebook.</summary>
public interface IFacebookModel
{
    /// <summary>What the player was asked for at his last sign-in.</summary>
    IReadOnlyList<string> Permissions { get; }

    bool IsLoggedIn { get; }

    /// <summary>None until he has come in with Facebook.</summary>
    FacebookProfileModel? Profile { get; }

    IReadOnlyList<IUserProfile> Friends { get; }

    void UpdateFriends(IReadOnlyList<IUserProfile> friends);
}

/// <summary>Lives for as long as the game runs, whoever plays.</summary>
public sealed class FacebookModel(CloudAuth auth) : IFacebookModel
{
    public IReadOnlyList<string> Permissions { get; set; } = [];

    /// <summary>Opens Facebook's records of the player. There is none after a start without a browser.</summary>
    public string? AccessToken { get; set; }

    public bool IsLoggedIn => auth.CurrentUser.IsLinkedWith(AuthProviders.Facebook);

    public FacebookProfileModel? Profile { get; set; }

    public IReadOnlyList<IUserProfile> Friends { get; private set; } = [];

    public void UpdateFriends(IReadOnlyList<IUserProfile> friends) => Friends = friends;
}
