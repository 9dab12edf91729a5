/*
 * Holds the timing, looping and owner of a motion, read anew whenever it advances.
 */
namespace HoardQuest.Engine.Motion;

// What can be set about any motion.
internal sealed class MotionSettings
{
    private const int Endless = int.MaxValue;

    public int LastPass { get; set; }

    public bool IsEndless => LastPass == Endless;

    public double Delay { get; set; }

    public double Speed { get; set; } = 1;

    public bool RealTime { get; set; }

    public IExisting? Owner { get; set; }

    /// <summary>
    /// Stores the index of the last pass: 3 gives 2, both 0 and 1 give 0.
    /// </summary>
    public void SetLoops(int count) => LastPass = count < 0 ? Endless : Math.Max(count - 1, 0);
}
