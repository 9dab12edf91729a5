using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Menu.Connect;

/// <summary>Tells a guest of the present for signing in with Facebook, if the build allows that.</summary>
public sealed class ConnectOffer(ProjectBuildSettings build, Live<IPlayerModel> player, IWindowManager windows, GameLoop loop)
{
    private static readonly TimeSpan Peace = TimeSpan.FromMinutes(10);

    private long? _openedAt;

    /// <summary>Opens the window with the offer; null if the offer isn't meant for this player.</summary>
    public IWindow? Open()
    {
        if (!build.EnabledFacebook || player.Value.Profile.CurrentValue is not { UserType: UserType.Guest })
        {
            return null;
        }

        _openedAt = loop.RealTime.GetTimestamp();
        return windows.Show(new FacebookFreeSpinsConnectWindow(), isUnique: true);
    }

    /// <summary>The same when energy has run out; null also soon after the last offer, which the player may have declined.</summary>
    public IWindow? Remind() => _openedAt is { } last && loop.RealTime.GetElapsedTime(last) < Peace ? null : Open();
}
