namespace HoardQuest.Engine.Desktop;

/// <summary>Stands in for the window where there is none. Its methods raise their events at once.</summary>
public sealed class ImaginaryWindow : IWindowEvents
{
    public event Action? Minimised;

    public event Action? Restored;

    public event Action? QuitWished;

    public bool IsMinimised { get; private set; }

    public bool HasFocus { get; set; } = true;

    public void Minimise()
    {
        if (IsMinimised)
        {
            return;
        }

        IsMinimised = true;
        Minimised?.Invoke();
    }

    public void Restore()
    {
        if (!IsMinimised)
        {
            return;
        }

        IsMinimised = false;
        Restored?.Invoke();
    }

    public void Quit() => QuitWished?.Invoke();

    public void Update()
    {
        // Each event was raised when it happened.
    }
}
