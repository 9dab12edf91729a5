using HoardQuest.Backend.Storage;

namespace HoardQuest.Backend.Accounts;

/// <summary>The guests whose games go on under an account.</summary>
internal static class MovedGuests
{
    public static void Note(DocumentSet documents, string guest, string account) =>
        documents.Set(PathOf(guest), new Forwarding(account, LastSessionOf(documents, guest)));

    public static string? AccountOf(DocumentSet documents, string guest) => documents.Find<Forwarding>(PathOf(guest))?.Account;

    /// <summary>
    /// The id under which the game of a signed-in user is kept. A guest's calls may arrive after the game has moved to an account, and
    /// still belong to that game. Only signing in as a guest again begins a new one.
    /// </summary>
    public static string PlayerOf(DocumentSet documents, string uid) =>
        documents.Find<Forwarding>(PathOf(uid)) is { Session: { } session } moved && session == LastSessionOf(documents, uid)
            ? moved.Account
            : uid;

    private static string? LastSessionOf(DocumentSet documents, string uid) =>
        documents.Find<Account>(Account.PathOf(uid)) is { Sessions: [.., var last] } ? last : null;

    private static string PathOf(string guest) => $"moved/{guest}";
}

/// <summary>The account to which a guest's game has moved, and the guest's last sign-in before that.</summary>
internal sealed record Forwarding(string Account, string? Session = null);
