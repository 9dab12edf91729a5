namespace HoardQuest.Game.Foundation.Publisher;

/// <summary>Tells the services that report or advertise when they may begin.</summary>
public sealed class ZInitializationPipeline
{
    private bool _isFinished;

    /// <summary>Raised once. Handlers that are added later are not called.</summary>
    public event Action? OnInitializationFinished;

    /// <summary>Called when all services have been created.</summary>
    public void Finish()
    {
        if (_isFinished)
        {
            return;
        }

        _isFinished = true;
        OnInitializationFinished?.Invoke();
    }
}
