/*
 * Types into a TextInput on the stage of a headless game and compares its text with what its
 * events reported. Click, Type and Press play the player's hands, and letters reach the field only
 * while it has the keyboard, through a click, Focus or FocusOnAll. The field of the constructor is
 * shared by the steps of a test; its width of 400 and its limit of 12 letters are behind the
 * numbers used below.
 */
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Typing;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Tests.Widgets;

public sealed class TextInputTests : IDisposable
{
    private readonly HeadlessGame _game = TestGame.Create();
    private readonly TextInput _input;
    private readonly List<string> _heard = [];

    public TextInputTests()
    {
        _input = _game.Stage.Permanent.Add(new TextInput("field", "field-active") { Width = 400, Height = 100, MaxLength = 12 });
        _input.Changed += text => _heard.Add(text);
        // Both events go into one list, with "!" for a submitted text, so that their order is
        // checked too.
        _input.Submitted += text => _heard.Add(text + "!");
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Only_a_field_that_was_pressed_is_written_in()
    {
        _game.Type("lost");
        _game.Click(_input);
        _game.Type("Анна");
        _game.Press(TypingKey.Enter);
        // A click beside the field takes the keyboard away, so the typing after it must not
        // arrive.
        _game.Click(new Vector2(10, 10));
        _game.Type("lost");

        Assert.Equal("Анна", _input.Text);
        Assert.Equal(["Анна", "Анна!"], _heard);
    }

    [Fact]
    public void Field_that_a_double_click_has_brought_is_written_in()
    {
        var button = _game.Stage.Permanent.Add(
            new Button(new ButtonStyle("button", "button-pressed", "button-off") { Width = 200, Height = 100 }) { Y = 540 });
        button.Clicked += () =>
        {
            button.Enabled = false;
            _input.Focus();
        };

        _game.Click(new Vector2(540, 1500));
        // The first click has switched the button off and focused the field. This one falls on the
        // bare place, where it must not take the keyboard away again.
        _game.Click(new Vector2(540, 1500));
        _game.Type("Анна");

        Assert.Equal("Анна", _input.Text);
    }

    [Fact]
    public void Letters_go_where_the_caret_is()
    {
        _input.Prefill("Captain");
        // Prefill is the program's doing and does not raise Changed.
        Assert.Empty(_heard);

        _input.Focus();
        // The caret starts at the end: Backspace leaves "Captai", Left at the start does nothing,
        // Delete leaves "aptai" and K makes "Kaptai". End and Left then put the caret before the
        // "i".
        _game.Press(TypingKey.Backspace);
        _game.Press(TypingKey.Home);
        _game.Press(TypingKey.Left);
        _game.Press(TypingKey.Delete);
        _game.Type("K");
        _game.Press(TypingKey.End);
        _game.Press(TypingKey.Left);
        _game.Type("ä");
        Assert.Equal("Kaptaäi", _input.Text);

        // A click puts the caret at the clicked place, here before the first letter.
        _game.Click(_input.ToWindow(new Vector2(-190, 0)));
        _game.Type("1");
        Assert.Equal("1Kaptaäi", _input.Text);
    }

    [Fact]
    public void What_is_marked_gives_way_to_the_first_letter()
    {
        _input.Prefill("Guest12");
        _input.FocusOnAll();
        _game.Type("A");
        _game.Type("nn");
        Assert.Equal("Ann", _input.Text);

        _input.FocusOnAll();
        // End takes the marking away, so Backspace removes one letter and not the whole text.
        _game.Press(TypingKey.End);
        _game.Press(TypingKey.Backspace);
        Assert.Equal("An", _input.Text);

        _input.FocusOnAll();
        _game.Press(TypingKey.Backspace);
        Assert.Equal("", _input.Text);
    }

    [Fact]
    public void Pasted_text_is_cut_to_what_the_field_holds()
    {
        _input.Focus();
        _game.Container.Resolve<IClipboard>().Copy("one\ntwo 😀three four");
        _game.Press(TypingKey.Paste);
        // The line break and the emoji are dropped, which leaves "onetwo three four"; the first 12
        // letters of it are kept.
        Assert.Equal("onetwo three", _input.Text);

        // Nothing was marked beforehand, yet Cut takes the whole text. The Backspace after it
        // meets an empty field and must leave the clipboard alone.
        _game.Press(TypingKey.Cut);
        _game.Press(TypingKey.Backspace);
        Assert.Equal("", _input.Text);
        Assert.Equal("onetwo three", _game.Container.Resolve<IClipboard>().Paste());
    }

    [Fact]
    public void Field_that_goes_away_lets_go_of_the_keyboard()
    {
        _input.Focus();
        _input.Enabled = false;
        _game.Type("lost");
        Assert.Equal("", _input.Text);
        Assert.Null(_game.Stage.Keyboard.Focus);
    }
}
