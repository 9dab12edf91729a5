using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Village.Raid;

/// <summary>Where it is told what a pit has held.</summary>
internal static class FindPlace
{
    private const float Margin = 40;

    /// <summary>Moves a text aside that would come too near to the edge of the screen.</summary>
    public static void KeepWithin(this Node text, Node screen)
    {
        text.X = 0;
        float middle = screen.FromRoot(text.ToRoot(default)).X, room = ((screen.Width - text.Width) / 2) - Margin;
        text.X = Math.Clamp(middle, -room, room) - middle;
    }
}
