using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Menu.Connect;

/// <summary>Tells a guest of the present for signing in with Facebook, if the build allows that.</summary>
public sealed class ConnectOffer(ProjectBuildSettings build, Live<IPlayerModel> player, IWindowManager windows)
{
    /// <summary>Opens the window with the offer; null if the offer isn't meant for this player.</summary>
    public IWindow? Open() =>
        build.EnabledFacebook && player.Value.Profile.CurrentValue is { UserType: UserType.Guest }
            ? windows.Show(new FacebookFreeSpinsConnectWindow(), isUnique: true)
            : null;
}
