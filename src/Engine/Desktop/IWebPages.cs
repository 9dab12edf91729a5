namespace HoardQuest.Engine.Desktop;

/// <summary>Shows pages in the player's browser.</summary>
public interface IWebPages
{
    /// <summary>Opens a page in the browser; false if that fails, or if the address is neither http nor https.</summary>
    bool Open(string url);
}
