/*
 * Shows three text fields on a window panel, then types into one of them. Build fills all three
 * but keeps only the middle one in a field of the class, because Play needs it again after the
 * picture was taken.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Gallery.Engine;

/// <summary>Fields to write in: at rest, in use, and with more in them than they can show.</summary>
public sealed class TextFields : Exhibit
{
    private TextInput _active = null!;

    public override double At => 0.2;

    public override void Build(GameSystems systems)
    {
        TextInput atRest = Field(120), full = Field(420, TextAlign.Left);
        _active = Field(270);
        systems.Stage.Permanent.Children =
        [
            new Picture(Pictures.LoginBackground) { Anchor = Anchor.Stretch },
            new Picture(Pictures.WindowPanel) { Place = (120, 500, 840, 660), Children = [atRest, _active, full] },
        ];
        atRest.Prefill("Marina");
        full.Prefill("Оченьдлинноеимякотороенепомещаетсясовсем");
        // Has the focus only until _active asks for it below. That call has to stay last, or the
        // letter typed in Play would not go to _active.
        full.Focus();
        _active.Prefill("Игрок77");
        _active.Focus();
    }

    public override void Play(HeadlessGame game)
    {
        // The letter must be added at the end: 77 becomes 777. Text that was replaced, or a letter
        // that went elsewhere, fails the check.
        game.Type("7");
        if (_active.Text != "Игрок777")
        {
            throw new InvalidOperationException("The field did not take the letter.");
        }
    }

    private static TextInput Field(float top, TextAlign align = TextAlign.Center) =>
        new(Pictures.UiField, Pictures.UiFieldActive) { Font = Fonts.Heading, Align = align, Place = (120, top, 600, 112) };
}
