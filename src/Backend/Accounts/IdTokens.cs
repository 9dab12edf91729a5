using System.Buffers.Text;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using HoardQuest.Backend.Storage;

namespace HoardQuest.Backend.Accounts;

/// <summary>Makes and checks the tokens by which a call names its player. They stay good when the server starts again.</summary>
internal sealed class IdTokens(byte[] key, TimeProvider time, TimeSpan lifetime)
{
    private const string KeyPath = "secrets/idTokens";
    private const int KeyLength = 32;

    public static IdTokens Open(DocumentStore store, TimeProvider time, TimeSpan lifetime)
    {
        var key = store.Run(documents =>
        {
            if (FindKey(documents) is { } known)
            {
                return known;
            }

            SigningKey created = new(RandomNumberGenerator.GetBytes(KeyLength));
            documents.Set(KeyPath, created);
            return created;
        });
        return new IdTokens(key.Key, time, lifetime);
    }

    public (string Token, DateTimeOffset ExpiresAt) Create(string uid)
    {
        var expiresAt = time.GetUtcNow() + lifetime;
        string content = string.Create(CultureInfo.InvariantCulture, $"{uid}.{expiresAt.ToUnixTimeMilliseconds()}");
        return ($"{content}.{Sign(content)}", expiresAt);
    }

    public TokenReading Read(string? token)
    {
        int end = token?.LastIndexOf('.') ?? -1;
        if (end < 0 || !HasSignature(token![..end], token[(end + 1)..]))
        {
            return new TokenReading(null, null);
        }

        string[] parts = token[..end].Split('.');
        var expiresAt = DateTimeOffset.FromUnixTimeMilliseconds(long.Parse(parts[1], CultureInfo.InvariantCulture));
        return time.GetUtcNow() < expiresAt ? new TokenReading(parts[0], null) : new TokenReading(null, expiresAt);
    }

    // A damaged key must not keep everybody out. With a new one, each game gets a valid token at its next start.
    private static SigningKey? FindKey(DocumentSet documents)
    {
        try
        {
            return documents.Find<SigningKey>(KeyPath) is { Key.Length: KeyLength } key ? key : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private bool HasSignature(string content, string signature) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(Sign(content)), Encoding.UTF8.GetBytes(signature));

    private string Sign(string content) => Base64Url.EncodeToString(HMACSHA256.HashData(key, Encoding.UTF8.GetBytes(content)));
}

/// <summary>The player whom a token names, or when it expired; neither if the token isn't one of ours.</summary>
internal readonly record struct TokenReading(string? Uid, DateTimeOffset? ExpiredAt);
