using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Injection;
using HoardQuest.Game.App;
using HoardQuest.Game.Content;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Publisher;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Storage;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Push;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Tutorials;

namespace HoardQuest.Game.Tests.Foundation;

public sealed class FoundationInstallerTests : IDisposable
{
    private static readonly Type[] Services =
    [
        typeof(ILocaleService), typeof(IAudioManager), typeof(VibrationManager), typeof(Random),
        typeof(IPersistentManager), typeof(TouchHelper),
        typeof(IWindowManager), typeof(IWindowManagerExt), typeof(ServerErrorWindowTaskController), typeof(LoaderScreenManager),
        typeof(UidView), typeof(CopyUIDHelper), typeof(SceneContainersRegistry), typeof(SceneLoader), typeof(IScreensStateHolder),
        typeof(ScreensMusicManager), typeof(DynamicFrames),
        typeof(SpritesCollection), typeof(WebPictures), typeof(ISpriteLoader), typeof(UrlSpritesContainer),
        typeof(IContentSystem), typeof(IAddressableAtlases), typeof(ILevelSkins),
        typeof(AddressablesExt), typeof(AddressablesBundlesRepository), typeof(StartupBundlesLoader),
        typeof(TutorialSettings), typeof(TutorialBlocker), typeof(ITutorialManager),
        typeof(IPushService), typeof(ZAdsManager), typeof(ZAnalytics), typeof(ZLog), typeof(ZInitializationPipeline),
        typeof(GlobalEventsModel), typeof(ProjectBuildSettings),
    ];

    private readonly HeadlessGame _game = new();

    public FoundationInstallerTests()
    {
        GameInstaller.InstallLook(_game.Systems);
        GameInstaller.InstallServices(_game.Container, ServerSettings.At("http://localhost:1"));
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Every_service_can_be_had_and_is_always_the_same()
    {
        foreach (var service in Services)
        {
            Assert.Same(_game.Container.Resolve(service), _game.Container.Resolve(service));
        }

        _game.Run(1);
    }

    [Fact]
    public void Common_windows_find_all_that_they_need()
    {
        IWindow[] windows =
        [
            new TemplateWindow(new TemplateWindowBuilder()), new WaitLoaderWindow(Texts.LoadingScoreboardText),
            new WaitBlockerWindow(), new ZAgePopup(),
        ];
        foreach (var window in windows)
        {
            _game.Container.Resolve<IWindowManager>().Show(window);
        }

        _game.Run(1);
        Assert.All(windows, static window => Assert.True(window.IsActive));
    }

    [Fact]
    public void A_press_counts_at_once_in_a_window_that_was_asked_for_and_after_a_first_look_in_any_other()
    {
        var (windows, turns) = (_game.Container.Resolve<IWindowManager>(), _game.Container.Resolve<Turns>());
        int answers = 0;
        var builder = new TemplateWindowBuilder().AddButton(new("OK"), TemplateWindowBuilder.Style.Green, (_, _) => answers++);

        builder.ShowWindow(windows);
        Assert.Equal(1, Press());
        windows.CloseAll();
        using (turns.TakeNow())
        {
            builder.ShowWindow(windows);
            Assert.Equal(1, Press());
            _game.Run(0.5);
            Assert.Equal(2, Press());
            builder.ShowWindow(windows);
            Assert.Equal(3, Press());
        }

        int Press()
        {
            _game.Run(0.55);
            _game.Click(windows.GetWindows()[^1].Canvas.Find<TemplateWindowButton>()!);
            return answers;
        }
    }
}
