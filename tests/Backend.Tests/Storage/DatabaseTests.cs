using System.Net;
using HoardQuest.Backend.Storage;
using HoardQuest.Backend.Tests.Load;
using Microsoft.Data.Sqlite;

namespace HoardQuest.Backend.Tests.Storage;

public sealed class DatabaseTests
{
    [Fact]
    public async Task A_damaged_database_is_kept_and_reported()
    {
        await using TestServer server = await TestServer.Start();
        await server.Join();
        await server.Close();
        byte[] damaged = await Damage(Path.Combine(server.Folder, "hoardquest.db"));

        await server.Open();
        TestPlayer player = await server.Join();
        TestAnswer answer = await player.Get("guest/purse");

        Assert.Equal(PurseRules.Start, (long)answer["Coins"]);
        Assert.Equal(damaged, await File.ReadAllBytesAsync(server.Server.DamagedDatabase!, TestServer.Cancellation));
        Assert.Contains("damaged", await server.ReadLog(), StringComparison.Ordinal);
    }

    [Theory]
    [InlineData(false, "sound")]
    [InlineData(false, "damaged")]
    [InlineData(false, "empty")]
    [InlineData(true, "sound")]
    [InlineData(true, "damaged")]
    [InlineData(true, "empty")]
    public async Task A_damaged_database_goes_on_from_its_last_copy(bool isMissing, string copyIs)
    {
        await using TestServer server = await TestServer.Start();
        TestPlayer player = await server.Join();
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
        player = isSound ? player : await server.Join();
        Assert.Equal(PurseRules.Start + (isSound ? 5 : 0), (long)(await player.Get("guest/purse"))["Coins"]);
    }

    [Fact]
    public async Task Damage_that_the_file_does_not_show_is_mended_once_it_was_met()
    {
        await using TestServer server = await TestServer.Start();
        TestPlayer player = await server.Join();
        await player.Get("guest/earn/5");
        await WaitForCopy(server);
        await server.Close();
        string database = Path.Combine(server.Folder, "hoardquest.db");
        DateTime written = File.GetLastWriteTimeUtc(database);
        await Damage(database);
        File.SetLastWriteTimeUtc(database, written);

        await Assert.ThrowsAsync<IOException>(server.Open);
        await server.Open();

        Assert.Equal(PurseRules.Start + 5, (long)(await player.Get("guest/purse"))["Coins"]);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_document_that_nobody_can_read_comes_from_the_last_copy_and_all_others_stay(bool isCopyDamaged)
    {
        await using TestServer server = await TestServer.Start();
        TestPlayer player = await server.Join(), other = await server.Join();
        await player.Get("guest/earn/5");
        string copy = await WaitForCopy(server);
        await other.Get("guest/earn/7");
        await server.Close();
        if (isCopyDamaged)
        {
            await File.WriteAllTextAsync(copy, "No database", TestServer.Cancellation);
        }

        using (SqliteConnection database = new($"Data Source={Path.Combine(server.Folder, "hoardquest.db")};Pooling=False"))
        {
            database.Open();
            using SqliteCommand damage = database.CreateCommand();
            damage.CommandText = $"UPDATE documents SET json = substr(json, 1, 5) WHERE path = 'users/{player.Uid}'";
            Assert.Equal(1, damage.ExecuteNonQuery());
        }

        await server.Open();

        Assert.Equal(isCopyDamaged ? HttpStatusCode.InternalServerError : HttpStatusCode.OK, (await player.Get("guest/purse")).Status);
        Assert.Equal(isCopyDamaged ? null : PurseRules.Start + 5, (long?)(await player.Get("guest/purse")).Body!["Coins"]);
        Assert.Equal(PurseRules.Start + 7, (long)(await other.Get("guest/purse"))["Coins"]);
    }

    [Theory]
    [InlineData(true, 5)]
    [InlineData(false, 12)]
    public async Task After_a_bad_end_the_last_copy_goes_on_only_if_the_log_was_lost(bool isLogLost, int earned)
    {
        await using TestServer server = await TestServer.Start();
        TestPlayer player = await server.Join();
        await player.Get("guest/earn/5");
        await WaitForCopy(server);
        await player.Get("guest/earn/7");
        string database = Path.Combine(server.Folder, "hoardquest.db"), left = Path.Combine(server.Folder, "left.db");
        File.Copy(database, left);
        File.Copy(database + "-wal", left + "-wal");
        await server.Close();
        File.Move(left, database, overwrite: true);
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
    public async Task A_folder_in_use_is_left_alone()
    {
        await using TestServer server = await TestServer.Start();
        TestPlayer player = await server.Join();

        await Assert.ThrowsAsync<FolderInUseException>(() => GameServer.Start(new ServerOptions { DataFolder = server.Folder }));

        Assert.Equal(player.Uid, (string?)(await player.Get("accounts/me"))["uid"]);
        Assert.Single(Directory.GetFiles(server.Folder, "*.db"));
    }

    [Fact]
    public async Task A_killed_server_remembers_all_that_it_answered() => Assert.True(await Kills.Play(6) > 50);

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

    private static async Task<byte[]> Damage(string file)
    {
        byte[] damaged = await File.ReadAllBytesAsync(file, TestServer.Cancellation);
        damaged.AsSpan(damaged.Length / 2).Fill(0xA5);
        await File.WriteAllBytesAsync(file, damaged, TestServer.Cancellation);
        return damaged;
    }
}
