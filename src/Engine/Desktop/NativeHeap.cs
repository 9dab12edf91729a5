using System.Runtime.InteropServices;

namespace HoardQuest.Engine.Desktop;

/// <summary>The memory that the system's own libraries take: textures on their way to the screen, letters, sounds.</summary>
internal static class NativeHeap
{
    private const int MostHeaps = -8;
    private const int HeapsOfGame = 2;
    private const int LeastOutsideHeap = -3;
    private const int BytesOfPicture = 1 << 21;

    /// <summary>
    /// On Linux each thread would get a heap of its own, and keep for good what it once needed. Pictures would lie there, too, as soon as
    /// the first one is gone; outside of it the system has their memory back at once.
    /// </summary>
    public static void Share()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "mallopt", out _))
        {
            _ = Set(MostHeaps, HeapsOfGame);
            _ = Set(LeastOutsideHeap, BytesOfPicture);
        }
    }

    // Other C libraries than the usual one don't have it.
    [DllImport("libc", EntryPoint = "mallopt")]
    private static extern int Set(int option, int value);
}
