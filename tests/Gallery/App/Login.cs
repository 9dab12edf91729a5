using HoardQuest.Engine.Hosting;
using HoardQuest.Game;
using HoardQuest.Game.App;
using HoardQuest.Game.Foundation.Overlay;

namespace HoardQuest.Gallery.App;

/// <summary>The game's name before everything else.</summary>
public sealed class Logo : Exhibit
{
    public override double At => 0.9;

    public override void Build(GameSystems systems) => systems.Stage.Permanent.Add(new LogoController()).Launch();
}

/// <summary>The picture that the game begins with.</summary>
public sealed class Login : LoginScene
{
    protected override void Show(LoginScreen screen)
    {
        screen.TurnSpinnerOff();
    }
}

/// <summary>A build that knows two ways to sign in.</summary>
public sealed class LoginWays : LoginScene
{
    protected override void Show(LoginScreen screen)
    {
        screen.OfferWays(facebook: true, apple: true);
        screen.TurnSpinnerOff();
    }
}

/// <summary>The first start, for which there is something to explain.</summary>
public sealed class LoginFirstLoad : LoginScene
{
    protected override void Show(LoginScreen screen)
    {
        screen.ShowsFirstDownload = true;
        screen.ShowBar();
        screen.Fill(0.6f);
    }
}

/// <summary>A developer's start: where the loading is, and what the log says.</summary>
public sealed class LoginForDevelopers : LoginScene
{
    public override IReadOnlyList<string> Languages => ["en-us"];

    public override bool MayBeSmall => true;

    public override void Build(GameSystems systems)
    {
        base.Build(systems);
        DebugLoaderScreen stage = new();
        stage.CurrentStageText.Text = "started_fetching_settings";
        for (int line = 1; line < 40; line++)
        {
            systems.Log.Info($"[DataLoaderQueue]: Loader {line} took {line * 0.7f:0.0} ms.");
        }

        systems.Stage.Permanent.Add(stage);
        systems.Stage.Permanent.Add(new DebugConsole());
    }

    protected override void Show(LoginScreen screen)
    {
        screen.ShowBar();
        screen.Fill(0.4f);
    }
}

/// <summary>A later start, with something to read.</summary>
public sealed class LoginLoad : LoginScene
{
    protected override void Show(LoginScreen screen)
    {
        screen.ShowBar();
        screen.Fill(0.8f);
        screen.Hints.Say(Texts.LoaderHint3);
    }
}

/// <summary>The login screen in one of its states.</summary>
public abstract class LoginScene : Exhibit
{
    public override double At => 2.1;

    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    public override void Build(GameSystems systems)
    {
        InstallTexts(systems);
        systems.Container.Bind<Random>().FromInstance(new Random(2));
        LoginScreen screen = new();
        systems.Stage.Permanent.Add(screen);
        Show(screen);
    }

    protected abstract void Show(LoginScreen screen);
}
