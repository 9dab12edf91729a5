namespace HoardQuest.Backend.Accounts;

/// <summary>A user of the sign-in service, with every way in.</summary>
internal sealed record Account(
    string Uid,
    string DisplayName,
    string PhotoUrl,
    IReadOnlyList<Provider> Providers,
    IReadOnlyList<string> Sessions)
{
    public static string PathOf(string uid) => $"accounts/{uid}";
}

/// <summary>Leads from an e-mail address or a provider's credential to the account it opens.</summary>
internal sealed record Login(string Uid, PasswordHash? Password = null);

/// <summary>Signs the ID tokens of this database.</summary>
internal sealed record SigningKey(byte[] Key);
