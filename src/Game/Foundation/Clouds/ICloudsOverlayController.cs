using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Foundation.Clouds;

/// <summary>Draws clouds over the whole screen, to hide what changes behind them. It is active while they are closed.</summary>
public interface ICloudsOverlayController : IActivatable
{
    /// <summary>Closes the clouds; done when they hide everything.</summary>
    Task Show(bool immediately = false);

    /// <summary>Opens the clouds; done when the sky is clear.</summary>
    Task Hide(bool immediately = false);
}

/// <summary>The clouds that hide the village while it is brought up to date after an absence.</summary>
public interface IFocusCloudsOverlayController : ICloudsOverlayController;
