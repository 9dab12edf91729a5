using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.App.Grid;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.LiveEvents.Leaderboard;
using HoardQuest.Game.Menu.Drawer;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Slot;

namespace HoardQuest.Game.App;

/// <summary>The game's screens side by side, with the player's balances along the top.</summary>
public abstract class MainScene(Container container) : SceneControllerBase(SceneName, container)
{
    public const string SceneName = SceneLoader.MainSceneName;

    private PlayerPanel _panel = null!;
    private MenuViewController _menu = null!;

    /// <summary>Leads the player from screen to screen.</summary>
    public ScreenSwitcher Switcher { get; private set; } = null!;

    protected override bool StartsGame => false;

    /// <summary>Shows the game of whoever is signed in now. Completes when all features are built.</summary>
    public Task RebuildScreens()
    {
        _panel.Destroy();
        _menu.Destroy();
        AddPanels();
        _panel.Follow(Switcher.CurrentSectorName);
        return Task.WhenAll(World.FindAll<ChunkScreen>().ToArray().Select(static screen => screen.BuildFeature()));
    }

    /// <summary>Puts the screens up, shows the one where the player begins or was last, and builds the features on all of them.</summary>
    protected async Task ShowScreens()
    {
        var grid = Container.Create<ChunkController>(this, Container);
        Switcher = Interface.Add(new ScreenSwitcher(Camera));
        Container.Rebind<IChunkController>(grid);
        Container.Rebind<ICameraMovementController>(Switcher);
        AddPanels();
        await grid.Initialization();
        Switcher.OnMovingBegin += (_, to) => Depart(to);
        Switcher.OnMovingBegin += HideSeams;
        Switcher.Initialization(grid.ScreenPositionParameters, FirstScreen(grid));
        _panel.Follow(Switcher.CurrentSectorName);
        await grid.BuildFeatures();

        void HideSeams(ScreenPositionParameters from, ScreenPositionParameters to)
        {
            foreach (var clouds in Switcher.IsHidden ? [] : grid.Clouds.Where(clouds => clouds.LiesBetween(from, to)))
            {
                clouds.FlyThrough(ScreenSwitcher.SwitchDuration);
            }
        }
    }

    private void AddPanels()
    {
        var panel = _panel = Interface.Add(new PlayerPanel());
        panel.Rating.Clicked += () => Container.Create<LeaderboardEntrance>().Open(panel.Rating).Forget();
        panel.Add(CoinShopButton());
        _menu = Interface.Add(new MenuViewController());
    }

    private Button CoinShopButton()
    {
        Button plus = new(new ButtonStyle(Pictures.HudPlus, Pictures.HudPlus, Pictures.HudPlus).Heard()) { Place = (486, 36, 60, 60) };
        plus.Clicked += () =>
        {
            if (Container.Resolve<ISlotGameController>().DisableAutospin())
            {
                Container.Resolve<ShopEntrance>().Open(TypeProduct.Gold);
            }
        };
        return plus;
    }

    // After a city is won, the player wants to see the new village, not the last screen.
    private ScreenPositionParameters FirstScreen(ChunkController grid) =>
        Container.Resolve<CampaignStateHolder>().State == CampaignExitState.CityCaptured
            ? grid.StartScreen
            : Container.Resolve<MemCache>().LastChunk ?? grid.StartScreen;

    private void Depart(ScreenPositionParameters to)
    {
        _panel.Follow(to.Name);
        World.FindAll<ChunkScreen>().FirstOrDefault(screen => screen.GridPosition == to.GridPosition)?.FetchPictures();
    }
}
