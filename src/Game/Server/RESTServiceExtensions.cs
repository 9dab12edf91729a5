namespace HoardQuest.Game.Server;

public static class RESTServiceExtensions
{
    /// <summary>
    /// Lets the game change the balances itself until the server insists on its own again. Called before a request whose outcome the
    /// game adds: the server's document knows it earlier, and it would count twice.
    /// </summary>
    public static void HoldBalancesBack(this IRESTService restService)
    {
        if (restService.SyncData.CurrentValue is { force: true } last)
        {
            last.force = false;
        }
    }
}
