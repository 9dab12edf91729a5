/*
 * Lists the known pets; PetsController.Initialization joins them by id with the server's, so a pet
 * without an entry here is left out.
 */
using HoardQuest.Engine.Text;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>The pets that there are.</summary>
public static class PetsSettings
{
    public static IReadOnlyList<PetSettingsParameters> Pets { get; } =
    [
        new("racoon", Texts.PetNameRacoon, PetBonus.Raid),
        new("leo", Texts.PetNameLeo, PetBonus.Attack),
        new("corgi", Texts.PetNameCorgi, PetBonus.Defense),
    ];
}

public sealed record PetSettingsParameters(string Id, TextKey Name, PetBonus Bonus);

/// <summary>What a pet helps with.</summary>
public enum PetBonus
{
    /// <summary>
    /// Collection rewards may give these names as text, so renaming one breaks their parsing.
    /// </summary>
    Raid = 0,
    Attack = 1,
    Defense = 2,
}
