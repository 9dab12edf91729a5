using System.Globalization;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using Microsoft.Xna.Framework;

namespace HoardQuest.Gallery;

/// <summary>Finds what is too small to be read in passing.</summary>
internal static class SmallTexts
{
    private const float Smallest = 31;
    private const float SmallestSentence = 28;

    /// <summary>Throws when a text in sight is too small, and still is a second later: it may be growing or shrinking at first.</summary>
    public static void Refuse(HeadlessGame game)
    {
        if (!In(game.Stage).Any())
        {
            return;
        }

        game.Run(1);
        if (string.Join(", ", In(game.Stage)) is { Length: > 0 } small)
        {
            throw new InvalidOperationException($"Too small to be read: {small}.");
        }
    }

    private static IEnumerable<string> In(Stage stage) =>
        from label in stage.FindAll<Label>()
        where label.Text != "" && IsInSight(label)
        let size = SizeOf(label)
        where size < (label.Font.Family == FontFamily.Sentence ? SmallestSentence : Smallest) - 0.05f
        select string.Create(CultureInfo.InvariantCulture, $"{size:0.0} \"{label.Text}\"");

    private static float SizeOf(Label label) =>
        label.FittedSize * Vector2.Distance(label.ToWindow(Vector2.Zero), label.ToWindow(Vector2.UnitY));

    public static bool IsInSight(Node node)
    {
        var place = node.ToWindow(Vector2.Zero);
        if (place.X is < 0 or > Stage.Width || place.Y is < 0 or > Stage.Height)
        {
            return false;
        }

        for (var above = node; above is not null; above = above.Parent)
        {
            if (!above.Enabled || !above.Visible || above.Alpha < 0.1f || above.Scale == 0)
            {
                return false;
            }
        }

        return true;
    }
}
