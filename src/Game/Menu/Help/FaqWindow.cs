/*
 * Lists the questions in a scrolling column and keeps at most one answer open. Each row reports
 * its click to Open, which then tells every row whether to be unfolded. The rows hold the open
 * state themselves; the window keeps none of its own.
 */
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Menu.Help;

/// <summary>What players ask, and what the game says to that. One answer is open at a time.</summary>
public sealed class FaqWindow : PanelWindow<FaqWindow>
{
    private const float WindowHeight = 1640;

    /// <summary>
    /// The order here is both the order on the screen and the numbering that Open(int) uses, so
    /// moving an entry changes what its callers open. A number outside the list throws.
    /// </summary>
    private static readonly (TextKey Question, TextKey Answer)[] Questions =
    [
        (Texts.FaqCoinsLabel, Texts.FaqCoinsText),
        (Texts.FaqStarsLabel, Texts.FaqStarsText),
        (Texts.FaqEnergyLabel, Texts.FaqEnergyText),
        (Texts.FaqShieldsLabel, Texts.FaqShieldsText),
        (Texts.FaqCardsLabel, Texts.FaqCardsText),
        (Texts.FaqPetsLabel, Texts.FaqPetsText),
        (Texts.FaqBreakLabel, Texts.FaqBreakText),
        (Texts.FaqMoneyLabel, Texts.FaqMoneyText),
        (Texts.FaqSaveLabel, Texts.FaqSaveText),
    ];

    private readonly FaqRow[] _rows = [.. Questions.Select(static entry => new FaqRow(entry.Question, entry.Answer))];

    public FaqWindow()
        : base(WindowHeight, Texts.FaqTitle)
    {
        Panel.Add(new ScrollList(new Column { Spacing = 12, Children = _rows }) { Place = (66, 126, 828, WindowHeight - 200) });
        foreach (var row in _rows)
        {
            row.Clicked += () => Open(row);
        }
    }

    protected override bool IsOpenAtOnce => true;

    /// <summary>Unfolds the answer to a question, counted from 0, or folds it up again.</summary>
    public void Open(int question) => Open(_rows[question]);

    private void Open(FaqRow chosen)
    {
        foreach (var row in _rows)
        {
            // With row 2 open, choosing row 4 folds 2 and unfolds 4; choosing 4 again gives false
            // for every row and leaves all of them folded.
            row.Unfold(row == chosen && !row.IsOpen);
        }
    }
}
