using HoardQuest.Gallery.Village;
using HoardQuest.Game;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Menu.Connect;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;
using HoardQuest.Protocol.Accounts;

namespace HoardQuest.Gallery.Menu;

/// <summary>A window about signing in, over the slot machine.</summary>
public abstract class ConnectScene : MenuClosed
{
    public override double At => 1.2;

    protected abstract IWindow Window { get; }

    protected override void Show()
    {
        base.Show();
        Systems.Container.Rebind<IRESTService>(
            new PaperServer(new GetRewardDataForFacebookConnectResponse { coinsReward = 500_000, energyReward = 25 }));
        Systems.Container.Resolve<IWindowManager>().Show(Window);
    }
}

/// <summary>The offer to keep the game safe.</summary>
public sealed class Connect : ConnectScene
{
    protected override IWindow Window => new FacebookFreeSpinsConnectWindow();
}

/// <summary>The present for signing in.</summary>
public sealed class ConnectReward : ConnectScene
{
    protected override IWindow Window => new FacebookReceiveFreeRewardsWindow(new SlotGameControllerLoadedData(null!, null!));
}

/// <summary>The letter that lets the player invite friends.</summary>
public sealed class InviteFriends : ConnectScene
{
    protected override IWindow Window => new FacebookFreeSpinsInviteWindow();
}

/// <summary>An invited friend has come.</summary>
public sealed class InviteJoined : ConnectScene
{
    protected override IWindow Window => new FacebookFreeSpinsRewardWindow("Marina");
}

/// <summary>The game waits while the player uses the browser to sign in.</summary>
public sealed class ConnectBrowser : ConnectScene
{
    protected override IWindow Window => new BrowserWaitWindow(Texts.AccountBrowserText, isAsked: true, static () => { });
}

/// <summary>No browser could be opened for signing in.</summary>
public sealed class ConnectNoBrowser : ConnectScene
{
    protected override IWindow Window => new BrowserWaitWindow(Texts.AccountBrowserText, isAsked: false, static () => { });
}

/// <summary>Two games, of which one goes on.</summary>
public sealed class ConnectKeep : ConnectScene
{
    protected override IWindow Window => new GameChoiceWindow(
        new GameSummaryResponse { exists = true, name = "Guest12", avatarUrl = "7", villageLevel = 1, townHallStage = 2, coins = 84_000 },
        new GameSummaryResponse
        {
            exists = true, name = "Marina", avatarUrl = Cast.FaceOf("Marina"),
            villageLevel = 11, townHallStage = 4, coins = 2_400_000,
        });
}
