namespace HoardQuest.Game.Monetisation.Shop;

/// <summary>The groups of the shop, in the order in which they stand.</summary>
public enum TypeProduct
{
    Gold = 0,
    Energy = 1,
    Pet = 2,
    Chest = 3,
    Untypical = 4,
}
