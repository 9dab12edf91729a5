using System.Diagnostics;
using System.Globalization;
using System.Net.Http.Json;
using System.Text.Json.Nodes;

namespace HoardQuest.Backend.Tests.Storage;

public sealed class DatabaseTests
{
    [Fact]
    public async Task A_damaged_database_is_kept_and_reported()
    {
        await using TestServer server = await TestServer.Start();
        await server.Join();
        await server.Close();
        string database = Path.Combine(server.Folder, "hoardquest.db");
        byte[] damaged = await File.ReadAllBytesAsync(database, TestServer.Cancellation);
        damaged.AsSpan(damaged.Length / 2).Fill(0xA5);
        await File.WriteAllBytesAsync(database, damaged, TestServer.Cancellation);

        await server.Open();
        TestPlayer player = await server.Join();
        TestAnswer answer = await player.Get("guest/purse");

        Assert.Equal(PurseRules.Start, (long)answer["Coins"]);
        Assert.Equal(damaged, await File.ReadAllBytesAsync(server.Server.DamagedDatabase!, TestServer.Cancellation));
        Assert.Contains("damaged", await server.ReadLog(), StringComparison.Ordinal);
    }

    [Fact]
    public async Task A_folder_in_use_is_left_alone()
    {
        await using TestServer server = await TestServer.Start();
        TestPlayer player = await server.Join();

        await Assert.ThrowsAsync<IOException>(() => GameServer.Start(new ServerOptions { DataFolder = server.Folder }));

        Assert.Equal(player.Uid, (string?)(await player.Get("accounts/me"))["uid"]);
        Assert.Single(Directory.GetFiles(server.Folder, "*.db"));
    }

    /// <summary>Set HOARDQUEST_KILLS to try more often.</summary>
    [Fact]
    public async Task A_killed_server_remembers_all_that_it_answered()
    {
        int kills = int.Parse(Environment.GetEnvironmentVariable("HOARDQUEST_KILLS") ?? "20", CultureInfo.InvariantCulture);
        string folder = Directory.CreateTempSubdirectory("hoardquest-").FullName;
        Random random = new(5);
        Dictionary<string, string> answered = [];
        for (int i = 0; i < kills; i++)
        {
            using ServerProcess server = await ServerProcess.Start(folder);
            await SignIn(server.Client, "the first call takes longest");
            Task<List<(string, string)>>[] callers = [.. Enumerable.Range(0, 3).Select(_ => CreateUsers(server.Client))];
            await Task.Delay(random.Next(5, 60), TestServer.Cancellation);
            server.Kill();
            foreach ((string credential, string uid) in (await Task.WhenAll(callers)).SelectMany(users => users))
            {
                answered.Add(credential, uid);
            }
        }

        using ServerProcess last = await ServerProcess.Start(folder);
        foreach ((string credential, string uid) in answered)
        {
            Assert.Equal(uid, await SignIn(last.Client, credential));
        }

        Assert.True(answered.Count > kills, $"Only {answered.Count} changes were answered.");
        Assert.Empty(Directory.GetFiles(folder, "*damaged*"));
        last.Kill();
        Directory.Delete(folder, recursive: true);
    }

    private static async Task<List<(string Credential, string Uid)>> CreateUsers(HttpClient client)
    {
        List<(string, string)> users = [];
        try
        {
            while (true)
            {
                string credential = Guid.NewGuid().ToString();
                users.Add((credential, await SignIn(client, credential)));
            }
        }
        catch (HttpRequestException)
        {
            return users;
        }
    }

    private static async Task<string> SignIn(HttpClient client, string credential)
    {
        object request = new { ProviderId = "facebook.com", Credential = credential };
        using HttpResponseMessage response = await client.PostAsJsonAsync("accounts/signIn", request, TestServer.Cancellation);
        return (string)JsonNode.Parse(await response.Content.ReadAsStringAsync(TestServer.Cancellation))!["uid"]!;
    }

    private sealed class ServerProcess : IDisposable
    {
        private readonly Process _process;

        private ServerProcess(Process process, Uri address)
        {
            _process = process;
            Client = new HttpClient { BaseAddress = address };
        }

        public HttpClient Client { get; }

        public static async Task<ServerProcess> Start(string folder)
        {
            string program = Path.Combine(AppContext.BaseDirectory, "HoardQuest.Backend.dll");
            ProcessStartInfo start = new("dotnet", [program, "--port", "0", "--data", folder]) { RedirectStandardOutput = true };
            Process process = Process.Start(start)!;
            string? line = await process.StandardOutput.ReadLineAsync(TestServer.Cancellation);
            return new ServerProcess(process, new Uri(line!.Split(' ').Single(word => word.StartsWith("http", StringComparison.Ordinal))));
        }

        public void Kill() => _process.Kill();

        public void Dispose()
        {
            if (!_process.HasExited)
            {
                _process.Kill();
            }

            _process.WaitForExit();
            _process.Dispose();
            Client.Dispose();
        }
    }
}
