/*
 * Checks the generator of the Google services files for Android: the JSON for each environment,
 * the ids filled into an XML resource file, and the place named when the settings are damaged. The
 * Settings helper writes a settings file and reads it back through GenerateCurrentOptions, so the
 * first two tests cover the reading as well. All files lie in a temporary folder which xUnit, by
 * creating and disposing an instance per test case, keeps separate for each.
 */
using System.Text.Json;
using System.Xml.Linq;
using HoardQuest.AssetBuilder;
using HoardQuest.AssetBuilder.Android;

namespace HoardQuest.Engine.Tests.Assets;

public sealed class AndroidFilesTests : IDisposable
{
    private readonly string _root = Directory.CreateTempSubdirectory("hoard-android-").FullName;

    public void Dispose() => Directory.Delete(_root, recursive: true);

    /// <summary>
    /// The web client is expected in both environments. Development adds the phone client before
    /// it, made from the client id and the certificate hash that Settings writes into that section
    /// only.
    /// </summary>
    [Theory]
    [InlineData(true, """[{"client_id":"web","client_type":3}]""")]
    [InlineData(false, """
        [
          {"android_info":{"package_name":"com.lanternbay.hoardquest","certificate_hash":"ab12"},"client_id":"phone","client_type":1},
          {"client_id":"web","client_type":3}
        ]
        """)]
    public void Each_environment_has_its_own_clients(bool isProduction, string clients)
    {
        string json = AndroidGoogleServicesGenerator.GenerateJson(Settings(isProduction));

        using var expected = JsonDocument.Parse($$"""
            {
              "configuration_version": "1",
              "client": [{
                "client_info": { "mobilesdk_app_id": "app", "android_client_info": { "package_name": "com.lanternbay.hoardquest" } },
                "oauth_client": {{clients}},
                "api_key": [{ "current_key": "key" }],
                "services": { "appinvite_service": { "other_platform_oauth_client": [{ "client_id": "web", "client_type": 3 }] } }
              }],
              "project_info": { "project_number": "7", "firebase_url": null, "project_id": "hoard", "storage_bucket": "bucket" }
            }
            """);
        using var actual = JsonDocument.Parse(json);
        // DeepEquals ignores white space and the order of properties, but not the order in arrays,
        // so the phone client has to come first. The null firebase_url must be present too. The
        // generated text serves as the message on failure.
        Assert.True(JsonElement.DeepEquals(expected.RootElement, actual.RootElement), json);
    }

    [Fact]
    public void Resources_get_the_ids_or_stay_as_they_are()
    {
        string[] names =
        [
            "firebase_database_url", "gcm_defaultSenderId", "google_storage_bucket", "project_id", "google_api_key",
            "google_crash_reporting_api_key", "google_app_id", "default_web_client_id",
        ];
        // The whole file has every id and one foreign entry. The broken one lacks the last id,
        // default_web_client_id, so a generator that writes as it goes would have changed the
        // others before it notices.
        string whole = Save("whole.xml", [.. names, "other"]), broken = Save("broken.xml", names[..^1]);
        string before = File.ReadAllText(broken);

        AndroidGoogleServicesGenerator.GenerateXmlFile(Settings(isProduction: true), whole);
        Assert.Throws<AssetException>(() => AndroidGoogleServicesGenerator.GenerateXmlFile(Settings(isProduction: true), broken));

        // The values follow the order of the names: both API key entries get the same key, and the
        // foreign entry keeps its old text.
        Assert.Equal(
            ["data", "7", "bucket", "hoard", "key", "key", "app", "web", "old"],
            XDocument.Load(whole).Root!.Elements().Select(static entry => entry.Value));
        Assert.Equal(before, File.ReadAllText(broken));
    }

    [Theory]
    [InlineData("""{ "production": { """, 1)]
    [InlineData("""
        {
          "production": []
        }
        """, 2)]
    [InlineData("""{ "development": {} }""", 1)]
    [InlineData("null", 1)]
    public void Settings_that_are_damaged_or_lack_the_environment_are_named_with_the_line(string content, int line)
    {
        string file = Path.Combine(_root, "android.json");
        File.WriteAllText(file, content);

        var fault = Assert.Throws<AssetException>(() => AndroidGoogleServicesGenerator.GenerateCurrentOptions(file, isProduction: true));

        Assert.Equal((file, line), (fault.File, fault.Line));
    }

    /// <summary>
    /// Both environments share the ids and lie in one file, so a mix-up of the sections shows only
    /// in the client id and the hash. Each call writes the file anew.
    /// </summary>
    private AndroidGoogleServicesGenerator.Options Settings(bool isProduction)
    {
        const string Ids = """
            "secondClientId": "web", "apiKey": "key", "projectNumber": "7", "projectId": "hoard", "storageBucket": "bucket",
            "mobileSdkAppId": "app", "databaseUrl": "data"
            """;
        string file = Path.Combine(_root, "android.json");
        File.WriteAllText(file, $$"""
            { "production": { {{Ids}} }, "development": { "clientId": "phone", "certificateHash": "ab12", {{Ids}} } }
            """);
        return AndroidGoogleServicesGenerator.GenerateCurrentOptions(file, isProduction);
    }

    /// <summary>
    /// Every entry starts out as "old", which makes an untouched one easy to recognise.
    /// </summary>
    private string Save(string name, string[] strings)
    {
        string file = Path.Combine(_root, name);
        new XElement("resources", strings.Select(id => new XElement("string", new XAttribute("name", id), "old"))).Save(file);
        return file;
    }
}
