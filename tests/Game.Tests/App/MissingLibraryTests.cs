/*
 * Starts a copy of the built game in a temporary folder whose SDL library is an empty file, and
 * expects a message on standard error and exit code 1.
 */
using System.Diagnostics;
using HoardQuest.Game.Tests.Foundation;

namespace HoardQuest.Game.Tests.App;

public sealed class MissingLibraryTests
{
    [Fact]
    public async Task A_game_without_the_library_for_its_window_says_so()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Elsewhere, the library has another name.");
        using TemporaryFolder folder = new();
        foreach (string file in Directory.EnumerateFiles(AppContext.BaseDirectory))
        {
            // The copy lets the test put its own library beside the program without touching the
            // folder that the tests run from.
            File.Copy(file, folder[Path.GetFileName(file)]);
        }

        // An empty file keeps Linux from taking the library of another program.
        await File.WriteAllTextAsync(folder["libSDL2-2.0.so.0"], "", TestContext.Current.CancellationToken);
        using var game = Process.Start(new ProcessStartInfo(folder["HoardQuest.Game"], ["--data", folder["data"]])
        {
            RedirectStandardError = true,
            Environment = { ["LD_LIBRARY_PATH"] = folder.Path },
        })!;

        // Read to the end before waiting for the exit, because a process that fills the pipe would
        // block and never end.
        string said = await game.StandardError.ReadToEndAsync(TestContext.Current.CancellationToken);
        await game.WaitForExitAsync(TestContext.Current.CancellationToken);
        Assert.Contains("Hoard Quest can't start. ", said, StringComparison.Ordinal);
        Assert.Equal(1, game.ExitCode);
    }
}
