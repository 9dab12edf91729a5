using HoardQuest.Game.Monetisation.Offers;

namespace HoardQuest.Gallery.Monetisation;

/// <summary>An offer's window, with what the pack really holds.</summary>
public abstract class OfferScene(string pack) : ShopScene
{
    protected override void Open() => Windows.Show(new SaleWindow(SampleOffers.Open(pack), OfferLook.Find(pack)!));
}

public sealed class OfferFirstTime() : OfferScene("first_time_sale_pack");

public sealed class OfferCommon() : OfferScene("common_sale_pack");

public sealed class OfferGamer() : OfferScene("gamer_sale_pack2");

public sealed class OfferMega() : OfferScene("mega_sale_pack2");

public sealed class OfferSweetFeeling() : OfferScene("sweet_feeling_pack");

public sealed class OfferDream() : OfferScene("dream_pack");

public sealed class OfferCharmingPets() : OfferScene("charming_pets");

public sealed class OfferSultans() : OfferScene("sultans_treasures");

public sealed class OfferPleasantJourney() : OfferScene("pleasant_journey");

public sealed class OfferOasis() : OfferScene("oasis_pack");

public sealed class OfferWildJungle() : OfferScene("wild_jungle_pack");

public sealed class OfferConquerors() : OfferScene("conquerors_pack");

public sealed class OfferTreasureCave() : OfferScene("treasure_cave_pack");

public sealed class OfferTreasureHunt() : OfferScene("treasure_hunt_pack");

public sealed class OfferEnchanted() : OfferScene("enchanted_pack");
