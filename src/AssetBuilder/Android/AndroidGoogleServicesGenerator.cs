/*
 * Brings the ids of a cloud project into an Android build in two forms. GenerateCurrentOptions
 * picks one environment from a settings file, and its Options feed the rest: GenerateJsonFile
 * writes the text from GenerateJson into the workspace, and GenerateXmlFile changes an existing
 * resource file. The two writers don't depend on each other. Malformed JSON or XML, a missing
 * environment or a missing string ends in an AssetException.
 */
using System.Text.Json;
using System.Xml;
using System.Xml.Linq;

namespace HoardQuest.AssetBuilder.Android;

/// <summary>Tells the tools for Android which cloud project a package belongs to.</summary>
public static class AndroidGoogleServicesGenerator
{
    private const int AndroidClient = 1;
    private const int WebClient = 3;

    /// <summary>
    /// The web defaults match property names in any case, so "clientId" fills ClientId. The
    /// environments' names are dictionary keys, and those must match exactly.
    /// </summary>
    private static readonly JsonSerializerOptions SettingsFormat = new(JsonSerializerDefaults.Web);
    private static readonly JsonSerializerOptions Format = new() { PropertyNamingPolicy = JsonNamingPolicy.SnakeCaseLower };

    /// <summary>Reads the ids of an environment from the settings file.</summary>
    public static Options GenerateCurrentOptions(string settings, bool isProduction)
    {
        string name = isProduction ? "production" : "development";
        try
        {
            var environments = JsonSerializer.Deserialize<Dictionary<string, Options>>(File.ReadAllText(settings), SettingsFormat);
            // A file that holds only null, a missing environment and an environment set to null
            // all end here.
            return environments?.GetValueOrDefault(name) ?? throw new AssetException(settings, 1, $"There is no environment '{name}'.");
        }
        catch (JsonException slip)
        {
            throw new AssetException(settings, slip);
        }
    }

    public static string GenerateJson(Options options)
    {
        AuthClientData web = new(options.SecondClientId, WebClient);
        // Without a sign-in client of its own the app lists just the web client, and
        // CertificateHash goes unused.
        AuthClientData[] clients = options.ClientId.Length == 0
            ? [web]
            : [new AdvancedAuthClientData(options.ClientId, AndroidClient, new(options.BundleId, options.CertificateHash)), web];
        ClientData client = new(
            new(options.MobileSdkAppId, new(options.BundleId)), clients, [new(options.ApiKey)], new(new([web])));
        return JsonSerializer.Serialize(
            new AndroidGoogleServicesJsonData(
                "1", [client], new(options.ProjectNumber, options.FirebaseUrl, options.ProjectId, options.StorageBucket)),
            Format);
    }

    /// <summary>Writes the file into the assets of the build's workspace.</summary>
    public static void GenerateJsonFile(Options options)
    {
        string? workspace = Environment.GetEnvironmentVariable("WORKSPACE");
        if (string.IsNullOrEmpty(workspace))
        {
            throw new DirectoryNotFoundException("Set WORKSPACE to the folder of the build.");
        }

        // Assets must exist already, because WriteAllText creates no folders; an older file there
        // is replaced.
        File.WriteAllText(workspace + "/Assets/google-services.json", GenerateJson(options) + "\n");
    }

    /// <summary>Writes the ids into the string resources that the cloud's library for Android brings along.</summary>
    public static void GenerateXmlFile(Options options, string file)
    {
        XDocument resources;
        try
        {
            // Keeping the whitespace here and saving without formatting leaves the layout of the
            // file as it was.
            resources = XDocument.Load(file, LoadOptions.PreserveWhitespace);
        }
        catch (XmlException slip)
        {
            throw new AssetException(file, slip.LineNumber, slip.Message, slip);
        }

        foreach (var (name, value) in new[]
        {
            ("firebase_database_url", options.DatabaseUrl),
            ("gcm_defaultSenderId", options.ProjectNumber),
            ("google_storage_bucket", options.StorageBucket),
            ("project_id", options.ProjectId),
            ("google_api_key", options.ApiKey),
            ("google_crash_reporting_api_key", options.ApiKey),
            ("google_app_id", options.MobileSdkAppId),
            ("default_web_client_id", options.SecondClientId),
        })
        {
            // Takes the first string of that name. A missing one throws before Save, so the file
            // on disk then keeps all its old values.
            var entry = resources.Descendants("string").FirstOrDefault(entry => (string?)entry.Attribute("name") == name);
            (entry ?? throw new AssetException(file, 1, $"There is no string '{name}'.")).Value = value;
        }

        resources.Save(file, SaveOptions.DisableFormatting);
    }

    /// <summary>The ids of one environment.</summary>
    public sealed record Options
    {
        /// <summary>The sign-in client for packages with <see cref="CertificateHash"/>; empty if the environment has none.</summary>
        public string ClientId { get; init; } = "";

        public string SecondClientId { get; init; } = "";

        public string ApiKey { get; init; } = "";

        public string BundleId { get; init; } = BuildConfigurator.BundleId;

        public string ProjectId { get; init; } = "";

        public string StorageBucket { get; init; } = "";

        /// <summary>
        /// Goes only into the XML resources; the JSON takes FirebaseUrl instead.
        /// </summary>
        public string DatabaseUrl { get; init; } = "";

        public string ProjectNumber { get; init; } = "";

        public string MobileSdkAppId { get; init; } = "";

        /// <summary>
        /// Written as null if the settings leave it out, since Format drops no nulls.
        /// </summary>
        public string? FirebaseUrl { get; init; }

        public string CertificateHash { get; init; } = "";
    }
}
