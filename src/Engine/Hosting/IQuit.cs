namespace HoardQuest.Engine.Hosting;

/// <summary>Ends the game from inside.</summary>
public interface IQuit
{
    void Quit();
}

/// <summary>Remembers the wish, where there is no window to close.</summary>
public sealed class QuitWish : IQuit
{
    public bool IsThere { get; private set; }

    public void Quit() => IsThere = true;
}
