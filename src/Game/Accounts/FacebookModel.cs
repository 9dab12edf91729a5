using HoardQuest.Engine.Drawing;
using HoardQuest.Game.Server.Cloud;

namespace HoardQuest.Game.Accounts;

/// <summary>A friend of the player.</summary>
public interface IUserProfile
{
    PictureId? Avatar { get; }

    string Name { get; }

    /// <summary>The friend's id on Facebook.</summary>
    string Id { get; }
}

public sealed record FacebookUserProfile(string Id, string Name, PictureId? Avatar) : IUserProfile;

/// <summary>What the game knows of the player from Facebook.</summary>
public interface IFacebookModel
{
    /// <summary>What the player was asked for when signing in. It is forgotten when the game is closed.</summary>
    IReadOnlyList<string> Permissions { get; }

    bool IsLoggedIn { get; }

    /// <summary>Null until the profile of a player with Facebook has been loaded.</summary>
    FacebookProfileModel? Profile { get; }

    IReadOnlyList<IUserProfile> Friends { get; }

    void UpdateFriends(IReadOnlyList<IUserProfile> friends);
}

/// <summary>Lives for as long as the game runs, whoever plays.</summary>
public sealed class FacebookModel(CloudAuth auth) : IFacebookModel
{
    public IReadOnlyList<string> Permissions { get; set; } = [];

    /// <summary>Gives access to Facebook's data about the player. Null if nobody has signed in there since the start.</summary>
    public string? AccessToken { get; set; }

    public bool IsLoggedIn => auth.CurrentUser.IsLinkedWith(AuthProviders.Facebook);

    public FacebookProfileModel? Profile { get; set; }

    public IReadOnlyList<IUserProfile> Friends { get; private set; } = [];

    public void UpdateFriends(IReadOnlyList<IUserProfile> friends) => Friends = friends;
}
