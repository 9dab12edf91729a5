using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>Asks for patience while a request runs. Whoever opened it closes it.</summary>
public sealed class WaitLoaderWindow : PanelWindow<WaitLoaderWindow>, IWindowAnalytics
{
    public const string ID = nameof(WaitLoaderWindow);

    private readonly Label _text = new("") { Font = Fonts.Heading, Wraps = true, Place = (110, 300, 740, 140) };

    public WaitLoaderWindow()
        : base(500, canClose: false) =>
        Panel.Children = [new Spinner(Pictures.OverlaySpinner) { Place = (390, 90, 180, 180) }, _text];

    /// <param name="args">The key of what it says.</param>
    public override void SetArgs(object?[] args) =>
        _text.SetKey(args.FirstOrDefault() is string key ? new TextKey(key) : Texts.EmptyTextFieldParam1, "");

    protected override void OnBlendClick()
    {
    }
}

/// <summary>Says in plain words how far a long flow is.</summary>
public sealed class WaitBlockerWindow : PanelWindow<WaitBlockerWindow>, IWindowAnalytics
{
    public const string ID = nameof(WaitBlockerWindow);

    private readonly Label _waitBlockerText = new("") { Font = Fonts.Heading, Place = (90, 90, 780, 80) };
    private readonly Label _waitBlockerStageText = new("") { Font = Fonts.Body, Wraps = true, Place = (90, 180, 780, 110) };

    public WaitBlockerWindow()
        : base(380, canClose: false) => Panel.Children = [_waitBlockerText, _waitBlockerStageText];

    public void SetPrimaryText(string text) => _waitBlockerText.Text = text;

    public void SetSecondaryText(string text) => _waitBlockerStageText.Text = text;

    protected override void OnBlendClick()
    {
    }
}
