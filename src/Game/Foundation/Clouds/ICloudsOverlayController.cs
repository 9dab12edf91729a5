namespace HoardQuest.Game.Foundation.Clouds;

/// <summary>Draws clouds over the whole screen, so that nobody sees what is exchanged below.</summary>
public interface ICloudsOverlayController
{
    /// <summary>Goes on once the clouds have closed.</summary>
    Task Show(bool immediately = false);

    /// <summary>Goes on once the sky is clear.</summary>
    Task Hide(bool immediately = false);
}

/// <summary>The clouds that hide the village while it is brought up to date after an absence.</summary>
public interface IFocusCloudsOverlayController;
