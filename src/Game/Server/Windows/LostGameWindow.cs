namespace HoardQuest.Game.Server.Windows;

/// <summary>Tells the player that the saved game can't be read any more, that a new one begins, and that it wasn't their doing.</summary>
public sealed class LostGameWindow : BlockingWindow<LostGameWindow>
{
    public LostGameWindow()
        : base(32000, Pictures.OverlayAsleep, Texts.ErrorLostTitle, Texts.ErrorLostText) =>
        AddButton(Texts.CommonOk, () => Close());
}
