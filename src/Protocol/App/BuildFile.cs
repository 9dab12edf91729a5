using System.Text.Json;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.App;

/// <summary>The settings of a build, in a file beside the game and the server. An empty address or id switches its feature off.</summary>
public sealed record BuildFile
{
    public const string Name = "build.json";

    /// <summary>The build's version. Unless told otherwise, a server expects its own of all clients.</summary>
    public long ClientVersion { get; init; } = 1;

    /// <summary>Whether the build is for production, not for development.</summary>
    public bool IsProduction { get; init; }

    /// <summary>The address of the server that all players share. If it is empty, each game starts a server of its own.</summary>
    public string Server { get; init => field = value ?? ""; } = "";

    /// <summary>The game's page in the store, where players find newer versions and leave reviews.</summary>
    public string StorePage { get; init => field = value ?? ""; } = "";

    /// <summary>The game's page on the web.</summary>
    public string WebPage { get; init => field = value ?? ""; } = "";

    /// <summary>Where players write to the makers.</summary>
    public string SupportPage { get; init => field = value ?? ""; } = "";

    /// <summary>The address below which the game's server has its sign-in pages. Facebook and Apple send players back there.</summary>
    public string SignInPages { get; init => field = value ?? ""; } = "";

    /// <summary>The game's ids at Facebook: the second entry is for production, the third for development.</summary>
    public IReadOnlyList<string> FacebookAppIds { get; init => field = value ?? []; } = [];

    public bool EnabledFacebookFriends { get; init; }

    /// <summary>Whether the game draws fewer frames while nothing moves. Later builds keep what the first one said.</summary>
    public bool EnabledDynamicFrames { get; init; }

    /// <summary>The game's id at Apple.</summary>
    public string AppleServicesId { get; init => field = value ?? ""; } = "";

    /// <summary>The game's id at Facebook for this environment; empty if players can't sign in with Facebook.</summary>
    public string FacebookAppId => SignInPages.Length > 0 ? FacebookAppIds.ElementAtOrDefault(IsProduction ? 1 : 2) ?? "" : "";

    /// <summary>Reads the file in this folder.</summary>
    /// <exception cref="InvalidDataException">The file is empty or can't be read as a build's settings.</exception>
    public static BuildFile Read(string folder)
    {
        string file = Path.Combine(folder, Name);
        try
        {
            // Default settings in place of an empty file would start a game without the server on which all players meet.
            return ProtocolJson.ReadByHand(File.ReadAllText(file), ProtocolTypes.Default.BuildFile)
                ?? throw new InvalidDataException($"{file} is empty.");
        }
        catch (JsonException problem)
        {
            throw new InvalidDataException($"{file}: {problem.Message}", problem);
        }
    }
}
