using R3;

namespace HoardQuest.Game.Foundation.Loading;

/// <summary>One complete load of a player's game.</summary>
public interface IDataLoaderStrategy
{
    ReadOnlyReactiveProperty<float> Progress { get; }

    /// <summary>Raised with the name of each stage that a loader comes to.</summary>
    event Action<string>? OnStageChanged;

    /// <summary>Done when everything is loaded. A step that fails is repeated when the player asks for it.</summary>
    Task Initialize();
}
