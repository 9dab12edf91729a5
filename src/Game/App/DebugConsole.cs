/*
 * Draws the tail of the log on a dark panel, for use while the game runs. A fixed set of labels is
 * made once, and a timer refills them from the log four times a second, so nothing has to tell the
 * console about new entries.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.App;

/// <summary>The log's latest lines, over everything else and out of the way of every touch.</summary>
public sealed class DebugConsole : Node
{
    private const int LineCount = 16;
    private const int LongestLine = 110;
    private const float LineHeight = 30;
    private const int OverEverything = 40000;

    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(0.25);

    private readonly Label[] _lines = [.. Enumerable.Range(0, LineCount).Select(static place => new Label
    {
        Font = Fonts.Body with { Color = Color.White }, FontSize = 20, Align = TextAlign.Left,
        Place = (12, 6 + (place * LineHeight), 1056, LineHeight),
    })];

    [Inject] private readonly Log _log = null!;

    public DebugConsole()
    {
        // 16 lines of 30 make 480, and the extra 12 leave 6 above and 6 below, which is why the
        // labels start at 6.
        Place = (0, 200, Stage.Width, (LineCount * LineHeight) + 12);
        Order = OverEverything;
        Children = [new ColorRect(Color.Black * 0.6f) { Anchor = Anchor.Stretch }, .. _lines];
    }

    /// <summary>
    /// The first round comes without a pause. Adding the subscription to Lifetime ends the timer
    /// together with the node.
    /// </summary>
    protected override void Created() => Observable.Timer(TimeSpan.Zero, Pause).Subscribe(_ => Show()).AddTo(Lifetime);

    private void Show()
    {
        var recent = _log.Recent;
        for (int place = 0; place < LineCount; place++)
        {
            // With 40 entries the first label shows entry 24 and the last entry 39. With 5 entries
            // the start is held at 0, and the labels from the sixth on are emptied.
            int line = Math.Max(0, recent.Count - LineCount) + place;
            _lines[place].Text = line < recent.Count ? Shorten(recent[line].Text) : "";
        }
    }

    private static string Shorten(string text)
    {
        // A label has room for one line, so a stack trace shows only its first line, cut to 110
        // characters.
        string first = text.Split('\n')[0];
        return first.Length > LongestLine ? first[..LongestLine] : first;
    }
}
