using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.Calendar;
using HoardQuest.Game.LiveEvents.Leaderboard;
using HoardQuest.Game.Menu.Help;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.Player.Settings;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Village.Building;
using HoardQuest.Game.Village.Visits;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Menu.Drawer;

/// <summary>What the menu's entries do.</summary>
/// <param name="handle">The menu's handle, which shakes when an entry can't be opened now.</param>
/// <param name="mayLeave">Whether the player can go elsewhere now.</param>
internal sealed class MenuActions(
    Button handle,
    Func<bool> mayLeave,
    IWindowManagerExt windows,
    ICameraMovementController screens,
    IMarathonService calendar,
    CampaignEntrance campaign,
    ShopEntrance shop,
    VisitorNews news,
    SupportDesk supportDesk,
    Container container)
{
    private static readonly Point ToCollections = new(2, 0);

    private int _choices;

    public void GoToTheSlotMachine() => GoTo(ChunksSettings.SlotGame).Forget();

    public void GoToTheVillage() => GoTo(ChunksSettings.PlayerVillage).Forget();

    public void GoToTheWheel() => GoTo(ChunksSettings.Wheel).Forget();

    /// <summary>The list of buildings, with the village behind it. It leads to more windows, so it mustn't keep others waiting.</summary>
    public void GoToTheVillageShop() => OpenVillageShop().Forget();

    public void GoToTheShop() => shop.Open(TypeProduct.Gold);

    public void ShowVillageNews() => Show(new VillageInteractionsWindow(news.Visitors));

    public void GoToCollections() => GoOnceAtRest(() => screens.MoveToSectorByDirection(ToCollections)).Forget();

    public void GoToMap()
    {
        windows.CloseAll();
        campaign.Open();
    }

    public void ShowLeaderboard() => container.Create<LeaderboardEntrance>().Open(handle).Forget();

    public void ShowFriends() => container.Create<LeaderboardEntrance>().Open(handle, TournamentState.Friends).Forget();

    public void ShowMarathons() => calendar.ShowWindow().Forget();

    public void ShowSettings() => Show(new SettingsWindow());

    public void OnSupportClicked() => supportDesk.Open();

    public void OnFaqClicked() => Show(new FaqWindow());

    private async Task OpenVillageShop()
    {
        // A press on a building may have opened this list already.
        if (await GoTo(ChunksSettings.PlayerVillage) && await IsMeantAtRest())
        {
            windows.ShowOnce<VillageBuildingWindow>(container);
        }
    }

    private Task<bool> GoTo(string screen) => GoOnceAtRest(() => screens.MoveToSectorByName(screen));

    private async Task<bool> GoOnceAtRest(Action go)
    {
        bool isMeant = await IsMeantAtRest();
        if (isMeant)
        {
            go();
        }

        return isMeant;
    }

    // The view ignores where to go until it has arrived at the last place. By then the player may have chosen yet another one, gone to the
    // map, or begun to spin or to turn the wheel.
    private async Task<bool> IsMeantAtRest()
    {
        int choice = ++_choices;
        await screens.Arrival();
        return choice == _choices && handle.Exists && mayLeave();
    }

    private void Show(IWindow window) => windows.Show(window, container, isUnique: true);
}
