/*
 * Sets up a headless game with the look and services of GameInstaller and checks that they fit
 * together. One test finds the bound types by reflection and resolves each of them, another shows
 * common windows side by side, and the last measures when a button press starts to count. The
 * server settings point at this machine, and each test gets a game of its own.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Injection;
using HoardQuest.Game.App;
using HoardQuest.Game.Content;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server;

namespace HoardQuest.Game.Tests.Foundation;

public sealed class FoundationInstallerTests : IDisposable
{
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
        // IsBound takes its type as a type argument, so types found at run time need
        // MakeGenericMethod. Types with open type parameters are left out because a method made
        // from them cannot be invoked.
        var isBound = typeof(Container).GetMethod(nameof(Container.IsBound))!;
        var services = typeof(GameInstaller).Assembly.GetTypes()
            .Where(static type => (type.IsClass || type.IsInterface) && !type.ContainsGenericParameters)
            .Where(type => (bool)isBound.MakeGenericMethod(type).Invoke(_game.Container, null)!)
            .ToArray();

        // Nobody asks for this one, so nothing else would miss it.
        Assert.Contains(typeof(StartupBundlesLoader), services);

        // These four are made anew on purpose.
        Assert.Equal(
            ["AppleLoginController", "DuelDoor", "FacebookLoginController", "GuestLoginController"],
            services.Where(service => _game.Container.Resolve(service) != _game.Container.Resolve(service))
                .Select(static service => service.Name).Order());
        // By now the comparison above has resolved each bound service twice, and the game has to
        // run for a second with all of them.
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

        // No turn is taken here, so the press after 0.55 seconds counts. Under TakeNow the same
        // press leaves the total at 1, and only the next one, 1.6 seconds after the window was
        // shown, makes it 2. The window shown after that counts after 0.55 seconds again.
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

        // Gives the running total of answers, not whether this press counted, so an ignored press
        // returns the same number as before.
        int Press()
        {
            _game.Run(0.55);
            _game.Click(windows.GetWindows()[^1].Canvas.Find<TemplateWindowButton>()!);
            return answers;
        }
    }
}
