/*
 * Measures labels and laid-out lines in a headless game, with real font widths in place of
 * pictures. Show puts a label on the stage and hands it back, so its size can be read in the same
 * expression. Where single lines matter, a test first takes the sentence's natural width from a
 * label, then gives TextLayout a box that is a share of it, so the expected breaks do not hang on
 * pixel counts. Texts with keys come from Table, which is bound in the constructor before any
 * label is shown.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Text;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Tests.Text;

public sealed class LabelTests : IDisposable
{
    private static readonly FontStyle Style = new() { Size = 50 };

    private readonly HeadlessGame _game = TestGame.Create();
    private readonly Table _texts = new()
    {
        ["greeting"] = "Ahoy, <color=#FF0000>{0}</color>!",
        ["link"] = "Read <link=rules>the rules</link>",
    };

    public LabelTests() => _game.Container.Bind<ITextTable>().FromInstance(_texts);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Text_is_as_large_as_its_letters_unless_it_has_to_fit()
    {
        var free = Show(new Label("Treasure island") { Font = Style });
        float natural = free.Width;
        Assert.InRange(natural, 300, 450);
        // One line is 1.2 times the font size: 50 gives 60.
        Assert.Equal(60, free.Height, 0.5);

        // It shrinks a little to fit, and breaks into lines when that is not enough.
        var narrow = Show(new Label("Treasure island") { Font = Style, Width = natural * 0.8f });
        // Four fifths of the width is met by shrinking alone: size 40 on one line gives 48.
        Assert.Equal(48, narrow.Height, 0.5);
        var narrowest = Show(new Label("Treasure island") { Font = Style, Width = natural * 0.6f });
        // Here 84 is two lines of 42, which is size 35, so the text was both broken and shrunk.
        Assert.Equal(84, narrowest.Height, 0.5);

        // It also does so when it gets another width later.
        free.Width = natural * 0.6f;
        Assert.Equal(84, free.Height, 0.5);
    }

    [Fact]
    public void Wrapped_text_shrinks_until_its_box_holds_it()
    {
        string text = string.Join(' ', Enumerable.Repeat("Огоньки просыпаются", 8));
        var label = Show(new Label(text) { Font = Style, Wraps = true, Width = 600 });
        Assert.InRange(label.Height, 400, 500);
    }

    [Fact]
    public void No_word_stands_alone_at_the_end_of_a_sentence()
    {
        const string Sentence = "Twice the bet, twice the energy, twice the win. You set how brave you are.";
        float width = Show(new Label(Sentence) { Font = Style }).Width;
        var layout = new TextLayout(_game.Systems.Fonts);
        // One Letter is made from one char, so the Start and End of a line are also indexes into
        // the string.
        layout.Lay(
            [.. Sentence.Select(static letter => new Letter(letter, null, null))],
            Style,
            Style.Size,
            new TextBox(width * 0.46f, 1000, Wraps: true));

        Assert.Equal(3, layout.Lines.Count);
        // The text needs three lines, since 1 / 0.46 is about 2.2. Filling lines greedily would
        // leave roughly 0.08 of the width for the last one, far below 0.8 of the longest, so the
        // breaks must be balanced.
        Assert.True(layout.Lines.Min(static line => line.Width) > 0.8f * layout.Lines.Max(static line => line.Width));
    }

    [Fact]
    public void No_line_begins_with_a_dash()
    {
        const string Sentence = "Один жетон, один соперник — и как лягут кости.";
        float width = Show(new Label(Sentence) { Font = Style }).Width;
        var layout = new TextLayout(_game.Systems.Fonts);
        // Several widths move the break through the sentence, so that it comes near the dash in
        // some of them.
        foreach (float share in (float[])[0.35f, 0.5f, 0.55f, 0.6f])
        {
            layout.Lay(
                [.. Sentence.Select(static letter => new Letter(letter, null, null))],
                Style,
                Style.Size,
                new TextBox(width * share, 1000, Wraps: true));
            Assert.DoesNotContain(layout.Lines, static line => Sentence[line.Start] == '—');
        }
    }

    /// <summary>
    /// In both rows the word "не" would be the last of the first line; it has to go down to the
    /// verb after it.
    /// </summary>
    [Theory]
    [InlineData("Войди в аккаунт, и деревни не потеряются. А в придачу — подарок!", "Войди в аккаунт, и деревни")]
    [InlineData("Пока город бунтует, он не платит. Заглядывай почаще.", "Пока город бунтует, он")]
    public void No_line_ends_with_a_little_word_that_belongs_to_the_next(string sentence, string firstLine)
    {
        float width = Show(new Label(sentence) { Font = Style }).Width;
        var layout = new TextLayout(_game.Systems.Fonts);
        layout.Lay(
            [.. sentence.Select(static letter => new Letter(letter, null, null))],
            Style,
            Style.Size,
            new TextBox(width * 0.6f, 1000, Wraps: true));

        Assert.Equal(2, layout.Lines.Count);
        // End lies before the space at which the line broke, so the slice has no blank at its end.
        Assert.Equal(firstLine, sentence[..layout.Lines[0].End]);
    }

    [Fact]
    public void A_word_too_long_for_a_line_breaks_at_its_hyphen_before_it_shrinks()
    {
        const string Name = "Ворота-кувшины";
        float width = Show(new Label(Name) { Font = Style }).Width;
        var layout = new TextLayout(_game.Systems.Fonts);
        layout.Lay(
            [.. Name.Select(static letter => new Letter(letter, null, null))],
            Style,
            Style.Size,
            new TextBox(width * 0.7f, 1000, Wraps: true));

        // Shrinking to 0.7 would also have made the word fit, so the unchanged font size shows
        // that the hyphen was tried first. The hyphen stays on the upper line.
        Assert.Equal((2, "Ворота-", Style.Size), (layout.Lines.Count, Name[..layout.Lines[0].End], layout.FontSize));
    }

    [Fact]
    public void Letters_that_the_font_lacks_come_from_the_spare_one()
    {
        // Serves as the yardstick for letters that no font has, since those take the width of
        // question marks. The Greek ones must differ from it, the Chinese ones must match it.
        float unknown = Show(new Label("???") { Font = Style }).Width;
        Assert.NotEqual(unknown, Show(new Label("Ωδς") { Font = Style }).Width, 0.5);
        Assert.Equal(unknown, Show(new Label("月月月") { Font = Style }).Width, 0.01);
    }

    [Fact]
    public void Keys_follow_the_language_and_parameters_bring_no_tags()
    {
        var label = Show(new Label(new TextKey("greeting"), "<b>Bo</b>"));
        float english = label.Width;
        // Had the tags in the parameter been obeyed, they would take no room. The label is wider
        // than the plain text and as wide as one that spells the tags out.
        Assert.True(english > Show(new Label("Ahoy, Bo!")).Width);
        Assert.Equal(english, Show(new Label("Ahoy, <b>Bo</b>!")).Width, 0.01);

        _texts["greeting"] = "Здорово, {0}!";
        // Setting the entry raises no event by itself; the label learns of the new text through
        // Changed.
        _texts.Change();
        Assert.StartsWith("Здорово", label.Text, StringComparison.Ordinal);
        Assert.NotEqual(english, label.Width);
    }

    [Fact]
    public void Only_the_linked_words_answer_a_click()
    {
        string? clicked = null;
        var label = Show(new Label(new TextKey("link")) { Font = Style });
        label.LinkClicked += link => clicked = link;

        // Points count from the label's middle: 10 inside the left edge lies on "Read", 20 inside
        // the right edge lies on the linked words.
        _game.Click(label.ToWindow(new Vector2(-label.Width / 2 + 10, 0)));
        Assert.Null(clicked);
        _game.Click(label.ToWindow(new Vector2(label.Width / 2 - 20, 0)));
        Assert.Equal("rules", clicked);
    }

    private Label Show(Label label) => _game.Stage.Permanent.Add(label);

    private sealed class Table : Dictionary<string, string>, ITextTable
    {
        public event Action? Changed;

        /// <summary>
        /// A key that is missing throws, so a test with a mistyped key fails at once.
        /// </summary>
        public string Get(string key) => this[key];

        public void Change() => Changed?.Invoke();
    }
}
