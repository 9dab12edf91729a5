using HoardQuest.Backend.Storage;

namespace HoardQuest.Backend.Accounts;

/// <summary>The guests whose games go on under an account.</summary>
internal static class MovedGuests
{
    public static void Note(DocumentSet documents, string guest, string account) =>
        documents.Set(PathOf(guest), new Forwarding(account, LastSessionOf(documents, guest)));

    public static string? AccountOf(DocumentSet documents, string guest) => documents.Find<Forwarding>(PathOf(guest))?.Account;

    /// <summary>
    /// Whose game somebody plays. What a guest has asked for may arrive after his game has moved, and is meant for it all the same;
    /// only when he signs in as a guest again does he begin a new one.
    /// </summary>
    public static string PlayerOf(DocumentSet documents, string uid) =>
        documents.Find<Forwarding>(PathOf(uid)) is { Session: { } session } moved && session == LastSessionOf(documents, uid)
            ? moved.Account
            : uid;

    private static string? LastSessionOf(DocumentSet documents, string uid) =>
        documents.Find<Account>(Account.PathOf(uid)) is { Sessions: [.., var last] } ? last : null;

    private static string PathOf(string guest) => $"moved/{guest}";
}

/// <summary>The account under which a guest has gone on, and the sign-in that he did so with.</summary>
internal sealed record Forwarding(string Account, string? Session = null);
