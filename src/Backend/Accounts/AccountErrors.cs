namespace HoardQuest.Backend.Accounts;

/// <summary>Why the sign-in service refuses; the game looks for some of these texts.</summary>
internal static class AccountErrors
{
    public const string NoSuchUser =
        "There is no user record corresponding to this identifier. The user may have been deleted.";

    public const string CredentialInUse = "This credential is already associated with a different user account.";
    public const string ProviderAlreadyLinked = "User has already been linked to the given provider.";
    public const string EmailInUse = "The email address is already in use by another account.";
    public const string WrongPassword = "The password is invalid or the user does not have a password.";
    public const string InvalidCredential = "The supplied auth credential is malformed, has expired or is not currently supported.";
    public const string BadlyFormatted = "An email address and a password must be provided.";
    public const string SessionEnded = "The user's credential is no longer valid. The user must sign in again.";
}
