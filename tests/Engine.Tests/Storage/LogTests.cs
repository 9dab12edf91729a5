/*
 * Tests the log in memory, in its file and on the terminal. A fake clock stands still, so the time
 * stamps are known in advance. Tests write through Log or directly through LogFile, then read
 * Recent or the files. The files are read after the writer is disposed, because that is when all
 * lines are sure to be there.
 */
using HoardQuest.Engine.Storage;
using Microsoft.Extensions.Time.Testing;

namespace HoardQuest.Engine.Tests.Storage;

public sealed class LogTests : IDisposable
{
    private readonly TemporaryFolder _folder = new();
    /// <summary>
    /// 14:05:06.070 at two hours ahead of UTC, which the file shows as 12:05:06.070Z.
    /// </summary>
    private readonly FakeTimeProvider _time = new(new DateTimeOffset(2026, 3, 1, 14, 5, 6, 70, TimeSpan.FromHours(2)));

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void Everything_logged_is_in_the_file_after_the_end_and_a_further_run_adds_to_it()
    {
        using (var log = new Log(_time, _folder["new"]))
        {
            // The second line looks like an entry of its own; in the file it is indented by four
            // spaces, so it can't be taken for one.
            log.Info("[SlotGame]: spin\n2026-03-01 forged");
        }

        using (var log = new Log(_time, _folder["new"]))
        {
            log.Warning("[SlotGame]: slow");
        }

        Assert.Equal(
            [
                "2026-03-01 12:05:06.070Z Info    [SlotGame]: spin",
                "    2026-03-01 forged",
                "2026-03-01 12:05:06.070Z Warning [SlotGame]: slow",
            ],
            File.ReadAllLines(_folder["new/game.log"]));
    }

    [Fact]
    public void An_unexpected_error_is_recorded_even_while_the_log_is_off()
    {
        using var log = new Log(_time) { IsEnabled = false };

        // While the log is off, plain messages are dropped, but exceptions, failures and Record
        // get through.
        log.Error("dropped");
        log.LogOnce("key", "dropped");
        log.Error(new InvalidOperationException("no coins"), "[Shop]: purchase");
        log.Failure(new TimeoutException("no answer"));
        log.Record("refused", LogLevel.Error);
        log.IsEnabled = true;
        // The dropped attempt above did not use up the key, so "once" is logged and "twice" is
        // not. With the three that got through, that makes four.
        log.LogOnce("key", "once");
        log.LogOnce("key", "twice");

        Assert.Equal(4, log.Recent.Count);
        Assert.StartsWith("[Shop]: purchase\nSystem.InvalidOperationException: no coins", log.Recent[0].Text, StringComparison.Ordinal);
        Assert.Equal(["TimeoutException: no answer", "refused", "once"], log.Recent.Skip(1).Select(static line => line.Text));
    }

    [Fact]
    public void A_broken_line_is_told_in_one_line_with_its_cause()
    {
        using var log = new Log(_time);

        // A failed request is told in one line, with its inner exception after the arrow. The
        // InvalidOperationException below keeps its stack trace, in which the name of the helper
        // must appear.
        log.Error(
            Thrown(new HttpRequestException("No answer.", new IOException("The line was cut."))),
            "[Server]: The documents can't be read.");
        log.Error(Thrown(new InvalidOperationException("no coins")), "[Shop]: purchase");

        Assert.Equal(
            "[Server]: The documents can't be read. HttpRequestException: No answer. <- IOException: The line was cut.",
            log.Recent[0].Text);
        Assert.Contains(nameof(Thrown), log.Recent[1].Text);
    }

    /// <summary>
    /// An exception has no stack trace until it is thrown, so it is thrown and caught here.
    /// </summary>
    private static Exception Thrown(Exception problem)
    {
        try
        {
            throw problem;
        }
        catch (Exception caught)
        {
            return caught;
        }
    }

    [Fact]
    public void A_large_file_is_set_aside_and_no_line_is_lost()
    {
        // Twenty lines of about 40 characters come to some 800, so the limit of 700 is passed
        // once.
        using (var file = new LogFile(_folder["game.log"], limit: 700))
        {
            for (int i = 0; i < 20; i++)
            {
                file.Add(new LogLine(_time.GetUtcNow(), LogLevel.Info, $"line {i}"));
            }
        }

        string[] lines = [.. File.ReadAllLines(_folder["game.old.log"]), .. File.ReadAllLines(_folder["game.log"])];
        // Time stamp and level take 33 characters: 25 with the space after the Z, and 8 for the
        // padded level. The old file is read first, so the numbers must run on without a gap.
        Assert.Equal(Enumerable.Range(0, 20).Select(i => $"line {i}"), lines.Select(line => line[33..]));
    }

    [Fact]
    public void A_folder_that_cannot_be_written_does_not_disturb_the_game()
    {
        // A file with the folder's name keeps the folder from being created.
        File.WriteAllText(_folder["data"], "a file where the folder should be");
        using var log = new Log(_time, _folder["data"]);

        log.Info("still remembered");

        Assert.Equal("still remembered", Assert.Single(log.Recent).Text);
    }

    [Fact]
    public void Neither_does_a_full_disk_that_also_keeps_what_the_game_tells_the_terminal()
    {
        File.WriteAllText(_folder["data"], "a file where the folder should be");
        var terminal = Console.Error;
        using FullDisk full = new();
        // Console.Error belongs to the whole process, so it is put back in the finally block even
        // if the log throws.
        Console.SetError(full);
        try
        {
            using var log = new Log(_time, _folder["data"]);
            log.Info("remembered");
        }
        finally
        {
            Console.SetError(terminal);
        }

        Assert.True(full.WasAsked);
    }

    private sealed class FullDisk : StringWriter
    {
        public bool WasAsked { get; private set; }

        public override void WriteLine(string? value)
        {
            // Noted before the exception, so the test can tell that the log really tried the
            // terminal and survived its failure.
            WasAsked = true;
            throw new IOException("No space left on device");
        }
    }
}
