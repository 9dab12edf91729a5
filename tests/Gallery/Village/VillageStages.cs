/*
 * Draws a chart of one people's village, with a column for each building and a row for each state.
 * Build finds the people's record in the catalogue and calls Show for each picture; the subclasses
 * only choose the skin.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Content;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Village;
using Microsoft.Xna.Framework;

namespace HoardQuest.Gallery.Village;

/// <summary>Every stage of every building of one people: the plot, then intact and damaged in turn.</summary>
public abstract class VillageStages(HouseSkin people) : Exhibit
{
    private const float Size = 216;
    /// <summary>
    /// Less than Size, so neighbouring rows overlap by 42.
    /// </summary>
    private const float Step = 174;

    public override void Build(GameSystems systems)
    {
        ScriptableVillageSettings catalogue = new(systems.Container.Resolve<Log>());
        // A skin without a village stops the exhibit here, since there would be no pictures to
        // look up.
        if (!catalogue.TryGetVillageBySkin(people, out var record))
        {
            throw new InvalidOperationException($"{people} has no village.");
        }

        var wall = systems.Stage.Permanent;
        wall.Add(new ColorRect(new Color(0xF6, 0xE2, 0xB8)) { Anchor = Anchor.Stretch, BottomColor = new Color(0xD9, 0xB4, 0x82) });
        foreach (var building in Enum.GetValues<HouseBonus>())
        {
            Show(wall, record, building, 0, isDamaged: false, 0);
            for (int stage = 1; stage <= VillageSettingsRecord.Stages; stage++)
            {
                // Row 0 holds the plot, so stage 1 takes rows 1 and 2, and stage 3 takes rows 5
                // and 6.
                Show(wall, record, building, stage, isDamaged: false, (2 * stage) - 1);
                Show(wall, record, building, stage, isDamaged: true, 2 * stage);
            }
        }
    }

    private static void Show(Node wall, VillageSettingsRecord record, HouseBonus building, int stage, bool isDamaged, int row)
    {
        // Without the stone and the fire, which would hide a ruin of this size.
        HouseView house = new(record.GetAsset(building, stage, isDamaged)!.Value, null) { Type = building };
        // The column follows the number of the enum value: a building numbered 2 starts at 432.
        // Row 0 starts at -30, and row 3 at 492.
        wall.Add(new Node { Place = ((int)building * Size, -30 + (row * Step), Size, Size), Children = [house] });
    }
}

public sealed class VillageStagesGoldenRiver() : VillageStages(HouseSkin.Default);

/// <summary>
/// Chosen by position, so reordering LevelSkins.All would change which village this shows.
/// </summary>
public sealed class VillageStagesJadeJungle() : VillageStages(LevelSkins.All[3]);

public sealed class VillageStagesCoralDeep() : VillageStages(LevelSkins.All[5]);

public sealed class VillageStagesCloudSteps() : VillageStages(LevelSkins.All[6]);

public sealed class VillageStagesParrotCove() : VillageStages(HouseSkin.Pirate);

public sealed class VillageStagesRavenSpires() : VillageStages(HouseSkin.Gothic);
