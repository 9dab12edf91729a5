/*
 * Joins the cities on the map, the buttons over it and the services behind them.
 * CampaignSceneController calls it in a fixed order: Initialization fetches news, creates the city
 * views and wires the events, BuildMap starts the lookout, and ShowMap begins the zoom, chests and
 * news once the loader screen unlocks. From then on Tap answers presses on cities and React
 * answers changes of their state.
 */
using HoardQuest.Engine.Text;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Campaign;

namespace HoardQuest.Game.Campaign;

/// <summary>Runs the campaign map: puts it up, and says what each press leads to.</summary>
public sealed class CampaignController(
    MapItemsController map, CampaignHud hud, CampaignModel model, VillageModel village, CampaignEntrance entrance,
    CampaignRequests requests, NextSteps steps, Lookout lookout, Sieges sieges, Riots riots, Taxes taxes,
    CampaignChestsController chests, EnemyUnitsController rivals, WayHome wayHome) : ICampaignController
{
    private const int LastQuietVillage = 2;

    public IReadOnlyList<CityView> Cities => map.Cities;

    public FocusRiotButtonController FocusRiotButton => hud.ButtonResist;

    public bool IsBusy => requests.IsBusy;

    public bool MayLeave => wayHome.IsOpen;

    public async Task Initialization()
    {
        entrance.Arrive();
        // Must come first: the views are made from model.Cities. They are wired only afterwards,
        // so what this answer changes doesn't reach React.
        await requests.UpdateCities();
        map.InstantiateCities(model.Cities);
        foreach (var city in map.Cities)
        {
            city.Tapped += Tap;
            city.Changed += React;
        }

        hud.CollectAnimation.Reinit(model.Coins);
        hud.CollectAnimation.Clicked += () => taxes.Collect().Forget();
        hud.ButtonResist.Button.Clicked += lookout.FindRiot;
        hud.ButtonToMap.Button.Clicked += wayHome.Leave;
        hud.CityCapturedCongrats.MoveIn.Clicked += wayHome.Leave;
        hud.CityCapturedCongrats.Closed += sieges.GoOn;
        steps.Begin();
    }

    public void BuildMap() => lookout.Begin();

    public void ShowMap()
    {
        map.Appear();
        if (village.Level > LastQuietVillage)
        {
            rivals.Start();
        }

        ShowChests().Forget();
        TellNews().Forget();
    }

    public void ShowCity(int cityId) => lookout.GoTo(map.GetCity(cityId)!);

    public void Attack(int cityId) => sieges.Attack(map.GetCity(cityId)!).Forget();

    public void Defeat(int cityId) => riots.Defeat(cityId).Forget();

    public void ShowCityHint(int modelId)
    {
        var city = map.GetCity(modelId)!;
        // With 0 attacks left, a rioting city gets the enemy label too. A null text makes ShowHint
        // only clear another city's hint.
        TextKey? text = city.Model.State == CityState.Player ? Texts.CampaignCityOwnLabel
            : model.AvailableAttacks == 0 ? Texts.CampaignCityEnemyLabel
            : null;
        hud.ShowHint(modelId, text, () => city.ToWindow(default));
    }

    private async Task ShowChests()
    {
        await lookout.ZoomIn();
        // The map may be gone by the time the zoom ends.
        if (map.Exists)
        {
            await chests.Show();
        }
    }

    private async Task TellNews()
    {
        await sieges.TellOfMendedWalls();
        if (map.Exists)
        {
            riots.Remind();
        }
    }

    private void Tap(CityView city)
    {
        ShowCityHint(city.Model.Id);
        // Both states must agree, so a riot that the view doesn't show yet can't be put down by a
        // tap.
        if (city is { Model.State: CityState.Resistance, Shown: CityState.Resistance })
        {
            Defeat(city.Model.Id);
        }
        else if (city.Model.State == CityState.Enemy)
        {
            Attack(city.Model.Id);
        }
    }

    private void React(CityView city, CityState previous)
    {
        // Enemy to Player counts as a conquest, Resistance to Player is only a riot put down. Once
        // true, it stays true through later changes.
        wayHome.HasTakenCity |= city.Model.State == CityState.Player && previous != CityState.Resistance;
        if (previous == CityState.Closed)
        {
            map.Reveal(city);
        }
        else if (city.Model.State == CityState.Resistance)
        {
            riots.Rise(city);
        }
    }
}
