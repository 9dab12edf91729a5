namespace HoardQuest.Game.Foundation.Startup;

public static class GameServiceExtensions
{
    /// <summary>Done when the service is ready; at once if it is.</summary>
    public static Task WhenReady(this IGameService service)
    {
        if (service.IsReady)
        {
            return Task.CompletedTask;
        }

        TaskCompletionSource ready = new();
        service.ReadyEvent += _ => ready.TrySetResult();
        return ready.Task;
    }
}
