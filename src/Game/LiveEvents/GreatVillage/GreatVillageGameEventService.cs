using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.LiveEvents.GreatVillage;

/// <summary>Hands out the reward for a great village.</summary>
public sealed class GreatVillageGameEventService(IWindowManager windowManager)
{
    public const string RewardWindowId = "GreatVillageGameEventRewardWindow";

    /// <summary>The reward waits for the player.</summary>
    public bool ShowReward { get; private set; }

    public void TurnOnReward() => ShowReward = true;

    /// <summary>Opens the window with the reward if it waits, and only once.</summary>
    public IWindow? ShowRewardWindow()
    {
        if (!ShowReward)
        {
            return null;
        }

        ShowReward = false;
        return windowManager.ShowWindow(RewardWindowId, isUnique: true);
    }
}
