namespace HoardQuest.Backend.Tests.Hosting;

public sealed class FileLogTests
{
    [Fact]
    public async Task A_closed_server_has_let_go_of_its_log()
    {
        await using var server = await TestServer.Start();
        await server.Close();

        // Fails as long as anybody else has it open.
        await using FileStream log = new(Path.Combine(server.Folder, "server.log"), FileMode.Open, FileAccess.Read, FileShare.None);

        Assert.NotEqual(0, log.Length);
    }
}
