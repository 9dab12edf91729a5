using System.Diagnostics;

namespace HoardQuest.Backend.Tests.Load;

/// <summary>A server in a process of its own, which can be killed.</summary>
internal sealed class ServerProcess : IDisposable
{
    private readonly Process _process;

    private ServerProcess(Process process, Uri address)
    {
        _process = process;
        Client = new HttpClient { BaseAddress = address };
    }

    /// <summary>Finds .NET as the tests have found it. The "dotnet" of the shell may be missing, or an older one.</summary>
    public static string Program { get; } =
        Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "HoardQuest.Backend.exe" : "HoardQuest.Backend");

    public HttpClient Client { get; }

    public static async Task<ServerProcess> Start(string folder)
    {
        var process = Process.Start(new ProcessStartInfo(Program, ["--port", "0", "--data", folder])
        {
            RedirectStandardOutput = true,
        })!;
        string line = await process.StandardOutput.ReadLineAsync() ?? throw new InvalidOperationException("The server did not start.");
        return new ServerProcess(process, new Uri(line.Split(' ').Single(word => word.StartsWith("http", StringComparison.Ordinal))));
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
