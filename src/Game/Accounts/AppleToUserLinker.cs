/*
 * Adds a provider's new credentials to the account that is signed in, and turns a refusal, a
 * network failure or a cancellation into a LoginResult.
 */
using HoardQuest.Game.Server.Cloud;

namespace HoardQuest.Game.Accounts;

/// <summary>Links the current account with one more provider.</summary>
public sealed class AppleToUserLinker(CloudAuth auth)
{
    /// <summary>
    /// Compared by exact case with part of the service's message. With any other wording the
    /// refusal counts as FailedLinking, not as UserExists.
    /// </summary>
    private const string AlreadyLinkedWithDifferentAccountError = "This credential is already associated with a different user account";

    public async Task<LoginResult> Link(ILoginData data)
    {
        try
        {
            await data.Link(auth);
            return new LoginResult(true);
        }
        catch (CloudAuthException refusal) when (refusal.Message.Contains(AlreadyLinkedWithDifferentAccountError, StringComparison.Ordinal))
        {
            return new LoginResult(false, LoginErrorCode.UserExists);
        }
        catch (Exception problem) when (problem is CloudAuthException or HttpRequestException or OperationCanceledException)
        {
            return new LoginResult(false, LoginErrorCode.FailedLinking);
        }
    }
}
