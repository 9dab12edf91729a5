namespace HoardQuest.Game.Foundation.Publisher;

/// <summary>
/// Tells when the player is asked to agree to what is reported of them. By itself the game reports to nobody outside, and so asks nobody.
/// </summary>
public sealed class ZPolicyGuard
{
    public event Action? OnGDPRPopupShowed;

    /// <summary>Raised when the question is closed; true if the player has agreed.</summary>
    public event Action<bool>? OnGDPRPopupClosed;

    /// <summary>To be called when the question is on the screen.</summary>
    public void PopupShowed() => OnGDPRPopupShowed?.Invoke();

    public void PopupClosed(bool isAccepted) => OnGDPRPopupClosed?.Invoke(isAccepted);
}
