using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>When the player can visit his pets. An album may set one free long before.</summary>
internal static class PetVisits
{
    /// <summary>The number of the village in which he can, as players count them; null if he can already.</summary>
    public static int? LaterVillage(IVillageModel village, ISettingsRepository settings)
    {
        int level = settings.GetSettings<MechanicsUnlockSettings>().unlockPetCollectionsNecessaryLevel;
        return village.Level < level ? level + 1 : null;
    }
}
