using System.Net;
using System.Text;
using System.Text.Json.Nodes;

namespace HoardQuest.Backend.Tests.Accounts;

public sealed class SignInTests
{
    private static readonly object Guest = new { Email = "device-1@guest.test", Password = "device-1-secret" };

    [Fact]
    public async Task A_guest_is_created_once_and_then_signs_in_to_the_same_account()
    {
        await using TestServer server = await TestServer.Start();

        JsonNode unknown = await server.Post("accounts/signIn", Guest);
        JsonNode created = await server.Post("accounts/create", Guest);
        JsonNode again = await server.Post("accounts/create", Guest);
        JsonNode signedIn = await server.Post("accounts/signIn", new { Email = " Device-1@guest.test", Password = "device-1-secret" });
        JsonNode wrong = await server.Post("accounts/signIn", new { Email = "device-1@guest.test", Password = "device-2-secret" });

        Assert.Contains("There is no user record corresponding to this identifier", (string)unknown["errorMessage"]!);
        Assert.Equal((string?)created["uid"], (string?)signedIn["uid"]);
        Assert.NotNull((string?)again["errorMessage"]);
        Assert.NotNull((string?)wrong["errorMessage"]);
        Assert.Null((string?)wrong["idToken"]);
    }

    [Fact]
    public async Task An_expired_token_is_told_so_that_the_game_renews_it()
    {
        await using TestServer server = await TestServer.Start();
        JsonNode user = await server.Post("accounts/create", Guest);
        TestPlayer player = new(server, (string)user["uid"]!, (string)user["idToken"]!);

        server.Time.Advance(TimeSpan.FromHours(1) - TimeSpan.FromMilliseconds(1));
        TestAnswer inTime = await player.Get("accounts/me");
        server.Time.Advance(TimeSpan.FromMilliseconds(1));
        TestAnswer late = await player.Get("accounts/me");
        TestAnswer lateDocument = await player.Get($"documents/users/{player.Uid}");

        JsonNode renewed = await server.Post("accounts/refresh", new { refreshToken = (string?)user["refreshToken"] });
        TestAnswer afterwards = await new TestPlayer(server, player.Uid, (string)renewed["idToken"]!).Get("accounts/me");

        Assert.Equal(player.Uid, (string?)inTime["uid"]);
        Assert.Equal(HttpStatusCode.OK, late.Status);
        Assert.Contains("Firebase ID token expired at", (string?)late["errorMessage"], StringComparison.Ordinal);
        Assert.Contains("Firebase ID token expired at", (string?)lateDocument["errorMessage"], StringComparison.Ordinal);
        Assert.Equal(player.Uid, (string?)afterwards["uid"]);
    }

    [Fact]
    public async Task Tokens_outlive_a_restart_but_not_a_change_of_their_text()
    {
        await using TestServer server = await TestServer.Start();
        TestPlayer player = await server.Join();
        TestPlayer other = await server.Join();
        await server.Restart();

        string[] parts = player.Token.Split('.');
        TestAnswer honest = await player.Get("accounts/me");
        TestAnswer stolen = await new TestPlayer(server, other.Uid, $"{other.Uid}.{parts[1]}.{parts[2]}").Get("accounts/me");
        TestAnswer prolonged = await new TestPlayer(server, player.Uid, $"{parts[0]}.9{parts[1]}.{parts[2]}").Get("accounts/me");

        Assert.Equal(player.Uid, (string?)honest["uid"]);
        Assert.Equal(HttpStatusCode.Unauthorized, stolen.Status);
        Assert.Equal(HttpStatusCode.Unauthorized, prolonged.Status);
    }

    [Fact]
    public async Task A_second_provider_opens_the_same_account_and_no_other()
    {
        await using TestServer server = await TestServer.Start();
        TestPlayer player = await server.Join();
        TestPlayer other = await server.Join();
        object facebook = new { ProviderId = "facebook.com", Credential = "a-token-from-facebook" };

        TestAnswer linked = await player.Post("accounts/link", facebook);
        TestAnswer repeated = await player.Post("accounts/link", facebook);
        TestAnswer taken = await other.Post("accounts/link", facebook);
        JsonNode signedIn = await server.Post("accounts/signIn", facebook);

        Assert.Equal(["apple.com", "facebook.com"], linked["providers"].AsArray().Select(provider => (string?)provider!["providerId"]));
        Assert.Null((string?)repeated.Body!["errorMessage"]);
        Assert.Contains(
            "This credential is already associated with a different user account",
            (string?)taken["errorMessage"],
            StringComparison.Ordinal);
        Assert.Equal(player.Uid, (string?)signedIn["uid"]);
    }

    [Fact]
    public async Task No_secret_reaches_the_disk()
    {
        await using TestServer server = await TestServer.Start();
        JsonNode user = await server.Post("accounts/create", Guest);
        await new TestPlayer(server, "", "forged").Get("accounts/me");
        await server.Close();

        string written = string.Concat(Directory.GetFiles(server.Folder).Select(file => File.ReadAllText(file, Encoding.Latin1)));

        Assert.Contains((string)user["uid"]!, written, StringComparison.Ordinal);
        Assert.DoesNotContain("device-1-secret", written, StringComparison.Ordinal);
        Assert.DoesNotContain((string)user["refreshToken"]!, written, StringComparison.Ordinal);
        Assert.DoesNotContain((string)user["idToken"]!, written, StringComparison.Ordinal);
    }
}
