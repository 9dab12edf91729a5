using HoardQuest.Game.Screens;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>What a <see cref="PetWindow"/> needs from the screen that it opens on.</summary>
public sealed record PetWindowArguments(ICameraMovementController CurrentCameraController);
