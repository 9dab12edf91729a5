namespace HoardQuest.Engine.Desktop;

/// <summary>Stands in for the window where there is none. Its methods raise their events at once.</summary>
public sealed class ImaginaryWindow : IWindowEvents
{
    public event Action? Minimised;

    public event Action? Restored;

    public event Action? FocusLost;

    public event Action? QuitWished;

    public bool IsMinimised { get; private set; }

    public bool HasFocus
    {
        get;
        set
        {
            bool isLost = field && !value;
            field = value;
            if (isLost)
            {
                FocusLost?.Invoke();
            }
        }
    } = true;

    public void Minimise()
    {
        if (IsMinimised)
        {
            return;
        }

        IsMinimised = true;
        Minimised?.Invoke();
        HasFocus = false;
    }

    public void Restore()
    {
        if (!IsMinimised)
        {
            return;
        }

        IsMinimised = false;
        HasFocus = true;
        Restored?.Invoke();
    }

    public void BringToFront()
    {
        Restore();
        HasFocus = true;
    }

    public void Quit() => QuitWished?.Invoke();

    public void Update()
    {
        // Each event was raised when it happened.
    }
}
