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
    /// <summary>The classes whose generic methods read, write, receive or send records.</summary>
    private static readonly Type[] Gates =
        [typeof(WireJson), typeof(DocumentSet), typeof(CallMap), typeof(PlayerCalls), typeof(SignInAddresses), typeof(TutorialCalls)];

    /// <summary>A type without JSON code from the build still works, but its code is made by reflection while a player waits.</summary>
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
    /// All methods with type arguments that a module calls. They stand in the module's MethodSpec table, whose tokens begin with 0x2B.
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
                // A generic method passes on its own type parameter. The calls to that method name the real type.
            }

            if (call is not null)
            {
                yield return call;
            }
        }
    }
}
