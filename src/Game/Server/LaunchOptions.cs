using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Server;

/// <summary>The command-line options: another server, another folder for the game's data.</summary>
public sealed record LaunchOptions
{
    public const string Usage = "Usage: [--server http://ADDRESS:PORT] [--data FOLDER]";

    /// <summary>The server to play on; null for the game's own.</summary>
    public Uri? Server { get; private init; }

    /// <summary>The folder for the player's data and, if the game runs its own server, for everybody's on it.</summary>
    public string DataFolder { get; private init; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        "HoardQuest");

    /// <summary>Parses the command-line arguments; null if they are invalid.</summary>
    public static LaunchOptions? Read(IReadOnlyList<string> words)
    {
        var options = words.Count % 2 == 0 ? new LaunchOptions() : null;
        for (int i = 0; options is not null && i < words.Count; i += 2)
        {
            options = options.With(words[i], words[i + 1]);
        }

        return options;
    }

    /// <summary>
    /// Removes the sign-in pages if the player has chosen another server than the build's: a stranger's server could use what players show
    /// it to sign in elsewhere as them.
    /// </summary>
    public BuildFile FitToServer(BuildFile build) =>
        Server is null || (Uri.TryCreate(build.Server, UriKind.Absolute, out var own) && Server == own)
            ? build
            : build with { SignInPages = "" };

    private LaunchOptions? With(string name, string value) => name switch
    {
        "--server" when Uri.TryCreate(value, UriKind.Absolute, out var address) && address.Scheme is "http" or "https"
            => this with { Server = address },
        "--data" when value.Length > 0 => this with { DataFolder = Path.GetFullPath(value) },
        _ => null,
    };
}
