/*
 * Lays out sample texts from top to bottom in the game's fonts, in Latin and Cyrillic. Build
 * stacks one line per font, then uses the height it has reached to place the texts that must fit a
 * box, wrap, scale or turn. Only the white label has a fixed height on the screen.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Gallery.Engine;

/// <summary>The game's type in both scripts, and texts that have to fit.</summary>
public sealed class Type : Exhibit
{
    public override void Build(GameSystems systems)
    {
        var column = systems.Stage.Permanent;
        column.Add(new Label("Paper on paper")
        {
            Font = Fonts.Heading, Color = Microsoft.Xna.Framework.Color.White, Place = (0, 1500, 1080, 60),
        });
        (string Text, FontStyle Font)[] lines =
        [
            ("SPIN", Fonts.Spin), ("Hoard found!", Fonts.Title),
            ("Start the quest", Fonts.MainButton), ("Огоньки просыпаются", Fonts.SmallButton),
            ("1,284,500", Fonts.Counter), ("Крутить", Fonts.Caption), ("The wisps are waking up ...", Fonts.Hint),
        ];
        // Each line moves y on by its own height and a gap of 20: a font of size 50 takes 70 and
        // moves y by 90. What follows the loop is placed from the final y, so it moves along when
        // a font changes.
        float y = 60;
        foreach (var (text, font) in lines)
        {
            column.Add(new Label(text) { Font = font, Place = (0, y, 1080, font.Size * 1.4f) });
            y += font.Size * 1.4f + 20;
        }

        column.Add(new Label("Собирай сокровища, строй деревни и не забывай про щиты") { Font = Fonts.Button, Place = (60, y, 420, 200) });
        column.Add(new Label("A line that shrinks") { Font = Fonts.Button, Place = (600, y, 420, 80) });
        // The with expression makes a copy in white and leaves the shared Fonts.Body as it is.
        // This box ends at y + 380, so y may reach 1120 before it meets the white label at 1500.
        column.Add(new Label("One rule, one breath: it takes the next stone, so your roof won’t have to. Short sentences, the joke last.")
        {
            Font = Fonts.Body with { Color = Microsoft.Xna.Framework.Color.White },
            Wraps = true, Place = (600, y + 120, 420, 260), Align = TextAlign.Left,
        });
        column.Add(new Node
        {
            Place = (60, y + 260, 480, 100),
            Children =
            [
                new Label("small") { Font = Fonts.Spin, Scale = 0.3f },
                new Label("turned") { Font = Fonts.Title, Rotation = 12, X = 240 },
            ],
        });
    }
}
