using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Menu.Connect;

/// <summary>Lets a guest know of the present for signing in, where players can.</summary>
public sealed class ConnectOffer(ProjectBuildSettings build, Live<IPlayerModel> player, IWindowManager windows, GameLoop loop)
{
    private static readonly TimeSpan Peace = TimeSpan.FromMinutes(10);

    private long? _openedAt;

    /// <summary>Opens it; null if it isn't meant for this player.</summary>
    public IWindow? Open()
    {
        if (!build.EnabledFacebook || player.Value.Profile.CurrentValue is not { UserType: UserType.Guest })
        {
            return null;
        }

        _openedAt = loop.RealTime.GetTimestamp();
        return windows.Show(new FacebookFreeSpinsConnectWindow(), isUnique: true);
    }

    /// <summary>The same for somebody who may just have said no: the energy of a start or of a short break is soon gone.</summary>
    public IWindow? Remind() => _openedAt is { } last && loop.RealTime.GetElapsedTime(last) < Peace ? null : Open();
}
