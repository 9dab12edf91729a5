/*
 * Builds the list of menu entries from the state of the game at the moment of the call.
 * CreateItems looks up models that may be missing, reads levels and settings, and adds each
 * conditional entry only if its condition holds. The result is a snapshot: badges and conditions
 * don't follow later changes, so MenuViewController asks again at each opening. Only the way to
 * the map can report a change in between, through the callback that is handed on with _waiting.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.LiveEvents.Calendar;
using HoardQuest.Game.Menu.Help;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot.Wheel;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Building;
using HoardQuest.Protocol.App;
using R3;

namespace HoardQuest.Game.Menu.Drawer;

/// <summary>Knows which entries the menu has for this player at this moment.</summary>
internal sealed class MenuItemConfigurator(
    ISettingsRepository settings,
    ProjectBuildSettings build,
    IFacebookModel facebook,
    IMarathonService calendar,
    SupportDesk supportDesk,
    CampaignDataService campaignNews,
    Container container) : IDisposable
{
    private readonly CompositeDisposable _waiting = [];

    /// <param name="actions">What the entries do.</param>
    /// <param name="changed">Called when the way to the map opens, so that there is another entry.</param>
    public IReadOnlyList<MenuItemData> CreateItems(MenuActions actions, Action changed)
    {
        // Clear disposes of what the last call left behind but keeps the collection usable, which
        // Dispose would not. Without it, the waits of earlier calls would pile up beside the new
        // one.
        _waiting.Clear();
        container.TryResolve<VillageModel>(out var village);
        container.TryResolve<CampaignModel>(out var campaign);
        container.TryResolve<IWheelModel>(out var wheel);
        var switches = settings.GetSettings<InitialSettings>();
        var unlocks = settings.GetSettings<MechanicsUnlockSettings>();
        // Without a village the level counts as 0, so the wheel and the albums stay out unless
        // their unlock level is 0 or lower.
        int level = village?.Level ?? 0;
        // Groups may be mixed in this list, because MenuViewController sorts by group. Within a
        // group the order of adding stays, so the tiles run: slots, village, wheel, shop, albums,
        // map.
        List<MenuItemData> items =
        [
            new(MenuGroup.Places, Pictures.IconSlots, Texts.MenuSlotLabel, actions.GoToTheSlotMachine),
            new(MenuGroup.Places, Pictures.IconVillage, Texts.MenuVillageLabel, actions.GoToTheVillage),
        ];
        if (level >= unlocks.unlockWheelNecessaryLevel)
        {
            // A missing wheel model fails the pattern below, so the tile then appears without a
            // badge.
            items.Add(new(MenuGroup.Places, Pictures.IconWheel, Texts.MenuWheelLabel, actions.GoToTheWheel)
            {
                HasNews = wheel is { FreeSpinIsReady: true },
            });
        }

        items.Add(new(MenuGroup.News, Pictures.MenuBuild, Texts.MenuBuildLabel, actions.GoToTheVillageShop));
        items.Add(new(MenuGroup.Places, Pictures.MenuShop, Texts.MenuShopLabel, actions.GoToTheShop));
        items.Add(new(MenuGroup.News, Pictures.MenuNews, Texts.MenuNewsLabel, actions.ShowVillageNews));
        if (level >= unlocks.unlockCardCollectionsNecessaryLevel)
        {
            items.Add(new(MenuGroup.Places, Pictures.IconCollections, Texts.MenuAlbumsLabel, actions.GoToCollections));
        }

        // The callback is MenuViewController.ShowItems, which calls CreateItems again and so
        // clears _waiting before a new wait can be added.
        if (MapButtonAlgorithm.Execute(campaign, village, _waiting, changed))
        {
            items.Add(new(MenuGroup.Places, Pictures.IconMap, Texts.MenuMapLabel, actions.GoToMap)
            {
                HasNews = campaignNews.BadgeIsShowed.CurrentValue,
            });
        }

        items.Add(new(MenuGroup.News, Pictures.IconTrophy, Texts.MenuLeaderboardLabel, actions.ShowLeaderboard));
        if (build.EnabledFacebookFriends && facebook.Friends.Count > 0)
        {
            items.Add(new(MenuGroup.News, Pictures.MenuFriends, Texts.MenuFriendsLabel, actions.ShowFriends));
        }

        if (calendar.Enabled.CurrentValue)
        {
            items.Add(new(MenuGroup.News, Pictures.MenuCalendar, Texts.MenuCalendarLabel, actions.ShowMarathons)
            {
                HasNews = calendar.HasPresent,
            });
        }

        items.Add(new(MenuGroup.Help, Pictures.IconSettings, Texts.MenuSettingsLabel, actions.ShowSettings));
        if (switches.carelaneEnabled && supportDesk.IsThere)
        {
            // KeepsMenuOpen makes MenuViewController.Follow run the action at once instead of
            // shutting the drawer first.
            items.Add(new(MenuGroup.Help, Pictures.MenuSupport, Texts.MenuSupportLabel, actions.OnSupportClicked) { KeepsMenuOpen = true });
        }

        if (switches.carelaneFaqEnabled)
        {
            items.Add(new(MenuGroup.Help, Pictures.MenuFaq, Texts.MenuFaqLabel, actions.OnFaqClicked) { KeepsMenuOpen = true });
        }

        return items;
    }

    public void Dispose() => _waiting.Dispose();
}
