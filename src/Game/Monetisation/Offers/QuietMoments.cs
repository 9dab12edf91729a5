using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Tutorials;

namespace HoardQuest.Game.Monetisation.Offers;

/// <summary>Finds the moments in which an offer doesn't get in the way: no spin, no visit, no lesson, and the player is at home.</summary>
public sealed class QuietMoments(Container container, ITutorialManager tutorialManager, Stage stage, GameLoop loop)
{
    private const int LookPause = 250;

    private static readonly TimeSpan AfterArrival = TimeSpan.FromSeconds(1);
    private static readonly TimeSpan AfterLesson = TimeSpan.FromSeconds(3);

    /// <summary>Whether this is one.</summary>
    public bool IsNow => IsAtHome && !tutorialManager.TutorialIsActive && !IsPlaying;

    private bool IsAtHome => stage.Scene is null or { Name: SceneLoader.MainSceneName };

    private bool IsPlaying => container.TryResolve<SlotGameModel>(out var machine)
        && (machine.SpinIsRoll.CurrentValue || machine.IsAutoSpin.CurrentValue || machine.IsWaiting.CurrentValue != SlotGameModel.WaitingType.None);

    /// <summary>Done as soon as there is such a moment.</summary>
    public async Task Next()
    {
        while (true)
        {
            if (!IsAtHome)
            {
                await AsyncHelper.WaitUntilAsync(() => IsAtHome, LookPause);
                await Task.Delay(AfterArrival, loop.RealTime);
            }
            else if (tutorialManager.TutorialIsActive)
            {
                await AsyncHelper.WaitUntilAsync(() => !tutorialManager.TutorialIsActive, LookPause);
                await Task.Delay(AfterLesson, loop.RealTime);
            }
            else if (IsPlaying)
            {
                await AsyncHelper.WaitUntilAsync(() => !IsPlaying, LookPause);
            }
            else
            {
                return;
            }
        }
    }
}
