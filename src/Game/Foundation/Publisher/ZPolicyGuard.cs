namespace HoardQuest.Game.Foundation.Publisher;

/// <summary>
/// Tells when the player is asked to agree to what is reported of him. By itself the game reports to nobody outside, and so asks nobody.
/// </summary>
public sealed class ZPolicyGuard
{
    public event Action? OnGDPRPopupShowed;

    /// <summary>Tells whether the player has agreed.</summary>
    public event Action<bool>? OnGDPRPopupClosed;

    /// <summary>Called by whoever asks, when the question is on the screen.</summary>
    public void PopupShowed() => OnGDPRPopupShowed?.Invoke();

    public void PopupClosed(bool isAccepted) => OnGDPRPopupClosed?.Invoke(isAccepted);
}
