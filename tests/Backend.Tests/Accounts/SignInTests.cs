/*
 * Runs the accounts calls against a test server: creating guests, signing in, renewing tokens,
 * linking a provider, and reading friends and profiles. Each test starts a server of its own,
 * makes accounts by a raw post or by Join, and then judges the JSON of the answers, where an
 * errorMessage or a missing idToken stands for a refusal. The server's clock moves when a test
 * advances it, so that expiry can be checked to the millisecond. Tests with Apple or Facebook
 * accounts use StartForDevelopers and take their credentials from ProviderVisit.
 */
using System.Buffers.Text;
using System.Net;
using System.Security.Cryptography;
using System.Text;
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Protocol.Accounts;
using Microsoft.Data.Sqlite;

namespace HoardQuest.Backend.Tests.Accounts;

public sealed class SignInTests
{
    /// <summary>
    /// Can be shared because each test has its own server, so this address is unregistered until
    /// the test itself creates the account.
    /// </summary>
    private static readonly object Guest = new { Email = "device-1@guest.test", Password = "device-1-secret" };

    [Fact]
    public async Task A_guest_is_created_once_and_then_signs_in_to_the_same_account()
    {
        await using var server = await TestServer.Start();

        // Has to come before the creation: the "no user record" answer is possible only while the
        // account doesn't exist.
        var unknown = await server.Post("accounts/signIn", Guest);
        var created = await server.Post("accounts/create", Guest);
        var again = await server.Post("accounts/create", Guest);
        // Differs from the registered address by a leading space and a capital D, so the equal
        // uids below show that neither counts when an account is looked up.
        var signedIn = await server.Post("accounts/signIn", new { Email = " Device-1@guest.test", Password = "device-1-secret" });
        var wrong = await server.Post("accounts/signIn", new { Email = "device-1@guest.test", Password = "device-2-secret" });

        Assert.Contains("There is no user record corresponding to this identifier", (string)unknown["errorMessage"]!);
        Assert.Equal((string?)created["uid"], (string?)signedIn["uid"]);
        Assert.NotNull((string?)again["errorMessage"]);
        Assert.NotNull((string?)wrong["errorMessage"]);
        Assert.Null((string?)wrong["idToken"]);
    }

    [Fact]
    public async Task An_expired_token_is_told_so_that_the_game_renews_it()
    {
        await using var server = await TestServer.Start();
        var user = await server.Post("accounts/create", Guest);
        // Built by hand instead of by Join, because the raw answer also holds the refresh token
        // that is needed further down.
        TestPlayer player = new(server, (string)user["uid"]!, (string)user["idToken"]!);

        // An id token is good for one hour, end excluded: at 59:59.999 it still opens the account,
        // and one millisecond later, at exactly 1:00:00.000, it is late.
        server.Time.Advance(TimeSpan.FromHours(1) - TimeSpan.FromMilliseconds(1));
        var inTime = await player.Get("accounts/me");
        server.Time.Advance(TimeSpan.FromMilliseconds(1));
        var late = await player.Get("accounts/me");
        var lateDocument = await player.Get($"documents/users/{player.Uid}");

        // The refresh token still works after the id token has run out, and the token it brings
        // belongs to the same uid.
        var renewed = await server.Post("accounts/refresh", new { refreshToken = (string?)user["refreshToken"] });
        var afterwards = await new TestPlayer(server, player.Uid, (string)renewed["idToken"]!).Get("accounts/me");

        Assert.Equal(player.Uid, (string?)inTime["uid"]);
        // An expired token is answered with status 200 and a message in the body, unlike a changed
        // token, which gets 401 in the restart test below.
        Assert.Equal(HttpStatusCode.OK, late.Status);
        Assert.Contains("Firebase ID token expired at", (string?)late["errorMessage"], StringComparison.Ordinal);
        Assert.Contains("Firebase ID token expired at", (string?)lateDocument["errorMessage"], StringComparison.Ordinal);
        Assert.Equal(player.Uid, (string?)afterwards["uid"]);
    }

    [Fact]
    public async Task No_web_page_that_the_player_visits_gets_into_the_game()
    {
        await using var server = await TestServer.Start();
        using HttpRequestMessage request = new(HttpMethod.Post, "accounts/create");
        // StringContent without a media type goes out as text/plain, which browsers let a page
        // post to another site without a preflight request. The server therefore has to turn the
        // call away itself, going by the Origin header that browsers add.
        request.Content = new StringContent("""{"email":"page@web.test","password":"secret"}""");
        request.Headers.Add("Origin", "https://web.test");

        using var answer = await server.Client.SendAsync(request, TestServer.Cancellation);

        Assert.Equal(HttpStatusCode.Forbidden, answer.StatusCode);
    }

    [Fact]
    public async Task A_profile_with_a_text_that_is_too_long_is_refused()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        // One character above the limit: 2001 is refused for both members, while text[1..] with
        // its 2000 characters passes as a picture address.
        string text = new('x', 2001);

        TestAnswer[] answers =
        [
            await player.Post("accounts/profile", new { DisplayName = text }),
            await player.Post("accounts/profile", new { PhotoUrl = text }),
            await player.Post("accounts/profile", new { DisplayName = "Ann", PhotoUrl = text[1..] }),
        ];

        Assert.Equal([HttpStatusCode.BadRequest, HttpStatusCode.BadRequest, HttpStatusCode.OK], answers.Select(answer => answer.Status));
    }

    [Fact]
    public async Task Tokens_outlive_a_restart_but_not_a_change_of_their_text()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        var other = await server.Join();
        // The restart comes before the tokens are used, so they can be accepted only if the server
        // finds its signing key again on disk.
        await server.Restart();

        // A token is three parts joined by dots, with the uid first. Another uid in front, or a 9
        // set before the middle part, no longer fits the third part, and both come back as 401.
        string[] parts = player.Token.Split('.');
        var honest = await player.Get("accounts/me");
        // The other uid belongs to a real account, so the refusal can't be explained by an unknown
        // player.
        var stolen = await new TestPlayer(server, other.Uid, $"{other.Uid}.{parts[1]}.{parts[2]}").Get("accounts/me");
        var prolonged = await new TestPlayer(server, player.Uid, $"{parts[0]}.9{parts[1]}.{parts[2]}").Get("accounts/me");

        Assert.Equal(player.Uid, (string?)honest["uid"]);
        Assert.Equal(HttpStatusCode.Unauthorized, stolen.Status);
        Assert.Equal(HttpStatusCode.Unauthorized, prolonged.Status);
    }

    /// <summary>
    /// Three kinds of damage: a Key that consists of an exclamation mark, an object without a Key,
    /// and text that isn't JSON at all.
    /// </summary>
    [Theory]
    [InlineData("""{"Key":"!"}""")]
    [InlineData("{}")]
    [InlineData("No key")]
    public async Task A_damaged_key_keeps_nobody_out(string damaged)
    {
        await using var server = await TestServer.Start();
        var user = await server.Post("accounts/create", new { Email = "me@guest.test", Password = "secret" });
        // The server lets go of the database before the test writes to it. Pooling=False does the
        // same for the test's own connection, which would otherwise stay open in the pool after
        // its disposal, while the server opens the file again.
        await server.Close();
        using (SqliteConnection database = new($"Data Source={Path.Combine(server.Folder, "hoardquest.db")};Pooling=False"))
        {
            database.Open();
            using var damage = database.CreateCommand();
            damage.CommandText = "UPDATE documents SET json = $json WHERE path = 'secrets/idTokens'";
            damage.Parameters.AddWithValue("$json", damaged);
            // Exactly one row must be hit; if the path matched nothing, the test would pass
            // without any damage done.
            Assert.Equal(1, damage.ExecuteNonQuery());
        }

        await server.Open();

        // The refresh token from before the damage must still be honoured, and the id token it
        // yields must be accepted, so a lost key costs the player no more than a renewal.
        var renewed = await server.Post("accounts/refresh", new { RefreshToken = (string?)user["refreshToken"] });
        TestPlayer player = new(server, (string)user["uid"]!, (string)renewed["idToken"]!);
        Assert.Equal(player.Uid, (string?)(await player.Get("accounts/me"))["uid"]);
    }

    [Fact]
    public async Task A_second_provider_opens_the_same_account_and_no_other()
    {
        await using var server = await TestServer.StartForDevelopers();
        TestPlayer player = await server.Join(ProviderVisit.Apple, ProviderVisit.Ann), other = await server.Join();
        object facebook = (await ProviderVisit.Pay(server)).Body;

        // The order carries the test: the first link adds Facebook to the Apple account, the
        // second by the same player is harmless, and the third by another player is refused
        // because the credential is already taken. Signing in with it afterwards must still open
        // the first player's account.
        var linked = await player.Post("accounts/link", facebook);
        var repeated = await player.Post("accounts/link", facebook);
        var taken = await other.Post("accounts/link", facebook);
        var signedIn = await server.Post("accounts/signIn", facebook);

        Assert.Equal(["apple.com", "facebook.com"], linked["providers"].AsArray().Select(provider => (string?)provider!["providerId"]));
        Assert.Null((string?)repeated.Body!["errorMessage"]);
        Assert.Contains(
            "This credential is already associated with a different user account",
            (string?)taken["errorMessage"],
            StringComparison.Ordinal);
        Assert.Equal(player.Uid, (string?)signedIn["uid"]);
    }

    [Fact]
    public async Task Nobody_signs_in_as_somebody_else()
    {
        await using var server = await TestServer.StartForDevelopers();
        var visit = await ProviderVisit.Pay(server);
        string[] token = visit.Credential.Split('.');
        // A fresh key makes a signature that is correct in form and algorithm but doesn't come
        // from the key the server expects.
        using var key = RSA.Create(2048);
        string signedByAnother = Base64Url.EncodeToString(
            key.SignData(Encoding.ASCII.GetBytes($"{token[0]}.{token[1]}"), HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1));
        // Each entry changes one property of a good visit, so that a success points to one check:
        // text that is no token, the access token in place of the credential, a foreign signature,
        // an "alg" of "none" with an empty signature, an empty or different nonce, and a provider
        // that is the wrong one or unknown.
        ProviderVisit[] forged =
        [
            visit with { Credential = ProviderVisit.Ann },
            visit with { Credential = visit.AccessToken },
            visit with { Credential = $"{token[0]}.{token[1]}.{signedByAnother}" },
            visit with { Credential = $"{Base64Url.EncodeToString("""{"alg":"none"}"""u8)}.{token[1]}." },
            visit with { Nonce = "" },
            visit with { Nonce = "another" },
            visit with { ProviderId = ProviderVisit.Apple },
            visit with { ProviderId = "elsewhere.com" },
        ];

        foreach (var attempt in forged)
        {
            Assert.Null((string?)(await server.Post("accounts/signIn", attempt.Body))["idToken"]);
        }

        // The untouched visit is accepted after 64 minutes and refused after 66, so the limit lies
        // between them. Its success also proves that the refusals above came from the changes and
        // not from the visit itself.
        server.Time.Advance(TimeSpan.FromMinutes(64));
        Assert.NotNull((string?)(await server.Post("accounts/signIn", visit.Body))["idToken"]);
        server.Time.Advance(TimeSpan.FromMinutes(2));
        Assert.Null((string?)(await server.Post("accounts/signIn", visit.Body))["idToken"]);
        // The middle part of the credential carries its claims about the person, which must not
        // turn up in the log even after refused attempts.
        Assert.DoesNotContain(token[1], await server.ReadLog(), StringComparison.Ordinal);
    }

    [Fact]
    public async Task Friends_are_those_who_have_named_each_other()
    {
        const string Portrait = "https://platform-lookaside.fbsbx.com/platform/profilepic/?asid=1002&width=128";
        await using var server = await TestServer.StartForDevelopers();
        TestPlayer ann = await server.Join(ProviderVisit.Facebook, ProviderVisit.Ann),
            ben = await server.Join(ProviderVisit.Facebook, ProviderVisit.Ben);
        var guest = await server.Join();
        await ben.Get("guest/gameModel");

        // A player who joined without Facebook can't name friends.
        Assert.False((await guest.Send(new UpdateFriendsRequest([ProviderVisit.Ann])))!.success);
        Assert.True((await ann.Send(new UpdateFriendsRequest([ProviderVisit.Ben, "9"])))!.success);
        // Ann has named Ben, but he hasn't named her yet, so her list stays empty until his own
        // request below. The "9" belongs to nobody here and never shows up in the list.
        Assert.Empty(await FriendsOf(ann));
        await ben.Send(new UpdateFriendsRequest([ProviderVisit.Ann]));
        Assert.True((await ben.Send(new FacebookChangeProfileDataRequest("Ben", "4")))!.successful);
        Assert.True((await ben.Send(new FacebookChangeProfileDataRequest("Ben", Portrait)))!.successful);
        // A refused picture leaves the previous one in place, which is why Ann still sees Portrait
        // below.
        Assert.False((await ben.Send(new FacebookChangeProfileDataRequest("Ben", "https://spy.example/ben.png")))!.successful);

        Assert.Equal(
            [(ben.Uid, "Ben", Portrait)],
            (await FriendsOf(ann)).Select(static friend => (friend.uid, friend.name, friend.avatarUrl)));
        Assert.Empty(await FriendsOf(guest));

        static async Task<IReadOnlyList<FacebookUserData>> FriendsOf(TestPlayer player) =>
            (await player.Ask(new FacebookFriendsRequest([])))!.friends;
    }

    [Theory]
    [InlineData("https://spy.example")]
    [InlineData("Coins on WWW.spy.example")]
    public async Task No_link_is_a_name_but_the_picture_beside_it_counts(string name)
    {
        await using var server = await TestServer.StartForDevelopers();
        var ben = await server.Join(ProviderVisit.Facebook, ProviderVisit.Ben);
        await ben.Get("guest/gameModel");
        await ben.Send(new FacebookChangeProfileDataRequest("Ben", "3"));

        // The answer is a refusal because of the name, yet the picture of the same request is
        // kept: the profile goes from Ben with "3" to Ben with "4".
        Assert.False((await ben.Send(new FacebookChangeProfileDataRequest(name, "4")))!.successful);

        var profile = (await ben.Ask(new ProfileDataRequest()))!;
        Assert.Equal(("Ben", "4"), (profile.name, profile.avatarUrl));
    }

    [Fact]
    public async Task No_secret_reaches_the_disk()
    {
        await using var server = await TestServer.Start();
        var user = await server.Post("accounts/create", Guest);
        // A failing call is made as well, so that whatever it leaves in the folder is searched
        // too.
        await new TestPlayer(server, "", "forged").Get("accounts/me");
        await server.Close();

        // Latin1 turns each byte into one character, so that the binary database files can be
        // searched for ASCII text without decoding losses.
        string written = string.Concat(Directory.GetFiles(server.Folder).Select(file => File.ReadAllText(file, Encoding.Latin1)));

        // Finding the uid shows that the account was written and that the search works; without
        // this the three checks below could pass on empty files.
        Assert.Contains((string)user["uid"]!, written, StringComparison.Ordinal);
        Assert.DoesNotContain("device-1-secret", written, StringComparison.Ordinal);
        Assert.DoesNotContain((string)user["refreshToken"]!, written, StringComparison.Ordinal);
        Assert.DoesNotContain((string)user["idToken"]!, written, StringComparison.Ordinal);
    }
}
