using HoardQuest.Engine.Hosting;
using HoardQuest.Game;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Gallery.Foundation;

/// <summary>A message with a choice.</summary>
public sealed class WindowMessage : WindowScene
{
    protected override void Open(GameSystems systems) =>
        new TemplateWindowBuilder()
            .SetText(Texts.RateusMessageSpreadword)
            .AddButton(Texts.RateusButtonLater, TemplateWindowBuilder.Style.Green, static (_, _) => { })
            .AddButton(Texts.RateusButtonYes, TemplateWindowBuilder.Style.Purple, static (_, _) => { })
            .ShowWindow(Windows);
}

/// <summary>A message whose button brings a present.</summary>
public sealed class WindowMessageGift : WindowScene
{
    protected override void Open(GameSystems systems) =>
        new TemplateWindowBuilder()
            .SetText(Texts.RateusMessageWantmore)
            .EnableCloseButton()
            .AddButtonWithBonus(Texts.RateusButtonSure, TemplateWindowBuilder.Style.Purple, static (_, _) => { })
            .ShowWindow(Windows);
}

/// <summary>The longest message, a single button, and no way out but that.</summary>
public sealed class WindowMessageLimits : WindowScene
{
    protected override void Open(GameSystems systems) =>
        new TemplateWindowBuilder()
            .SetText(Texts.SettingsLeaveText)
            .DisableCloseButton()
            .AddButton(Texts.SettingsVibrationLabel, TemplateWindowBuilder.Style.Green, static (_, _) => { })
            .ShowWindow(Windows);
}

/// <summary>Two windows; the lower one stays visible.</summary>
public sealed class WindowStack : WindowScene
{
    public override double At => 1.4;

    protected override void Open(GameSystems systems)
    {
        Windows.Show(new ZAgePopup());
        new TemplateWindowBuilder()
            .SetText(Texts.RateusMessageBonus)
            .EnableCloseButton()
            .AddButton(Texts.AgeNo, TemplateWindowBuilder.Style.Red, static (_, window) => window.Close())
            .AddButton(Texts.AgeYes, TemplateWindowBuilder.Style.Green, static (_, _) => { })
            .ShowWindow(Windows);
    }
}

/// <summary>The question about the player's age.</summary>
public sealed class WindowAge : WindowScene
{
    protected override void Open(GameSystems systems) => Windows.Show(new ZAgePopup());
}

/// <summary>A request is under way.</summary>
public sealed class WindowWait : WindowScene
{
    protected override void Open(GameSystems systems) => Windows.Show(new WaitLoaderWindow(Texts.LoadingScoreboardText));

    // A window that is closed while it waits for its pictures must not keep the next one from opening.
    public override void Play(HeadlessGame game)
    {
        Windows.CloseAll();
        var message = Windows.Show(new TemplateWindow(new TemplateWindowBuilder()), isUnique: true);
        var next = Windows.Show(new ZAgePopup());
        bool waits = game.Systems.Pictures.IsLoading;
        message.Close();
        game.Run(1);
        if (!waits || message.Exists || !next.IsActive)
        {
            throw new InvalidOperationException(
                $"It waited: {waits}. It is still there: {message.Exists}. The next one is open: {next.IsActive}.");
        }
    }
}

/// <summary>A long operation shows its progress.</summary>
public sealed class WindowProgress : WindowScene
{
    protected override void Open(GameSystems systems)
    {
        var window = Windows.Show(new WaitBlockerWindow());
        window.SetPrimaryText("Linking account...");
        window.SetSecondaryText("Fetching the other player's village (45.00%)");
    }
}
