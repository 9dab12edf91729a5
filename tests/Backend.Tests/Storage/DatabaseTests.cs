/*
 * Harms the files of a stopped game server and checks whose game is there when it opens again. The
 * usual path is to earn coins, let WaitForCopy bring about a backup, close the server, spoil or
 * delete a file in its folder and open it again. Coins earned before the copy and after it differ
 * in number, so the purse tells which file the server went on from. Some tests open DatabaseFile
 * directly and use Listener to step in at the moment when a recovery writes to the log.
 */
using System.Net;
using HoardQuest.Backend.Storage;
using HoardQuest.Backend.Tests.Load;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.Logging;
using Microsoft.Extensions.Logging.Abstractions;

namespace HoardQuest.Backend.Tests.Storage;

public sealed class DatabaseTests
{
    [Fact]
    public async Task A_damaged_database_is_kept_and_reported()
    {
        await using var server = await TestServer.Start();
        await server.Join();
        await server.Close();
        byte[] damaged = await Damage(Path.Combine(server.Folder, "hoardquest.db"));

        await server.Open();
        // The old player went with the database and no copy was waited for, so somebody new has to
        // join and begins with the starting sum.
        var player = await server.Join();
        var answer = await player.Get("guest/purse");

        Assert.Equal(PurseRules.Start, (long)answer["Coins"]);
        // The damaged file must be kept byte for byte, not mended or cut.
        Assert.Equal(damaged, await File.ReadAllBytesAsync(server.Server.DamagedDatabase!, TestServer.Cancellation));
        Assert.Contains("damaged", await server.ReadLog(), StringComparison.Ordinal);
    }

    /// <summary>
    /// The database itself is unusable in each case, damaged or gone. Only the state of the copy
    /// decides whether the players are kept.
    /// </summary>
    [Theory]
    [InlineData(false, "sound")]
    [InlineData(false, "damaged")]
    [InlineData(false, "empty")]
    [InlineData(true, "sound")]
    [InlineData(true, "damaged")]
    [InlineData(true, "empty")]
    public async Task A_damaged_database_goes_on_from_its_last_copy(bool isMissing, string copyIs)
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await player.Get("guest/earn/5");
        string copy = await WaitForCopy(server), database = Path.Combine(server.Folder, "hoardquest.db");
        await server.Close();
        await Damage(database);
        if (isMissing)
        {
            File.Delete(database);
        }

        bool isSound = copyIs == "sound";
        if (copyIs == "empty")
        {
            await File.WriteAllBytesAsync(copy, [], TestServer.Cancellation);
        }
        else if (!isSound)
        {
            await Damage(copy);
        }

        await server.Open();

        Assert.Equal(!isSound, server.Server.HasLostPlayers);
        // From a sound copy the old sign-in still works and the 5 coins are there. Otherwise that
        // account is gone, and a new player has only the starting sum.
        player = isSound ? player : await server.Join();
        Assert.Equal(PurseRules.Start + (isSound ? 5 : 0), (long)(await player.Get("guest/purse"))["Coins"]);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_disk_that_fails_for_a_moment_takes_no_game_away(bool isMissing)
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await WaitForCopy(server);
        // Earned after the copy was made, so these 5 coins are only in the database. Finding them
        // at the end proves that the server didn't fall back on the copy.
        await player.Get("guest/earn/5");
        await server.Close();
        string database = Path.Combine(server.Folder, "hoardquest.db"), sound = Path.Combine(server.Folder, "sound.db");
        File.Copy(database, sound);
        await Damage(database);
        if (isMissing)
        {
            File.Delete(database);
        }

        // The first log entry written during the recovery puts the sound file back, as if the disk
        // worked again. Later entries find nothing to move, hence the check.
        Listener recovery = new(() =>
        {
            if (File.Exists(sound))
            {
                File.Move(sound, database, overwrite: true);
            }
        });
        (await new DatabaseFile(server.Folder, server.Time, recovery).Open()).Dispose();
        await server.Open();

        Assert.Equal(PurseRules.Start + 5, (long)(await player.Get("guest/purse"))["Coins"]);
    }

    [Fact]
    public async Task Damage_that_the_file_does_not_show_is_mended_once_it_was_met()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await player.Get("guest/earn/5");
        await WaitForCopy(server);
        await server.Close();
        string database = Path.Combine(server.Folder, "hoardquest.db");
        var written = File.GetLastWriteTimeUtc(database);
        await Damage(database);
        // With its old write time back, the file looks as if nobody had touched it since the
        // server closed.
        File.SetLastWriteTimeUtc(database, written);

        // The first start runs into the damage and fails. It must leave enough behind for the
        // second start to go on from the copy.
        await Assert.ThrowsAsync<IOException>(server.Open);
        await server.Open();

        Assert.Equal(PurseRules.Start + 5, (long)(await player.Get("guest/purse"))["Coins"]);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_document_that_nobody_can_read_comes_from_the_last_copy_and_all_others_stay(bool isCopyDamaged)
    {
        await using var server = await TestServer.Start();
        TestPlayer player = await server.Join(), other = await server.Join();
        await player.Get("guest/earn/5");
        string copy = await WaitForCopy(server);
        // Earned after the copy was made: if the server restored the whole database instead of one
        // document, these 7 coins would be lost.
        await other.Get("guest/earn/7");
        await server.Close();
        if (isCopyDamaged)
        {
            await File.WriteAllTextAsync(copy, "No database", TestServer.Cancellation);
        }

        // Without pooling, disposing the connection really closes the file, so the server can open
        // it afterwards.
        using (SqliteConnection database = new($"Data Source={Path.Combine(server.Folder, "hoardquest.db")};Pooling=False"))
        {
            database.Open();
            using var damage = database.CreateCommand();
            // Five characters of the JSON are left, which can't be parsed, while the database file
            // as such stays sound.
            damage.CommandText = $"UPDATE documents SET json = substr(json, 1, 5) WHERE path = 'users/{player.Uid}'";
            Assert.Equal(1, damage.ExecuteNonQuery());
        }

        await server.Open();

        // Without a usable copy the player gets an error. Starting them anew without a word would
        // hide the loss.
        Assert.Equal(isCopyDamaged ? HttpStatusCode.InternalServerError : HttpStatusCode.OK, (await player.Get("guest/purse")).Status);
        Assert.Equal(isCopyDamaged ? null : PurseRules.Start + 5, (long?)(await player.Get("guest/purse")).Body!["Coins"]);
        Assert.Equal(PurseRules.Start + 7, (long)(await other.Get("guest/purse"))["Coins"]);
    }

    /// <summary>
    /// The first 5 coins are in the copy, the 7 after it only in the database and its log. So 5
    /// means that the copy was taken, and 12 that the log was read.
    /// </summary>
    [Theory]
    [InlineData(true, 5)]
    [InlineData(false, 12)]
    public async Task After_a_bad_end_the_last_copy_goes_on_only_if_the_log_was_lost(bool isLogLost, int earned)
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await player.Get("guest/earn/5");
        await WaitForCopy(server);
        await player.Get("guest/earn/7");
        string database = Path.Combine(server.Folder, "hoardquest.db"), left = Path.Combine(server.Folder, "left.db");
        // Both files are taken while the server still runs, as a kill would leave them. SQLite
        // keeps the latest commits in the -wal file until they are moved into the main one.
        File.Copy(database, left);
        File.Copy(database + "-wal", left + "-wal");
        await server.Close();
        File.Move(left, database, overwrite: true);
        // Without the .end file the folder no longer looks like that of a server which was closed
        // properly.
        File.Delete(database + ".end");
        if (!isLogLost)
        {
            File.Move(left + "-wal", database + "-wal", overwrite: true);
        }

        await server.Open();

        Assert.Equal(PurseRules.Start + earned, (long)(await player.Get("guest/purse"))["Coins"]);
        Assert.Equal(isLogLost, server.Server.DamagedDatabase is not null);
    }

    [Fact]
    public async Task Somebody_elses_copy_takes_no_game_away()
    {
        await using TestServer server = await TestServer.Start(), other = await TestServer.Start();
        TestPlayer player = await server.Join(), stranger = await other.Join();
        await player.Get("guest/earn/5");
        await server.Close();
        // The stranger's game gets more writes than the player's, so the server would choose
        // wrongly if it just took the file with more changes.
        for (int i = 0; i < 10; i++)
        {
            await stranger.Get("guest/earn/1");
        }

        // File.Copy refuses to overwrite, so this also relies on the server having made no copy of
        // its own; its clock hasn't moved.
        File.Copy(await WaitForCopy(other), Path.Combine(server.Folder, "hoardquest.db.backup"));
        File.Delete(Path.Combine(server.Folder, "hoardquest.db.end"));
        await server.Open();

        Assert.Equal(PurseRules.Start + 5, (long)(await player.Get("guest/purse"))["Coins"]);
    }

    [Fact]
    public async Task A_copy_that_nobody_may_write_becomes_a_database_to_play_on()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        string copy = await WaitForCopy(server), database = Path.Combine(server.Folder, "hoardquest.db");
        await server.Close();
        // The database made from this copy must not inherit the attribute, or nothing could be
        // saved any more.
        File.SetAttributes(copy, FileAttributes.ReadOnly);
        File.Delete(database);

        await server.Open();

        // Windows would refuse to delete a read-only file when the folder is cleaned up. The call
        // also fails if the copy is no longer there.
        File.SetAttributes(copy, FileAttributes.Normal);
        Assert.False(new FileInfo(database).IsReadOnly);
        Assert.Equal(player.Uid, (string?)(await player.Get("accounts/me"))["uid"]);
    }

    [Fact]
    public async Task A_database_whose_format_makes_no_sense_goes_on_from_its_last_copy()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await WaitForCopy(server);
        await server.Close();
        using (var database = File.OpenWrite(Path.Combine(server.Folder, "hoardquest.db")))
        {
            // Bytes 44 to 47 of a SQLite header hold the schema format number. Nothing else
            // changes, so the rest of the file is intact.
            database.Position = 44;
            database.Write([0xA5, 0xA5, 0xA5, 0xA5]);
        }

        await server.Open();

        Assert.Equal(player.Uid, (string?)(await player.Get("accounts/me"))["uid"]);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Players_hear_that_their_game_is_lost_before_they_begin_anew(bool isMissing)
    {
        await using var server = await TestServer.Start();
        await server.Join();
        await server.Close();
        string database = Path.Combine(server.Folder, "hoardquest.db");
        if (isMissing)
        {
            File.Delete(database);
        }
        else
        {
            await Damage(database);
            // A start and stop without any player in between must not use the message up: the loss
            // still has to be reported at the next start.
            await server.Open();
            await server.Close(); // before anybody has come
        }

        await server.Open();
        Assert.True(server.Server.HasLostPlayers);

        // Once somebody has begun a new game, the loss is no longer reported after a restart.
        await server.Join();
        await server.Restart();
        Assert.False(server.Server.HasLostPlayers);
    }

    [Fact]
    public async Task While_one_server_recovers_a_database_no_other_does()
    {
        await using var server = await TestServer.Start();
        await server.Join();
        await WaitForCopy(server);
        await server.Close();
        await Damage(Path.Combine(server.Folder, "hoardquest.db"));
        Exception? refusal = null;
        // Runs inside a log call of the first recovery, so the second attempt falls right into it.
        // The task isn't awaited: a refusal must already be in its exception, and ??= keeps the
        // first one found.
        Listener listener = new(() =>
            refusal ??= new DatabaseFile(server.Folder, server.Time, NullLogger.Instance).Open().Exception?.InnerException);

        using var recovered = await new DatabaseFile(server.Folder, server.Time, listener).Open();

        Assert.IsType<FolderInUseException>(refusal);
    }

    [Fact]
    public async Task A_damaged_lock_keeps_nobody_out()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await server.Close();
        // The text makes the lock file unreadable as a database. That must not be taken for a
        // folder in use.
        await File.WriteAllTextAsync(Path.Combine(server.Folder, "hoardquest.db.lock"), "No database", TestServer.Cancellation);

        await server.Open();

        Assert.Equal(player.Uid, (string?)(await player.Get("accounts/me"))["uid"]);
    }

    [Fact]
    public async Task A_folder_in_use_is_left_alone()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();

        await Assert.ThrowsAsync<FolderInUseException>(() => GameServer.Start(new ServerOptions { DataFolder = server.Folder }));

        Assert.Equal(player.Uid, (string?)(await player.Get("accounts/me"))["uid"]);
        // A single .db file shows that the refused server put no other database beside the one in
        // use.
        Assert.Single(Directory.GetFiles(server.Folder, "*.db"));
    }

    [Fact]
    public async Task A_slow_disk_is_flushed_only_a_few_times_while_a_database_is_copied()
    {
        using SqliteConnection connection = new("Data Source=:memory:"), copy = new("Data Source=:memory:");
        connection.Open();
        copy.Open();
        using DocumentStore store = new(connection);
        store.Run(static documents =>
        {
            // One document of 20 million characters makes the copy large enough to take many
            // steps.
            documents.Set("players/1", new string('x', 20_000_000));
            return 0;
        });
        int flushes = 0;

        await store.CopyTo(copy, () => flushes++, TestServer.Cancellation);

        // At least 2 shows that the copy is flushed along the way, at most 10 that this doesn't
        // happen after each small step.
        Assert.InRange(flushes, 2, 10);
    }

    [Fact]
    public async Task A_killed_server_remembers_all_that_it_answered() => Assert.True(await Kills.Play(6) > 50);

    /// <summary>
    /// Moves the test clock a minute at a time until the server has made its copy, with a short
    /// real pause for the work. Sign-ins age by the same clock and usually last an hour. The server
    /// must be running, or the loop ends only when the test is cancelled.
    /// </summary>
    private static async Task<string> WaitForCopy(TestServer server)
    {
        string copy = Path.Combine(server.Folder, "hoardquest.db.backup");
        while (!File.Exists(copy))
        {
            server.Time.Advance(TimeSpan.FromMinutes(1));
            await Task.Delay(10, TestServer.Cancellation);
        }

        return copy;
    }

    /// <summary>
    /// Overwrites the second half and leaves the first as it was, so a file of 8192 bytes keeps its
    /// first 4096 and still begins like a database. Returns the bytes written, for comparison with
    /// what the server keeps. Call it only while the server is closed.
    /// </summary>
    private static async Task<byte[]> Damage(string file)
    {
        byte[] damaged = await File.ReadAllBytesAsync(file, TestServer.Cancellation);
        damaged.AsSpan(damaged.Length / 2).Fill(0xA5);
        await File.WriteAllBytesAsync(file, damaged, TestServer.Cancellation);
        return damaged;
    }

    /// <summary>Does something each time the server logs anything.</summary>
    private sealed class Listener(Action heard) : ILogger
    {
        public IDisposable? BeginScope<TState>(TState state)
            where TState : notnull => null;

        /// <summary>
        /// Says yes to each level, so that code which asks before it logs is heard too.
        /// </summary>
        public bool IsEnabled(LogLevel logLevel) => true;

        /// <summary>
        /// Runs the action on the thread that logs, so the recovery stands still until the action
        /// is done. The tests rely on this to change files in the middle of it.
        /// </summary>
        public void Log<TState>(
            LogLevel logLevel, EventId eventId, TState state, Exception? exception, Func<TState, Exception?, string> formatter) => heard();
    }
}
