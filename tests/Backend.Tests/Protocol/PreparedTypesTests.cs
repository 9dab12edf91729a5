using System.Reflection;
using HoardQuest.Backend.Accounts;
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Storage;
using HoardQuest.Backend.TutorialPages;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Backend.Tests.Protocol;

public class PreparedTypesTests
{
    /// <summary>Where a record is named by whoever reads, writes, receives or sends it.</summary>
    private static readonly Type[] Gates =
        [typeof(WireJson), typeof(DocumentSet), typeof(CallMap), typeof(PlayerCalls), typeof(SignInAddresses), typeof(TutorialCalls)];

    /// <summary>A forgotten one still works, but is looked at and compiled while a player waits.</summary>
    [Fact]
    public void Whatever_is_stored_or_sent_has_its_json_code_from_the_build()
    {
        Type[] named =
        [
            .. GenericCalls(typeof(GameServer).Module).Where(static call => Gates.Contains(call.DeclaringType))
                .SelectMany(static call => call.GetGenericArguments()).Distinct(),
        ];

        Type[] forgotten = [.. named.Where(static type =>
            BackendJson.Default.GetTypeInfo(type) is null
            && ProtocolJson.Options.TypeInfoResolver!.GetTypeInfo(type, ProtocolJson.Options) is null)];

        Assert.Contains(typeof(PlayerState), named);
        Assert.Empty(forgotten);
    }

    /// <summary>
    /// All methods with type arguments that a module calls. They stand in a table of their own, whose number begins their tokens.
    /// </summary>
    private static IEnumerable<MethodBase> GenericCalls(Module module)
    {
        for (int token = 0x2B000001; ; token++)
        {
            MethodBase? call = null;
            try
            {
                call = module.ResolveMethod(token);
            }
            catch (ArgumentOutOfRangeException)
            {
                yield break;
            }
            catch (ArgumentException)
            {
                // Its type argument is one of its caller's, who is in the table, too.
            }

            if (call is not null)
            {
                yield return call;
            }
        }
    }
}
