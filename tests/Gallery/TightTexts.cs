using System.Globalization;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Gallery;

/// <summary>Finds captions that touch the frame of their button.</summary>
internal static class TightTexts
{
    // What the frame, its light and a little air take up, in pixels of the button's picture.
    private const float Side = 18;
    private const float End = 10;

    /// <summary>Throws when a caption in sight comes too near to the edge of its button.</summary>
    public static void Refuse(HeadlessGame game)
    {
        var tight =
            from button in game.Stage.FindAll<Button>()
            where IsFramed(button.Look)
            from label in button.Face.FindAll<Label>()
            where label.Text != "" && SmallTexts.IsInSight(label)
            let room = RoomRound(label, button) / button.Look.Unit
            where room.X < Side || room.Y < End
            select string.Create(
                CultureInfo.InvariantCulture,
                $"\"{label.Text}\" ({room.X:0} from the side, {room.Y:0} from above or below)");
        if (string.Join(", ", tight) is { Length: > 0 } captions)
        {
            throw new InvalidOperationException($"Captions touch their button's frame: {captions}.");
        }
    }

    private static bool IsFramed(ButtonStyle look) =>
        look.Normal.Name.StartsWith("button/", StringComparison.Ordinal)
        && !look.Normal.Name.StartsWith("button/round", StringComparison.Ordinal);

    private static Vector2 RoomRound(Label label, Button button)
    {
        Bounds frame = button.Rectangle, written = label.Written;
        var low = button.FromWindow(label.ToWindow(new Vector2(written.Left, written.Bottom)));
        var high = button.FromWindow(label.ToWindow(new Vector2(written.Right, written.Top)));
        return new Vector2(Math.Min(low.X - frame.Left, frame.Right - high.X), Math.Min(low.Y - frame.Bottom, frame.Top - high.Y));
    }
}
