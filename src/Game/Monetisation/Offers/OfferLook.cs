using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Windows;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Monetisation.Offers;

/// <summary>What makes an offer's window its own: its name, picture and colours. The layout is the same for all.</summary>
/// <param name="Pack">The offer's id, which is its product's, too.</param>
/// <param name="WindowId">What its window is called in reports.</param>
/// <param name="Theme">Its picture and colours.</param>
/// <param name="IsQuick">Whether its window comes in faster than those of the other offers, and can be pressed at once.</param>
public sealed record OfferLook(string Pack, string WindowId, HeaderTheme Theme, bool IsQuick)
{
    private static readonly OfferLook[] All =
    [
        Make("first_time_sale_pack", "FirstTimeSaleWindow", 0xB37BFF, 0x5A2BC0, isQuick: true),
        Make("common_sale_pack", "CommonSaleWindow", 0x8FE08A, 0x1F8A5A, isQuick: true),
        Make("gamer_sale_pack2", "GamerPackSaleWindow", 0xFF9A7A, 0xB3204C, isQuick: true),
        Make("mega_sale_pack2", "MegaPackSaleWindow", 0xFFD95A, 0xD9630F, isQuick: true),
        Make("sweet_feeling_pack", "SweetFeelingPackSale", 0xFFB0DA, 0xD9408C),
        Make("dream_pack", "DreamPackSale", 0x9FA8FF, 0x3B3AA8),
        Make("charming_pets", "CharmingPetsSale", 0xFFC97A, 0xE0702A),
        Make("sultans_treasures", "SultanTreasureSale", 0xFF9FB0, 0x8A2A9C),
        Make("pleasant_journey", "PleasantJourneySale", 0x9FE3FF, 0x2A7FD0),
        Make("oasis_pack", "OasisPackSale", 0xFFE08A, 0x2AA3A8),
        Make("wild_jungle_pack", "WildJungleSaleWindow", 0xB5F07A, 0x1F7F4C),
        Make("conquerors_pack", "ConquerorsPackSaleWindow", 0xFF9A6A, 0xB02A3C),
        Make("treasure_cave_pack", "TreasureCaveSaleWindow", 0xFFC85A, 0x6A3A8C),
        Make("treasure_hunt_pack", "TreasureHuntSaleWindow", 0xF7D08A, 0xA8562A),
        Make("enchanted_pack", "EnhancedPackSaleWindow", 0xE6A0FF, 0x4A2AA8),
    ];

    public TextKey Name => new($"offer.{Pack}.name");

    public TextKey Text => new($"offer.{Pack}.text");

    public PictureId Icon => new($"{Theme.Header.Name}-icon");

    /// <summary>Null for an offer that this game has no picture of.</summary>
    public static OfferLook? Find(string pack) => Array.Find(All, look => look.Pack == pack);

    private static OfferLook Make(string pack, string windowId, uint light, uint deep, bool isQuick = false) =>
        new(pack, windowId, new HeaderTheme(new PictureId($"offer/{pack.Replace('_', '-')}"), ColorOf(light), ColorOf(deep)), isQuick);

    private static Color ColorOf(uint rgb) => new((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb);
}
