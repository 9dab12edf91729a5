namespace HoardQuest.Backend.Accounts;

/// <summary>A user of the sign-in service, with every way in.</summary>
internal sealed record Account(
    string Uid,
    string DisplayName,
    string PhotoUrl,
    IReadOnlyList<Provider> Providers,
    IReadOnlyList<string> Sessions)
{
    /// <summary>No name, e-mail address or picture's address that is meant seriously has more letters.</summary>
    public const int LongestText = 2000;

    public static string PathOf(string uid) => $"accounts/{uid}";
}

/// <summary>Leads from an e-mail address, or from a person's id at a provider, to the account that it opens.</summary>
internal sealed record Login(string Uid, PasswordHash? Password = null);

/// <summary>Signs the ID tokens of this database.</summary>
internal sealed record SigningKey(byte[] Key);
