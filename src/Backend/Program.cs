using System.Globalization;
using System.Runtime.InteropServices;
using HoardQuest.Backend;
using HoardQuest.Backend.Tuning;
using HoardQuest.Protocol.App;

const string Usage = "Usage: [--port 0..65535] [--data FOLDER]";
ushort port = 5080;
string folder = Path.Combine(
    Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
    "HoardQuest",
    "Server");
for (int i = 0; i < args.Length; i += 2)
{
    string value = args.ElementAtOrDefault(i + 1) ?? "";
    switch (args[i])
    {
        case "--port" when ushort.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out port):
            break;
        case "--data" when value.Length > 0:
            folder = value;
            break;
        case "--help":
            Console.WriteLine(Usage);
            return 0;
        default:
            await Console.Error.WriteLineAsync($"The server doesn't understand '{string.Join(' ', args.Skip(i).Take(2))}'. {Usage}");
            return 2;
    }
}

TaskCompletionSource stop = new(TaskCreationOptions.RunContinuationsAsynchronously);
using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);

#if DEBUG
const bool IsForDevelopers = true;
#else
const bool IsForDevelopers = false;
#endif

try
{
    await using var server = await GameServer.Start(new ServerOptions
    {
        DataFolder = folder,
        Port = port,
        IsForDevelopers = IsForDevelopers,
        Build = BuildFile.Read(AppContext.BaseDirectory),
    });
    if (server.DamagedDatabase is { } damaged)
    {
        await Console.Error.WriteLineAsync(
            $"The database was damaged. It is kept as {damaged}; {(server.HasLostPlayers
                ? "a new one begins"
                : "its last copy goes on")}.");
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
