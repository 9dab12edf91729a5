using R3;

namespace HoardQuest.Game.Foundation.Loading;

/// <summary>One complete load of a player's game.</summary>
public interface IDataLoaderStrategy
{
    ReadOnlyReactiveProperty<float> Progress { get; }

    /// <summary>A loader has come to a stage. Heard by those who listen before the load begins.</summary>
    event Action<string>? OnStageChanged;

    /// <summary>Done when everything is loaded. What fails on the way is tried again at the player's word.</summary>
    Task Initialize();
}
