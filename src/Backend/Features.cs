using HoardQuest.Backend.Accounts;
using HoardQuest.Backend.Calls;

namespace HoardQuest.Backend;

/// <summary>Everything that this server answers, feature by feature.</summary>
internal static class Features
{
    public static void Add(CallMap calls)
    {
        ServerRoute.Add(calls);
        AccountCalls.Add(calls);
    }
}
