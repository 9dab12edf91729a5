using HoardQuest.Engine.Motion;

namespace HoardQuest.Game.Foundation.Overlay;

public delegate void LogoLoadedEvent();

/// <summary>A splash that shows a name, says when it has been seen, and fades away.</summary>
public interface ILogoController
{
    /// <summary>The name has been shown for as long as it should; whatever comes next may begin while it fades.</summary>
    event LogoLoadedEvent? OnLogoLoadedEvent;

    Sequence Launch();
}
