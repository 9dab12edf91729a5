using HoardQuest.Backend.Calls;

namespace HoardQuest.Backend.Accounts;

/// <summary>What a signed-in user can do with the account itself.</summary>
internal static class AccountCalls
{
    public static void Add(CallMap calls)
    {
        calls.Get("accounts/me", call => AccountService.Describe(call.Documents.Get<Account>(Account.PathOf(call.PlayerId))));
        calls.Post<ProfileRequest>(
            "accounts/profile",
            (call, request) => AccountService.ChangeProfile(call.Documents, call.PlayerId, request));
    }
}
