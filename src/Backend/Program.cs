using System.Globalization;
using System.Runtime.InteropServices;
using HoardQuest.Backend;
using HoardQuest.Backend.Tuning;
using HoardQuest.Protocol.App;

string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var index && index + 1 < args.Length ? args[index + 1] : null;

if (!int.TryParse(Option("--port") ?? "5080", NumberStyles.None, CultureInfo.InvariantCulture, out int port) || port > ushort.MaxValue)
{
    await Console.Error.WriteLineAsync("Usage: --port 0..65535 --data FOLDER");
    return 2;
}

string folder = Option("--data")
    ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "HoardQuest", "Server");
TaskCompletionSource stop = new(TaskCreationOptions.RunContinuationsAsynchronously);
using PosixSignalRegistration interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
using PosixSignalRegistration terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);

#if DEBUG
const bool IsForDevelopers = true;
#else
const bool IsForDevelopers = false;
#endif

try
{
    await using GameServer server = await GameServer.Start(new ServerOptions { DataFolder = folder, Port = port, IsForDevelopers = IsForDevelopers, Build = BuildFile.Read(AppContext.BaseDirectory) });
    if (server.DamagedDatabase is { } damaged)
    {
        await Console.Error.WriteLineAsync($"The database was damaged. It is kept as {damaged}; {(server.HasLostPlayers ? "a new one begins" : "its last copy goes on")}.");
    }

    Console.WriteLine($"Hoard Quest's server listens on {server.Address} and keeps its data in {folder}");
    await stop.Task;
    return 0;
}
catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException or TuningException)
{
    await Console.Error.WriteLineAsync(error.Message);
    return 1;
}

void Stop(PosixSignalContext signal)
{
    signal.Cancel = true;
    stop.TrySetResult();
}
