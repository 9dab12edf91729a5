namespace HoardQuest.Engine.Desktop;

/// <summary>The real screen; the game's window must be open.</summary>
internal sealed class Screen : IScreen
{
    public bool StaysOn
    {
        get => Sdl.IsScreenSaverEnabled() == 0;
        set => (value ? Sdl.DisableScreenSaver : Sdl.EnableScreenSaver)();
    }
}
