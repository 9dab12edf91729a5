using System.Globalization;
using System.Net.Http.Json;
using System.Text.Json;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Server.Http;

namespace HoardQuest.Game.Server.Cloud;

/// <summary>Who is signed in, now and at the next start, and the token that proves it.</summary>
public sealed class CloudAuth(ServerSettings settings, Connections connections, Preferences preferences, GameLoop loop)
{
    private const string InstanceKey = "_firebaseInstance";
    private const string MovedKey = "moved_guest";

    /// <summary>A token that is about to expire is renewed before it is used.</summary>
    private static readonly TimeSpan Margin = TimeSpan.FromMinutes(2);

    private static readonly TimeSpan AnswerLimit = TimeSpan.FromSeconds(30);

    private (string? Uid, Task<string> Token)? _refresh;
    private CloudSession? _session;
    private long _serverIsAhead;

    /// <summary>The signed-in user; none before the first sign-in of this installation.</summary>
    public CloudUser? CurrentUser =>
        Session is { } session ? new CloudUser(session.Uid!, session.DisplayName ?? "", session.PhotoUrl ?? "", session.Providers) : null;

    /// <summary>
    /// The id of the guest whose game has moved to the signed-in account, if that has happened since the game was started.
    /// </summary>
    public string? FormerGuest { get; private set; }

    /// <summary>The name under which this installation keeps its session.</summary>
    public string FirebaseInstance
    {
        get
        {
            if (!preferences.HasKey(InstanceKey))
            {
                preferences.SetString(
                    InstanceKey,
                    string.Create(CultureInfo.InvariantCulture, $"{loop.RealTime.GetUtcNow().ToUnixTimeMilliseconds()}_firebaseInstance"));
                preferences.Save();
            }

            return preferences.GetString(InstanceKey);
        }
    }

    private CloudSession? Session
    {
        get => _session ??= Read(FirebaseInstance);
        set => _session = value;
    }

    /// <summary>The name under which <see cref="Expect"/> keeps a sign-in that may replace the present one.</summary>
    private string NextName => $"{FirebaseInstance}_next";

    public Task<CloudUser> CreateUser(string email, string password) =>
        Enter("accounts/create", new() { [nameof(email)] = email, [nameof(password)] = password });

    public Task<CloudUser> SignIn(string email, string password) =>
        Enter("accounts/signIn", new() { [nameof(email)] = email, [nameof(password)] = password });

    /// <param name="providerId">The service that has identified the player.</param>
    /// <param name="credential">The ID token that this service has issued.</param>
    /// <param name="nonce">The secret whose hash was sent to this service and is part of the ID token.</param>
    public Task<CloudUser> SignInWith(string providerId, string credential, string nonce) =>
        Enter("accounts/signIn", Describe(providerId, credential, nonce));

    /// <summary>Adds one more way into the signed-in account.</summary>
    public async Task<CloudUser> Link(string providerId, string credential, string nonce)
    {
        string token = await GetToken();
        return await Keep(await Ask("accounts/link", Describe(providerId, credential, nonce), token));
    }

    public async Task UpdateProfile(string? displayName, string? photoUrl)
    {
        string token = await GetToken();
        await Keep(await Ask("accounts/profile", new() { [nameof(displayName)] = displayName, [nameof(photoUrl)] = photoUrl }, token));
    }

    /// <summary>Creates a separate sign-in that is kept in memory only and doesn't change this one.</summary>
    public CloudAuth OpenAnother() => new(settings, connections, new Preferences(), loop);

    /// <summary>
    /// Replaces this sign-in by another one, without asking the server. A sign-in that <see cref="Expect"/> has saved is forgotten.
    /// </summary>
    public Task Follow(CloudAuth other)
    {
        FormerGuest = null;
        Note(NextName, null);
        return Keep(other.Session!);
    }

    /// <summary>
    /// Saves a sign-in that may soon replace the present one, so that the next start finds it if the game ends meanwhile.
    /// </summary>
    public Task Expect(CloudAuth other)
    {
        Note(NextName, other.Session);
        return preferences.Save();
    }

    /// <summary>The sign-in that <see cref="Expect"/> has saved, or null.</summary>
    public CloudAuth? OpenExpected() =>
        Read(NextName) is { } next ? new(settings, connections, new Preferences(), loop) { Session = next } : null;

    /// <summary>
    /// Ends what <see cref="Expect"/> has begun: the expected sign-in replaces the present one, or null keeps the present one.
    /// </summary>
    public Task Welcome(CloudAuth? expected)
    {
        if (expected is not null)
        {
            FormerGuest = CurrentUser?.Uid;
            preferences.SetString(MovedKey, $"{FormerGuest} {expected.CurrentUser?.Uid}");

            // What the player has already seen as a guest isn't new in the account, but it is for the next guest.
            preferences.ChangeEndings($"_{FormerGuest}", $"_{expected.CurrentUser?.Uid}");
            Session = expected.Session;
            Note(FirebaseInstance, Session);
        }

        Note(NextName, null);
        return preferences.Save();
    }

    /// <summary>If a guest's game has moved to an account, calls back with the ids of both. Each move is reported only once.</summary>
    public void PassOn(Action<string, string> move)
    {
        if (preferences.GetString(MovedKey).Split(' ') is [var guest, var account])
        {
            move(guest, account);
            preferences.Delete(MovedKey);
            preferences.Save();
        }
    }

    /// <summary>Takes over the server's time, by which tokens expire.</summary>
    public void SetClock(long serverTime) => _serverIsAhead = serverTime - loop.RealTime.GetUtcNow().ToUnixTimeMilliseconds();

    /// <summary>A token that is good for a while. Everyone who asks at the same time waits for the same renewal.</summary>
    public async Task<string> GetToken(bool forceRefresh = false)
    {
        var session = Session ?? throw new CloudAuthException("Nobody is signed in.");
        long now = loop.RealTime.GetUtcNow().ToUnixTimeMilliseconds() + _serverIsAhead;
        if (!forceRefresh && session.IdToken is { } token && session.ExpiresAt - now > Margin.TotalMilliseconds)
        {
            return token;
        }

        if (_refresh is not { Token.IsCompleted: false } || _refresh.Value.Uid != session.Uid)
        {
            _refresh = (session.Uid, Refresh(session));
        }

        return await _refresh.Value.Token;
    }

    private static Dictionary<string, string?> Describe(string providerId, string credential, string nonce) =>
        new() { [nameof(providerId)] = providerId, [nameof(credential)] = credential, [nameof(nonce)] = nonce };

    private CloudSession? Read(string name) =>
        preferences.GetString(name) is { Length: > 0 } kept ? JsonSerializer.Deserialize(kept, CloudTypes.Default.CloudSession) : null;

    private void Note(string name, CloudSession? session) =>
        preferences.SetString(
            name, session is null ? "" : JsonSerializer.Serialize(session with { IdToken = null }, CloudTypes.Default.CloudSession));

    private async Task<string> Refresh(CloudSession session)
    {
        var answer = await Ask("accounts/refresh", new() { ["refreshToken"] = session.RefreshToken }, null);
        if (_session?.Uid != session.Uid)
        {
            throw new CloudAuthException("Somebody else has signed in meanwhile.");
        }

        await Keep(answer);
        return answer.IdToken ?? throw new CloudAuthException("The sign-in gave no token.");
    }

    private async Task<CloudUser> Enter(string address, Dictionary<string, string?> question)
    {
        var answer = await Ask(address, question, null);
        FormerGuest = null;
        return await Keep(answer);
    }

    // Saved before the caller goes on: the player now plays in this account, and must find it again at the next start.
    private async Task<CloudUser> Keep(CloudSession answer)
    {
        Session = answer.IdToken is null && _session is { } known
            ? answer with { RefreshToken = known.RefreshToken, IdToken = known.IdToken, ExpiresAt = known.ExpiresAt }
            : answer;
        Note(FirebaseInstance, Session);
        await preferences.Save();
        return CurrentUser!;
    }

    private async Task<CloudSession> Ask(string address, Dictionary<string, string?> question, string? token)
    {
        using var errand = loop.Errand();
        using var limit = new CancellationTokenSource(AnswerLimit, loop.WakingTime);
        using var request = new HttpRequestMessage(HttpMethod.Post, new Uri(new Uri(settings.CloudUrl), address))
        {
            Content = JsonContent.Create(question, CloudTypes.Default.Question),
        };
        if (token is not null)
        {
            request.Headers.TryAddWithoutValidation("Authorization", token);
        }

        using var response = await connections.Client.SendAsync(request, limit.Token);
        response.EnsureSuccessStatusCode();
        var answer = await response.Content.ReadFromJsonAsync(CloudTypes.Default.CloudSession, limit.Token)
            ?? throw new CloudAuthException("The sign-in gave no answer.");
        return answer.ErrorMessage is { Length: > 0 } refusal ? throw new CloudAuthException(refusal) : answer;
    }
}
