using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Slot;
using HoardQuest.Game.TutorialPages.Campaign;
using HoardQuest.Game.TutorialPages.Slot;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.App;
using R3;

namespace HoardQuest.Game.Menu.Connect;

/// <summary>
/// Waits at the slot machine until the greeting is over and a player with an account, who hasn't had the present for signing in, has a
/// moment for it. It opens once: if the server doesn't answer, the next start brings it again. Players who have finished the last lesson
/// are offered it only in the greeting.
/// </summary>
public sealed class ConnectPresent(SlotGameControllerLoadedData machine) : Node
{
    [Inject] private readonly Live<IPlayerModel> _player = null!;
    [Inject] private readonly ITutorialManager _tutorials = null!;
    [Inject] private readonly GlobalEventsModel _events = null!;
    [Inject] private readonly IWindowManager _windows = null!;
    [Inject] private readonly Turns _turns = null!;
    private bool _isGreeted;

    private bool IsDue =>
        _player.Value.Profile.CurrentValue is { UserType: UserType.Facebook, ReceivedConnectReward: false }
        && _isGreeted && !_tutorials.TutorialIsActive
        && _tutorials.IsPageFinished(SpinUntilAutoSpinTutorialPage.TutorialPageKey)
        && _tutorials.IsPageFinished(FacebookConnectRewardsTutorialPage.TutorialPageKey)
        && !_tutorials.IsPageFinished(RiotTutorialPage.TutorialPageKey);

    protected override void Created() => _events.OnStartupWindowsShowed.Subscribe(_ => _isGreeted = true).AddTo(Lifetime);

    protected override void Update()
    {
        if (IsDue)
        {
            Enabled = false;
            Open().Forget();
        }
    }

    private async Task Open()
    {
        using var turn = await _turns.Take(Turn.Greeting);
        if (!Exists)
        {
            return;
        }

        if (IsDue)
        {
            await _windows.Show(new FacebookReceiveFreeRewardsWindow(machine)).Closed();
        }
        else
        {
            // A lesson has come first, or another player.
            Enabled = true;
        }
    }
}
