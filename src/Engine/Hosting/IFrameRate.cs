namespace HoardQuest.Engine.Hosting;

/// <summary>How many frames a second the game aims at.</summary>
public interface IFrameRate
{
    int Target { get; set; }
}

internal sealed class FrameRate : IFrameRate
{
    public int Target { get; set; } = 60;
}
