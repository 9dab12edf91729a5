namespace HoardQuest.Game.Server.Windows;

/// <summary>The saved game can't be read any more, so the player begins anew. He is to know that it wasn't his doing.</summary>
public sealed class LostGameWindow : BlockingWindow<LostGameWindow>
{
    public LostGameWindow()
        : base(32000, Pictures.OverlayAsleep, Texts.ErrorLostTitle, Texts.ErrorLostText) =>
        AddButton(Texts.CommonOk, () => Close());
}
