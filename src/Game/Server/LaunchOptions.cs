using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Server;

/// <summary>What can be said behind the game's name when it starts: another server, another folder for its data.</summary>
public sealed record LaunchOptions
{
    public const string Usage = "Usage: [--server http://ADDRESS:PORT] [--data FOLDER]";

    /// <summary>The server to play on; null for the game's own.</summary>
    public Uri? Server { get; private init; }

    /// <summary>Keeps the player and, with the game's own server, everybody on it.</summary>
    public string DataFolder { get; private init; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        "HoardQuest");

    /// <summary>Reads the words of the command line; null if they can't be meant.</summary>
    public static LaunchOptions? Read(IReadOnlyList<string> words)
    {
        var options = words.Count % 2 == 0 ? new LaunchOptions() : null;
        for (int i = 0; options is not null && i < words.Count; i += 2)
        {
            options = options.With(words[i], words[i + 1]);
        }

        return options;
    }

    /// <summary>The build as it may behave there: a stranger's server could use what a player shows it to sign in elsewhere.</summary>
    public BuildFile FitToServer(BuildFile build) =>
        Server is null || Server.AbsoluteUri == build.Server ? build : build with { SignInPages = "" };

    private LaunchOptions? With(string name, string value) => name switch
    {
        "--server" when Uri.TryCreate(value, UriKind.Absolute, out var address) && address.Scheme is "http" or "https"
            => this with { Server = address },
        "--data" when value.Length > 0 => this with { DataFolder = Path.GetFullPath(value) },
        _ => null,
    };
}
