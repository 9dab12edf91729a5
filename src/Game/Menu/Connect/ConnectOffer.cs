using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Menu.Connect;

/// <summary>Tells players what signing in with Facebook brings, and inviting friends, if the build allows that.</summary>
public sealed class ConnectOffer(ProjectBuildSettings build, Live<IPlayerModel> player, IWindowManager windows)
{
    /// <summary>Opens the offer to sign in; null if it isn't meant for this player.</summary>
    public FacebookFreeSpinsConnectWindow? Open() =>
        build.EnabledFacebook && player.Value.Profile.CurrentValue is { UserType: UserType.Guest }
            ? windows.Show(new FacebookFreeSpinsConnectWindow(), isUnique: true)
            : null;

    /// <summary>Opens what can bring energy to a player without any: the offer to sign in or, after that, to invite friends.</summary>
    public IWindow? OpenForEnergy() =>
        build.EnabledFacebookFriends && player.Value.Profile.CurrentValue is { UserType: UserType.Facebook }
            ? windows.Show(new FacebookFreeSpinsInviteWindow(), isUnique: true)
            : Open();
}
