using System.Runtime.InteropServices;

namespace HoardQuest.Engine.Desktop;

/// <summary>The heap of the C library, outside .NET's own: it holds textures on their way to the screen, letters and sounds.</summary>
internal static class NativeHeap
{
    private const int MostHeaps = -8;
    private const int HeapsOfGame = 2;
    private const int LeastOutsideHeap = -3;
    private const int BytesOfPicture = 1 << 21;

    /// <summary>
    /// Makes all threads share two heaps. Otherwise Linux gives each thread one of its own, which keeps for good what it once needed.
    /// Large blocks, such as pictures, stay outside the heaps, so that the system has their memory back at once. Without a fixed limit,
    /// the C library would put them into a heap, too, as soon as the first one is freed.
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
