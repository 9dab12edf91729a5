using System.Net;
using System.Runtime.CompilerServices;

namespace HoardQuest.Game.Tests.Playing;

/// <summary>Leads requests past the computer's proxy, which doesn't know the servers that tests start here.</summary>
internal static class NoProxy
{
    [ModuleInitializer]
    internal static void Set() => HttpClient.DefaultProxy = new WebProxy();
}
