using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Storage;

namespace HoardQuest.Backend.Accounts;

/// <summary>Creates users and signs them in.</summary>
public sealed class AccountService
{
    public const string PasswordProvider = "password";
    public const string FacebookProvider = "facebook.com";
    public const string AppleProvider = "apple.com";

    private const int UidLength = 28;
    private const int SessionsKept = 20;
    private const int MostRemembered = 20_000;
    private const string Letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";

    private readonly DocumentStore _store;
    private readonly IdTokens _tokens;
    private readonly ProviderTokens _providers;

    // The passwords that have been right since the server started, by login. Only this process knows the key of their digests.
    private readonly ConcurrentDictionary<string, byte[]> _rightPasswords = new();
    private readonly byte[] _key = RandomNumberGenerator.GetBytes(32);

    internal AccountService(DocumentStore store, IdTokens tokens, ProviderTokens providers) =>
        (_store, _tokens, _providers) = (store, tokens, providers);

    /// <summary>The user whom an ID token names, or null if it is expired or not one of ours.</summary>
    public string? FindUser(string? idToken) => _tokens.Read(idToken).Uid;

    internal TokenReading Read(string? idToken) => _tokens.Read(idToken);

    internal SignInAnswer Create(SignInRequest request)
    {
        if (string.IsNullOrWhiteSpace(request.Email)
            || request.Email.Length > Account.LongestText
            || string.IsNullOrEmpty(request.Password))
        {
            return Refusal(AccountErrors.BadlyFormatted);
        }
        // Hashing is slow on purpose. Inside the transaction, all other calls would wait for it.
        var password = PasswordHash.Of(request.Password);
        string login = LoginPath(PasswordProvider, request.Email);
        var answer = _store.Run(documents => documents.Find<Login>(login) is null
            ? Register(documents, login, new Provider(PasswordProvider, request.Email, request.Email, ""), password)
            : Refusal(AccountErrors.EmailInUse));
        if (answer.ErrorMessage is null)
        {
            Remember(login, request.Password);
        }

        return answer;
    }

    /// <summary>Whether this password has been right before, so that it needn't be checked the slow way again.</summary>
    internal bool Remembers(SignInRequest request) =>
        _rightPasswords.TryGetValue(LoginPath(PasswordProvider, request.Email ?? ""), out byte[]? digest)
        && CryptographicOperations.FixedTimeEquals(digest, DigestInMemory(request.Password ?? ""));

    internal async Task<SignInAnswer> SignIn(SignInRequest request) =>
        request.ProviderId is null or PasswordProvider ? SignInByPassword(request)
        : await _providers.Find(request) is { } person ? SignInAs(person)
        : Refusal(AccountErrors.InvalidCredential);

    internal SignInAnswer Refresh(string? refreshToken) =>
        _store.Read(documents =>
            refreshToken?.Split('.') is [var uid, _]
            && documents.Find<Account>(Account.PathOf(uid)) is { } account
            && account.Sessions.Contains(Digest(refreshToken))
                ? Welcome(account) with { RefreshToken = refreshToken }
                : Refusal(AccountErrors.SessionEnded));

    /// <summary>Lets the user sign in with one more provider.</summary>
    internal async Task<SignInAnswer> Link(string uid, SignInRequest request) =>
        await _providers.Find(request) is { } person
            ? _store.Run(documents => Link(documents, uid, person))
            : Refusal(AccountErrors.InvalidCredential);

    /// <summary>The user whom this provider knows by this id, if they have signed in here.</summary>
    internal static string? FindUser(DocumentSet documents, string providerId, string personId) =>
        documents.Find<Login>(LoginPath(providerId, personId))?.Uid;

    internal static SignInAnswer ChangeProfile(DocumentSet documents, string uid, ProfileRequest request)
    {
        if (request.DisplayName?.Length > Account.LongestText || request.PhotoUrl?.Length > Account.LongestText)
        {
            throw new BadCallException("The profile is too long.");
        }

        var account = documents.Get<Account>(Account.PathOf(uid));
        account = account with
        {
            DisplayName = request.DisplayName ?? account.DisplayName,
            PhotoUrl = request.PhotoUrl ?? account.PhotoUrl,
        };
        documents.Set(Account.PathOf(uid), account);
        return Describe(account);
    }

    internal static SignInAnswer Describe(Account account) => new()
    {
        Uid = account.Uid,
        DisplayName = account.DisplayName,
        PhotoUrl = account.PhotoUrl,
        Providers = account.Providers,
    };

    private static SignInAnswer Link(DocumentSet documents, string uid, Provider provider)
    {
        var account = documents.Get<Account>(Account.PathOf(uid));
        string path = LoginPath(provider.ProviderId, provider.UserId);
        var owner = documents.Find<Login>(path);
        if (owner is not null && owner.Uid != uid)
        {
            return Refusal(AccountErrors.CredentialInUse);
        }

        if (owner is null && account.Providers.Any(known => known.ProviderId == provider.ProviderId))
        {
            return Refusal(AccountErrors.ProviderAlreadyLinked);
        }

        if (owner is null)
        {
            account = account with { Providers = [.. account.Providers, provider] };
            documents.Set(path, new Login(uid));
            documents.Set(Account.PathOf(uid), account);
        }

        return Describe(account);
    }

    private SignInAnswer SignInByPassword(SignInRequest request)
    {
        string path = LoginPath(PasswordProvider, request.Email ?? "");
        var login = _store.Read(documents => documents.Find<Login>(path));
        if (login is null)
        {
            return Refusal(AccountErrors.NoSuchUser);
        }

        string password = request.Password ?? "";
        if (!Remembers(request))
        {
            if (!login.Password!.Matches(password))
            {
                return Refusal(AccountErrors.WrongPassword);
            }

            Remember(path, password);
        }

        return _store.Run(documents => BeginSession(documents, documents.Get<Account>(Account.PathOf(login.Uid))));
    }

    private void Remember(string login, string password)
    {
        if (_rightPasswords.Count >= MostRemembered)
        {
            _rightPasswords.Clear();
        }

        _rightPasswords[login] = DigestInMemory(password);
    }

    private byte[] DigestInMemory(string password) => HMACSHA256.HashData(_key, Encoding.UTF8.GetBytes(password));

    private SignInAnswer SignInAs(Provider person)
    {
        string path = LoginPath(person.ProviderId, person.UserId);
        return _store.Run(documents => documents.Find<Login>(path) is { } login
            ? BeginSession(documents, documents.Get<Account>(Account.PathOf(login.Uid)))
            : Register(documents, path, person, null));
    }

    private SignInAnswer Register(DocumentSet documents, string loginPath, Provider provider, PasswordHash? password)
    {
        string uid = RandomNumberGenerator.GetString(Letters, UidLength);
        documents.Set(loginPath, new Login(uid, password));
        return BeginSession(documents, new Account(uid, "", "", [provider], []));
    }

    private SignInAnswer BeginSession(DocumentSet documents, Account account)
    {
        string refreshToken = $"{account.Uid}.{RandomNumberGenerator.GetHexString(64, true)}";
        account = account with { Sessions = [.. account.Sessions.TakeLast(SessionsKept - 1), Digest(refreshToken)] };
        documents.Set(Account.PathOf(account.Uid), account);
        return Welcome(account) with { RefreshToken = refreshToken };
    }

    private SignInAnswer Welcome(Account account)
    {
        (string token, var expiresAt) = _tokens.Create(account.Uid);
        return Describe(account) with { IdToken = token, ExpiresAt = expiresAt.ToUnixTimeMilliseconds() };
    }

    private static SignInAnswer Refusal(string message) => new() { ErrorMessage = message };

    private static string LoginPath(string providerId, string secret) =>
        $"logins/{Digest($"{providerId}:{(providerId == PasswordProvider ? secret.Trim().ToLowerInvariant() : secret)}")}";

    private static string Digest(string secret) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));
}
