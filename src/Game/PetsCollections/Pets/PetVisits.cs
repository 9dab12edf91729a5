using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>When the player can visit the pets. An album may set one free long before.</summary>
internal static class PetVisits
{
    /// <summary>The village that first allows a visit, as players count villages; null if the player is that far already.</summary>
    public static int? LaterVillage(IVillageModel village, ISettingsRepository settings)
    {
        int level = settings.GetSettings<MechanicsUnlockSettings>().unlockPetCollectionsNecessaryLevel;
        return village.Level < level ? level + 1 : null;
    }
}
