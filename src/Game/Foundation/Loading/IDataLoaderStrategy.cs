using R3;

namespace HoardQuest.Game.Foundation.Loading;

/// <summary>One complete load of a player's game.</summary>
public interface IDataLoaderStrategy
{
    ReadOnlyReactiveProperty<float> Progress { get; }

    /// <summary>A loader has come to a stage. Heard by those who listen before the load begins.</summary>
    event Action<string>? OnStageChanged;

    /// <summary>The last pass has ended, well or not.</summary>
    bool IsFinished { get; }

    bool IsSuccessful { get; }

    /// <summary>Runs the load up to its end or to the first failure, after which the player decides when it goes on.</summary>
    Task Initialize();
}
