using HoardQuest.Engine.Injection;
using HoardQuest.Game.Content;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Scenes;

namespace HoardQuest.Game.Campaign;

/// <summary>Leads the player to the campaign map and home again.</summary>
public sealed class CampaignEntrance(
    Container container,
    LoaderScreenManager overlay,
    SceneLoader scenes,
    CampaignStateHolder state,
    IScreensStateHolder screens,
    DynamicFrames frames)
{
    /// <summary>The player wants to see the map.</summary>
    public void Open() => overlay.Lock(ScreenType.SceneLoader, () =>
    {
        state.EnterPoint.Value = EnterPoint.UserEnter;
        scenes.Load(CampaignSceneController.SceneName);
    });

    public void GoHome() => overlay.Lock(ScreenType.SceneLoader, () => OpenVillage().Forget());

    // The pictures may be those of a new village.
    private async Task OpenVillage()
    {
        // In a duel the music of home plays on, and would begin anew.
        if (screens.CurrentScreen.CurrentValue != ScreenState.SlotOrDefault)
        {
            screens.SetCurrentState(ScreenState.SlotOrDefault);
        }

        frames.TargetFrameRate = DynamicFrames.Resting;
        await container.Create<AddressableAssetsPreloader>().LoadInMemory();
        scenes.Load(SceneLoader.MainSceneName);
    }
}
