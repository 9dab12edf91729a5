using HoardQuest.Engine.Hosting;
using HoardQuest.Gallery.Slot;
using HoardQuest.Game.App.Screens;

namespace HoardQuest.Gallery.App;

/// <summary>The albums before there are any cards.</summary>
public sealed class AlbumsToCome : ScreenToCome<Collection>;

/// <summary>A screen that says that it opens soon, with the counters above it.</summary>
public abstract class ScreenToCome<T> : SlotScene
    where T : ChunkScreen, new()
{
    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    public override void Build(GameSystems systems)
    {
        base.Build(systems);
        View.Enabled = false;
        systems.Stage.Permanent.Insert(0, new T()).Position = default;
    }
}
