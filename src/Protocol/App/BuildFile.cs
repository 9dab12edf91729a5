using System.Text.Json;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.App;

/// <summary>What a build says of itself, to game and server alike. It lies beside them, and what is empty there doesn't exist.</summary>
public sealed record BuildFile
{
    public const string Name = "build.json";

    /// <summary>The version that the server expects of its clients.</summary>
    public long ClientVersion { get; init; } = 1;

    /// <summary>It is played for real, not tried out.</summary>
    public bool IsProduction { get; init; }

    /// <summary>Where all players meet; without it each game brings a server of its own.</summary>
    public string Server { get; init => field = value ?? ""; } = "";

    /// <summary>Where a newer game is to be had, and where players leave a word about it.</summary>
    public string StorePage { get; init => field = value ?? ""; } = "";

    /// <summary>The game's page in the web.</summary>
    public string WebPage { get; init => field = value ?? ""; } = "";

    /// <summary>Where players write to the makers.</summary>
    public string SupportPage { get; init => field = value ?? ""; } = "";

    /// <summary>The address on the game's web server to which Facebook and Apple send players back.</summary>
    public string SignInPages { get; init => field = value ?? ""; } = "";

    /// <summary>How Facebook knows the game: the second entry when it is played for real, the third while it is made.</summary>
    public IReadOnlyList<string> FacebookAppIds { get; init => field = value ?? []; } = [];

    public bool EnabledFacebookFriends { get; init; }

    /// <summary>How Apple knows the game.</summary>
    public string AppleServicesId { get; init => field = value ?? ""; } = "";

    /// <summary>Facebook's name for this environment; empty where nobody can sign in that way.</summary>
    public string FacebookAppId => SignInPages.Length > 0 ? FacebookAppIds.ElementAtOrDefault(IsProduction ? 1 : 2) ?? "" : "";

    /// <summary>Reads the file in this folder.</summary>
    /// <exception cref="InvalidDataException">It is no such file.</exception>
    public static BuildFile Read(string folder)
    {
        string file = Path.Combine(folder, Name);
        try
        {
            // An empty one would make another game of it, without the players' server.
            return ProtocolJson.ReadByHand(File.ReadAllText(file), ProtocolTypes.Default.BuildFile)
                ?? throw new InvalidDataException($"{file} is empty.");
        }
        catch (JsonException problem)
        {
            throw new InvalidDataException($"{file}: {problem.Message}", problem);
        }
    }
}
