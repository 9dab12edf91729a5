using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Village;

namespace HoardQuest.Gallery.Village;

/// <summary>All twenty villages at a glance. The five buildings of each are in five different stages.</summary>
public sealed class AllVillages : Exhibit
{
    private const int Columns = 5;
    private const float Part = 1f / Columns;
    private const float Top = 192;

    public override void Build(GameSystems systems)
    {
        foreach (var (number, record) in new ScriptableVillageSettings(systems.Container.Resolve<Log>()).Villages.Index())
        {
            VillageView village = new(record);
            foreach (var plot in village.HouseContainerViews)
            {
                int stage = 1 + ((number + (int)plot.Bonus) % VillageSettingsRecord.Stages);
                plot.Put(new HouseView(record.GetAsset(plot.Bonus, stage)!.Value, null) { Type = plot.Bonus });
            }

            float width = Stage.Width * Part, height = Stage.Height * Part;
            systems.Stage.Permanent.Add(new Node
            {
                Place = (
                    (number % Columns * width) + ((width - Stage.Width) / 2),
                    Top + (number / Columns * height) + ((height - Stage.Height) / 2),
                    Stage.Width,
                    Stage.Height),
                Scale = Part,
                Clips = true,
                Children = [village],
            });
        }
    }
}
