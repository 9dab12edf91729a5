using HoardQuest.Engine.Text;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Game.Foundation.Localisation;

/// <summary>What resources and rewards are called.</summary>
public static class ResourcesExtensions
{
    public static TextKey GetResourceName(this ResourceType resource) => resource switch
    {
        ResourceType.Coins => Texts.CommonResourceTypeCoins,
        ResourceType.Energy => Texts.CommonResourceTypeEnergy,
        ResourceType.Food => Texts.CommonResourceTypeFood,
        ResourceType.Experience => Texts.CommonResourceTypeExperience,
        ResourceType.Rating => Texts.CommonResourceTypeRating,
        ResourceType.WoodenChest => Texts.CommonResourceTypeWooden,
        ResourceType.SilverChest => Texts.CommonResourceTypeSilver,
        ResourceType.GoldenChest => Texts.CommonResourceTypeGolden,
        _ => throw new ArgumentOutOfRangeException(nameof(resource), resource, "This resource has no name."),
    };

    /// <summary>What a reward is called where its amount stands before it. Russian has another case for that: 15 энергии.</summary>
    public static TextKey GetResourceName(this RewardItem reward) => reward switch
    {
        { Type: ResourceType.Coins } => Texts.CommonResourceTypeCoinsCounted,
        { Type: ResourceType.Energy } => Texts.CommonResourceTypeEnergyCounted,
        { Type: ResourceType.Experience } => Texts.CommonResourceTypeExperienceCounted,
        { Type: ResourceType.Food, Amount: 1 } => Texts.CommonResourceTypeTreat,
        { Type: ResourceType.Food, Amount: > 4 } => Texts.CommonResourceTypeFoodCounted,
        _ => reward.Type.GetResourceName(),
    };

    /// <summary>The text key of a reward's name. For a pet, the caller adds the pet's id; some rewards have no name.</summary>
    public static string GetRewardName(this CollectionDataRewardType reward) => reward switch
    {
        CollectionDataRewardType.UnlockPet => "pet.name.",
        CollectionDataRewardType.Coins => "collection.rewards.coins",
        CollectionDataRewardType.Energy => "collection.rewards.energy",
        CollectionDataRewardType.Food => "collection.rewards.food",
        CollectionDataRewardType.PetExperience => "collection.rewards.xp",
        CollectionDataRewardType.UnlockCampaignCity or CollectionDataRewardType.Chest => "",
        _ => throw new ArgumentOutOfRangeException(nameof(reward), reward, "This reward has no name."),
    };
}
