/*
 * Shows the flight between two screens of the game as exhibits for the gallery. A subclass names
 * three cells of the world's grid through Way; Build lays a background at the first and last, puts
 * the clouds at the seam and lets the camera travel past them without end. Cells become positions
 * through ChunksSettings, as do the ends of the camera's path, so pictures and path stay in line.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game;
using HoardQuest.Game.App.Grid;
using HoardQuest.Game.Screens;
using Microsoft.Xna.Framework;

namespace HoardQuest.Gallery.App;

/// <summary>Half-way from the slot machine down to the village.</summary>
public sealed class BetweenFloors : BetweenScreens
{
    protected override (Point From, Point Seam, Point To) Way => (new(2, 2), new(2, 1), new(2, 0));
}

/// <summary>Half-way from the slot machine to the albums beside it.</summary>
public sealed class BetweenRooms : BetweenScreens
{
    protected override (Point From, Point Seam, Point To) Way => (new(2, 2), new(3, 2), new(4, 2));
}

/// <summary>The clouds that the player flies through, over and over.</summary>
public abstract class BetweenScreens : Exhibit
{
    /// <summary>
    /// Seam is the cell between the other two, midway on a straight line: (2, 1) for (2, 2) to (2,
    /// 0).
    /// </summary>
    protected abstract (Point From, Point Seam, Point To) Way { get; }

    public override double At => 0.35;

    public override void Build(GameSystems systems)
    {
        Scene scene = new("Way", systems.Container);
        var (from, seam, to) = Way;
        scene.World.Children =
        [
            new Picture(Pictures.SlotBackground)
            {
                Position = ChunksSettings.CalculateRealPosition(from), Size = new(Stage.Width, Stage.Height),
            },
            new Picture(to.Y == 0 ? new("village-1/ground") : Pictures.CollectionsBackground)
            {
                Position = ChunksSettings.CalculateRealPosition(to), Size = new(Stage.Width, Stage.Height),
            },
        ];
        // Added after the two backgrounds so that the clouds lie over them.
        var clouds = scene.World.Add(new IntermediateScreen(seam, scene.Camera));
        systems.Stage.Show(scene);
        clouds.FlyThrough(1000);
        // CubicOut starts fast and slows down: the camera passes the seam, half of the way, after
        // about a fifth of SwitchDuration.
        systems.Loop.Motions.To(
                ChunksSettings.CalculateRealPosition(from),
                ChunksSettings.CalculateRealPosition(to),
                ScreenSwitcher.SwitchDuration,
                place => scene.Camera.Position = place)
            .SetEase(Ease.CubicOut).SetLoops(-1);
    }
}
