/*
 * Extension methods that bring a played game to the states the campaign tests need: a finished
 * village, a siege in hand, an open map, and the way home. FinishVillage and WinSiege change the
 * server's state and the local model together, so they go before OpenMap, which sets the scene up
 * from both. Sees answers questions about the open map's view, and LeaveMap presses the HUD's
 * button and waits for the screens.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Server;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Tests.Campaign;

/// <summary>The steps of a player on the way to the map and back.</summary>
internal static class CampaignSteps
{
    public static void FinishVillage(this PlayedGame player)
    {
        var built = player.Await(player.Rest.Get(new VillageBuildRequest()))!;
        var levels = player.Container.Resolve<ISettingsRepository>().GetSettings<VillageSettings>().levelSettings;
        // The request goes straight through Rest, so its answer is converted and put into the
        // model here.
        player.Container.Resolve<VillageModel>().UpdateHouseModels(
            new VillageParametersToVillageModelAdapter(player.Container, levels).Convert(built.village).HouseModels);
    }

    public static void WinSiege(this PlayedGame player)
    {
        player.Spin(SlotType.Campaign, bet: 1);
        var campaign = player.Container.Resolve<CampaignModel>();
        // Added to the present count, so two calls give two sieges.
        campaign.SetAvailableAttacks(campaign.AvailableAttacks + 1);
    }

    public static void OpenMap(this PlayedGame player, EnterPoint enterPoint)
    {
        player.Container.Resolve<CampaignStateHolder>().EnterPoint.Value = enterPoint;
        player.Container.Resolve<SceneLoader>().Load(CampaignSceneController.SceneName);
        player.Until(() => player.Stage.Scene is CampaignSceneController { Ready.CurrentValue: true }, what: "the map is there");
        // Ready comes while the view still zooms in; two seconds let it settle.
        player.Run(2);
    }

    /// <summary>Whether a part of the map lies wholly in view, between what covers the window's top and foot.</summary>
    public static bool Sees(this PlayedGame player, Bounds place, float top = 0, float foot = 0)
    {
        var camera = player.Stage.Find<CampaignScrollCameraController>()!.Camera;
        var (from, to) = (camera.ToWindow(new(place.Left, place.Bottom)), camera.ToWindow(new(place.Right, place.Top)));
        // Window heights grow upwards: foot is the lower edge, and top is taken off the height.
        // Grow(1) forgives one unit on each side.
        return new Bounds(0, foot, Stage.Width, Stage.Height - top).Grow(1).Contains(new Bounds(from.X, from.Y, to.X, to.Y));
    }

    public static void LeaveMap(this PlayedGame player)
    {
        player.Click(player.Stage.Find<CampaignHud>()!.ButtonToMap.Button);
        player.AwaitScreens();
    }
}
