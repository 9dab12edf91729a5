namespace HoardQuest.AssetBuilder.Synth.Scores;

/// <summary>A slip of the pen in one line of a recipe.</summary>
public sealed class RecipeException(int line, string problem, Exception cause) : FormatException(problem, cause)
{
    public int Line { get; } = line;
}
