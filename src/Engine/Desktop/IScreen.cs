namespace HoardQuest.Engine.Desktop;

/// <summary>The player's screen, which goes dark when nobody has touched anything for a while.</summary>
public interface IScreen
{
    /// <summary>Whether the game keeps the screen from going dark.</summary>
    bool StaysOn { get; set; }
}

/// <summary>Stands in where there is none.</summary>
public sealed class ImaginaryScreen : IScreen
{
    public bool StaysOn { get; set; }
}
