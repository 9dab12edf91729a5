/*
 * Draws a village from the server's record in one of two ways. Show presents the player's own,
 * with prices and progress, while Visit presents somebody else's under the owner's name, without
 * either. Both pair each building's view with its record through the number of its HouseBonus.
 * Taps on a building come back out through StepWanted; the sketch itself changes nothing in the
 * village.
 */
using System.Globalization;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village;

/// <summary>The player's village, with its five buildings on their plots.</summary>
public sealed class VillageSketch : Node
{
    /// <summary>
    /// Five buildings with five stages each, the sum at which the progress bar is full.
    /// </summary>
    private const int Steps = 25;

    private readonly Picture _ground = new(new PictureId("village-1/ground")) { Anchor = Anchor.Stretch };
    private readonly Label _name = new("") { Font = Fonts.MainButton, FontSize = 46, Place = (375, 186, 330, 64) };
    private readonly Bar _progress = new(Pictures.BarFrame, Pictures.BarFillGold) { Place = (250, 1750, 580, 88) };
    private readonly Label _steps = new("") { Font = Fonts.Counter, FontSize = 40, Place = (290, 1762, 500, 64) };
    /// <summary>
    /// Each entry carries its building, so the order here need not follow the numbers of
    /// HouseBonus.
    /// </summary>
    private readonly (HouseBonus Building, HouseSketch View)[] _houses;

    public VillageSketch()
    {
        Anchor = Anchor.Stretch;
        _houses =
        [
            House(HouseBonus.Home, "home", (49, 477, 330, 330)),
            House(HouseBonus.Statue, "statue", (701, 477, 330, 330)),
            House(HouseBonus.TownHall, "town-hall", (330, 646, 420, 420)),
            House(HouseBonus.Marketplace, "market", (49, 1017, 330, 330)),
            House(HouseBonus.Wall, "wall", (701, 1017, 330, 330)),
        ];
        Children =
        [
            _ground,
            .. _houses.Select(house => house.View),
            new Picture(Pictures.WindowRibbon) { Place = (270, 160, 540, 144) },
            _name,
            _progress,
            _steps,
        ];
    }

    /// <summary>The player wants to build or repair.</summary>
    public event Action<HouseBonus>? StepWanted;

    /// <summary>
    /// Throws if no plot has been made for the building.
    /// </summary>
    public HouseSketch this[HouseBonus building] => _houses.First(house => house.Building == building).View;

    /// <summary>Shows the player's own village, with the price of each next step.</summary>
    public void Show(VillageParameters village, long coins)
    {
        ShowGround(village.level);
        // Levels count from 0 and so do the name keys, but picture folders count from 1: level 0
        // has the name key village.name.0 and the ground village-1/ground.
        _name.SetKey(new TextKey(string.Create(CultureInfo.InvariantCulture, $"village.name.{village.level}")));
        var buildings = Buildings(village);
        foreach (var (building, view) in _houses)
            view.Show(village.level, buildings[(int)building], coins);

        int built = buildings.Sum(building => building.stage);
        // The cast keeps the fraction: 10 stages give 0.4, where a division of integers would give
        // 0 until all 25 are built.
        _progress.Glide((float)built / Steps, 0.4f);
        _steps.SetKey(Texts.VillageProgressLabel, built, Steps);
    }

    /// <summary>Shows the village of somebody else, where there is nothing to build.</summary>
    public void Visit(VillageParameters village, string owner)
    {
        ShowGround(village.level);
        _name.Text = owner;
        // Show doesn't make these visible again, so a sketch that has been used for a visit stays
        // without progress.
        _progress.Visible = _steps.Visible = false;
        var buildings = Buildings(village);
        foreach (var (building, view) in _houses)
        {
            view.Show(village.level, buildings[(int)building], 0);
            view.HideStep();
        }
    }

    /// <summary>Puts on each building what a hit on it pays.</summary>
    public void Offer(IReadOnlyList<long> coins)
    {
        // The list is indexed by the number of the HouseBonus, so it needs an entry for each
        // building in that order; a shorter one throws.
        foreach (var (building, view) in _houses)
            view.Offer(coins[(int)building]);
    }

    /// <summary>
    /// The order must match the numbers of HouseBonus, because Show and Visit use them as indexes.
    /// Another order would put one building's stage and price on another's plot.
    /// </summary>
    private static VillageBuildingParameters[] Buildings(VillageParameters village) =>
        [village.townHall, village.home, village.marketPlace, village.statue, village.wall];

    private void ShowGround(int level) => _ground.Id = new PictureId(string.Create(CultureInfo.InvariantCulture, $"village-{level + 1}/ground"));

    /// <summary>
    /// The event is read when the building is tapped, not when the sketch is made, so handlers
    /// added after construction are reached, and without a handler a tap does nothing.
    /// </summary>
    private (HouseBonus Building, HouseSketch View) House(HouseBonus building, string name, Place place) =>
        (building, new HouseSketch(name, place.Width, () => StepWanted?.Invoke(building)) { Place = place });
}
