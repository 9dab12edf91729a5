/*
 * Moves the parts of a figure, each in a way chosen by its name. Created looks up a Life for each
 * part and keeps it in _living; Update works out from the game clock how far each part has swung
 * and sets that on Player. No position is carried from frame to frame, so a part's place follows
 * from the time alone.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Loop;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Effects;

/// <summary>A picture of the villages in which flags wave, clouds drift and boats rock, each as its name says.</summary>
public sealed class LivingPicture(PictureId id) : Figure(new FigureId(id.Name))
{
    /// <summary>
    /// These lives must stand above Lives: static fields are set in the order of the text, and the
    /// table would otherwise be filled with nulls.
    /// </summary>
    private static readonly Life Wave = new(FigureProperty.Turn, new(3, 3), 1.5f);
    private static readonly Life Drift = new(FigureProperty.Move, new(30, 0), 26);
    private static readonly Life Rock = new(FigureProperty.Move, new(5, 6), 3.2f);
    private static readonly Life Breathe = new(FigureProperty.Scale, new(0.012f, 0.02f), 2.4f);
    private static readonly Life Flicker = new(FigureProperty.Scale, new(0.05f, 0.09f), 0.5f);
    /// <summary>
    /// Having no reach, it makes Update turn the part full circle, once in 6 seconds.
    /// </summary>
    private static readonly Life Whirl = new(FigureProperty.Turn, default, 6);

    /// <summary>
    /// A name may stand in one row only, because ToDictionary throws on a second one.
    /// </summary>
    private static readonly Dictionary<string, Life> Lives = new (string Names, Life Life)[]
    {
        ("flag wind-sock prayer-flags kite reeds leaves weed-part washing umbrella wreaths", Wave),
        ("cloud clouds cloud-part geese cranes swans", Drift),
        ("gear great-gear door-gear propeller sails mill whirl", Whirl),
        ("fire flame fireflies embers light lava-fall", Flicker),
        ("sheep cow goat yak cat mouse owl fox watchman guard hippo orangutan croc crocodile", Breathe),
        ("smoke steam volcano-smoke waterfall cloud-sea-part cloud-floor mist northern-lights moon-on-water", Breathe),
    }.SelectMany(static row => row.Names.Split(' '), static (row, name) => (name, row.Life)).ToDictionary();

    private Part[] _living = [];

    protected override void Created()
    {
        base.Created();
        // The index is taken before the still parts are left out, so it remains the part's number
        // in the figure. It also puts the parts out of step: number 1 is 0.37 of a round ahead,
        // number 3 is 1.11 rounds, which looks like 0.11.
        _living =
        [
            .. Player.Figure.Parts.Index()
                .Where(static part => !part.Item.Name.StartsWith("still", StringComparison.Ordinal))
                .Select(static part => new Part(part.Index, LifeOf(part.Item.Name), part.Index * 0.37f)),
        ];
    }

    protected override void Update()
    {
        // The remainder is taken before the cast, as a float that grew for hours would become too
        // coarse for smooth movement.
        float now = (float)(GameLoop.Current.GameTime.Seconds % 3600);
        foreach (var (part, life, phase) in _living)
        {
            float round = (now / life.Seconds) + phase;
            var swing = life.Reach * MathF.Sin(round * MathF.Tau);
            Player.Set(part, life.Property, life.Property switch
            {
                FigureProperty.Scale => Vector2.One + swing,
                FigureProperty.Turn when life.Reach == default => new Vector2(round % 1 * 360),
                _ => swing,
            });
        }

        base.Update();
    }

    /// <summary>
    /// Numbers at the end don't count, so "cloud-3" is looked up as "cloud". 0 and 1 are not cut
    /// off: "flag-12" becomes "flag-1", which is not in the table and rocks like other unknown
    /// names.
    /// </summary>
    private static Life LifeOf(string part) =>
        Lives.GetValueOrDefault(part.TrimEnd('-', '2', '3', '4', '5', '6', '7', '8', '9'), Rock);

    /// <summary>What changes, how far to each side of its rest, and how long it takes; without a reach it turns on and on.</summary>
    private sealed record Life(FigureProperty Property, Vector2 Reach, float Seconds);

    /// <summary>
    /// Phase is in rounds, not in seconds, so it shifts slow and quick lives by the same share.
    /// </summary>
    private readonly record struct Part(int Number, Life Life, float Phase);
}
