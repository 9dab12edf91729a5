using HoardQuest.Engine.Injection;
using HoardQuest.Game.Analytics;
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
    DynamicFrames frames,
    IAnalyticsController analytics)
{
    /// <summary>Opens the map, because the player has asked for it or a spin has won an attack.</summary>
    public void Open(EnterPoint enterPoint = EnterPoint.UserEnter) => overlay.Lock(ScreenType.SceneLoader, () =>
    {
        state.EnterPoint.Value = enterPoint;
        scenes.Load(CampaignSceneController.SceneName);
    });

    /// <summary>Called when the map opens. A player who has only come to look may leave at any time.</summary>
    public void Arrive()
    {
        frames.TargetFrameRate = DynamicFrames.Moving;
        screens.SetCurrentState(ScreenState.Campaign);
        analytics.LogAppEvent(AnalyticsAppEvent.MapOpen, ("type", state.EnterPoint.Value.ToString()));
        if (state.EnterPoint.Value == EnterPoint.UserEnter)
        {
            state.EnterPoint.Value = EnterPoint.ReadyToExit;
        }
    }

    public void GoHome() => overlay.Lock(ScreenType.SceneLoader, () => OpenVillage().Forget());

    // The village may be a new one, so its pictures are loaded before the scene.
    private async Task OpenVillage()
    {
        // After a duel the state is still the same. Setting it again would restart the music.
        if (screens.CurrentScreen.CurrentValue != ScreenState.SlotOrDefault)
        {
            screens.SetCurrentState(ScreenState.SlotOrDefault);
        }

        frames.TargetFrameRate = DynamicFrames.Resting;
        await container.Create<AddressableAssetsPreloader>().LoadInMemory();
        scenes.Load(SceneLoader.MainSceneName);
    }
}
