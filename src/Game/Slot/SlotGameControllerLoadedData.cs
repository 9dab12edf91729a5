using HoardQuest.Game.Screens;

namespace HoardQuest.Game.Slot;

/// <summary>The slot machine is ready, and this is how to reach it.</summary>
public sealed record SlotGameControllerLoadedData(
    ISlotGameController SlotGameController, ICameraMovementController CameraMovementController);
