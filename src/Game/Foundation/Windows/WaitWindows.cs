using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>A window that the player can only watch. The code that opened it closes it, at any moment.</summary>
public abstract class WaitWindow<T>() : PanelWindow<T>(canClose: false), IWindowAnalytics
{
    protected override (float Scale, float Seconds) Exit => default;

    public override bool Close(bool immediately = false)
    {
        if (ActivatableState != ActivatableState.Inactive)
        {
            return base.Close(immediately);
        }

        // The window still waits for another one to close. If it stayed, it would open after that, and nobody would close it.
        Destroy();
        return true;
    }

    protected override void OnBlendClick()
    {
    }
}

/// <summary>Asks for patience while a request runs.</summary>
public sealed class WaitLoaderWindow : WaitWindow<WaitLoaderWindow>
{
    [Inject] private readonly Log _log = null!;

    public WaitLoaderWindow(TextKey text) => Content.Children =
    [
        FramedView.OfScene(Pictures.ViewDusk, Figures.WaitingPolishing),
        new Label(text) { Font = Fonts.Heading, Wraps = true, Width = ContentWidth },
        new ImageSpinnerController { Width = 120, Height = 120 },
    ];

    public override void Activate(bool immediately = false)
    {
        base.Activate(immediately);
        _log.Info("WaitLoaderWindow is Activate");
    }

    public override void Deactivate(bool immediately = false)
    {
        base.Deactivate(immediately);
        _log.Info("WaitLoaderWindow is Deactivate");
    }
}

/// <summary>Says how far a long process is.</summary>
public sealed class WaitBlockerWindow : WaitWindow<WaitBlockerWindow>
{
    private readonly Label _waitBlockerText = new("") { Font = Fonts.Heading, Wraps = true, Width = ContentWidth };
    private readonly Label _waitBlockerStageText = new("") { Font = Fonts.Body, FontSize = 40, Wraps = true, Width = ContentWidth };

    public WaitBlockerWindow() => Content.Children =
        [FramedView.OfScene(Pictures.ViewDusk, Figures.WaitingPacking), _waitBlockerText, _waitBlockerStageText];

    public void SetPrimaryText(string text) => _waitBlockerText.Text = text;

    public void SetPrimaryText(TextKey text) => _waitBlockerText.SetKey(text);

    public void SetSecondaryText(string text) => _waitBlockerStageText.Text = text;
}
