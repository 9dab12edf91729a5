namespace HoardQuest.Engine.Desktop;

/// <summary>Shows pages in the player's browser.</summary>
public interface IWebPages
{
    /// <summary>Tells whether the page was handed to the browser. Only http and https addresses are.</summary>
    bool Open(string url);
}
