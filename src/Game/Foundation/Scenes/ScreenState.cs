/*
 * Keeps the one current screen state, which is changed through SetCurrentState and read or
 * observed through CurrentScreen.
 */
using HoardQuest.Game.Foundation.Async;
using R3;

namespace HoardQuest.Game.Foundation.Scenes;

/// <summary>What the player is looking at, as far as the music cares.</summary>
public enum ScreenState
{
    SlotOrDefault = 0,
    VillageRaid = 1,
    VillageAttack = 2,
    Campaign = 3,
}

public interface IScreensStateHolder
{
    ReadOnlyReactiveProperty<ScreenState> CurrentScreen { get; }

    void SetCurrentState(ScreenState state);
}

public sealed class ScreensStateHolder : IScreensStateHolder
{
    /// <summary>
    /// Starts with SlotOrDefault, so there is a state to read before anyone has set one.
    /// </summary>
    private readonly AlwaysNotifying<ScreenState> _currentScreen = new(ScreenState.SlotOrDefault);

    public ReadOnlyReactiveProperty<ScreenState> CurrentScreen => _currentScreen;

    public void SetCurrentState(ScreenState state) => _currentScreen.Value = state;
}
