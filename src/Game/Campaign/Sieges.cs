using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Campaign;

namespace HoardQuest.Game.Campaign;

/// <summary>Besieges the enemy's cities with the catapult, and celebrates those that fall.</summary>
public sealed class Sieges(
    MapItemsController map, CampaignHud hud, CampaignScrollCameraController camera, VillageModel village, CampaignRequests requests,
    NextSteps steps, IWindowManagerExt windows, Turns turns, Container container, GameLoop loop)
{
    private const float BannerAfter = 0.7f;
    private const float CloseUpTime = 1.4f;
    private const float TimeToSee = 1.4f;

    /// <summary>Tells that the besieged city has mended its walls since the last visit.</summary>
    public async Task TellOfMendedWalls()
    {
        if (requests.AttackReseted && map.Cities.FirstOrDefault(static city => city.Model.State == CityState.Enemy) is { } mended)
        {
            using var turn = turns.TakeNow();
            await windows.Show(new VillageRepairedMessageWindow(mended.Model.Id), container).Closed();
        }
    }

    /// <summary>The catapult drives while the request is on its way. If the server counts no hit, no stone is thrown.</summary>
    public async Task Attack(CityView city)
    {
        if (!steps.CanAttack)
        {
            return;
        }

        if (!village.IsComplete)
        {
            hud.MessageView.Show(Texts.CampaignUpgradeMessage);
            return;
        }

        hud.MessageView.Hide();
        city.VisualAttackState(true);
        var road = map.GetWaypointTo(city.Model.Id);
        camera.StartFollowing(() => map.SiegeOf(city));
        map.StepAside(city);
        var way = road.SetOut(map.Units);
        var answer = requests.Attack(city.Model);
        steps.Show();
        bool isHit = await answer;
        await way;
        if (!city.Exists)
        {
            return;
        }

        if (isHit)
        {
            await Throw(city, road);
        }

        camera.StopFollowing();
        bool hasFallen = requests.TellOfConquest(city.Model);
        city.VisualAttackState(false);
        if (hasFallen)
        {
            await Celebrate(city, road);
            return;
        }

        requests.EndSiege();
        steps.Show();
        _ = loop.Motions.Wait(TimeToSee, StepBack).OwnedBy(hud);
        if (!isHit && !village.IsComplete)
        {
            hud.MessageView.Show(Texts.CampaignUpgradeMessage);
        }
    }

    /// <summary>After the celebration the player is back on the map, where the fog gives way to the next city.</summary>
    public void GoOn()
    {
        hud.ShowNewVillage();
        requests.EndSiege();
        steps.Show();
        StepBack();
    }

    private async Task Throw(CityView city, WaypointController road)
    {
        TaskCompletionSource landed = new();
        road.Catapult!.Attack(city.Position, landed.SetResult);
        await landed.Task;
        city.Shatter();
        map.Tremble();
    }

    // The last heart breaks, and dust hides how the city changes. All other news waits until the player is back on the map.
    private async Task Celebrate(CityView city, WaypointController road)
    {
        camera.CloseUp(city.Position, CloseUpTime);
        await road.End();
        _ = loop.Motions.Sequence()
            .Wait(BannerAfter - CityCapturedCongratsController.BannerAt)
            .Call(() => hud.CityCapturedCongrats.Show(city.Model.Id, city.ToWindow(default), city.Width * camera.Camera.Zoom))
            .Wait(CityCapturedCongratsController.BannerAt)
            .Call(() => map.OpenBorders(city.Model.Id))
            .OwnedBy(hud);
    }

    // Unless the next siege has begun meanwhile.
    private void StepBack()
    {
        if (!requests.IsBesieging)
        {
            map.StepAside(null);
            camera.StepBack();
        }
    }
}
