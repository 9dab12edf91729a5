/*
 * Loads the reward settings for the server's version from Firestore and offers them as one flat
 * list. Start doesn't wait for Load, so RewardsSettings stays empty until the document has
 * arrived, and remains so if it is missing or loading fails.
 */
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.LiveEvents;

/// <summary>Knows everything that events, offers and gifts can pay.</summary>
public interface IEventsService : IGameService
{
    IReadOnlyList<IRewardSettings> RewardsSettings { get; }
}

public sealed class EventsService(IFirestoreProvider firestoreProvider, GameLoop loop, Log log) : LiveEventsService, IEventsService
{
    public IReadOnlyList<IRewardSettings> RewardsSettings { get; private set; } = [];

    protected override void Start(string serverVersion) => _ = Load(serverVersion);

    // Nobody has to wait for gifts: without them the game goes on.
    private async Task Load(string serverVersion)
    {
        try
        {
            if (await firestoreProvider.DefaultInstance.Get<Rewards>($"servers/{serverVersion}/settings/rewards") is { } rewards)
            {
                RewardsSettings = [.. rewards.All()];
            }
            else
            {
                log.Error("Failed to get Events Rewards settings.");
            }
        }
        catch (Exception problem)
        {
            loop.Report(problem);
        }

        // Reached after success, a missing document and an exception alike; otherwise whoever
        // awaits WhenReady would wait forever.
        BeReady();
    }
}
