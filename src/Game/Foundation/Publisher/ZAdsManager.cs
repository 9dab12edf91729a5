namespace HoardQuest.Game.Foundation.Publisher;

public enum AdResult
{
    None = 0,
    Completed = 1,
    Skipped = 2,
    Failed = 3,
}

/// <summary>How an ad ended. Only a completed one is worth a reward.</summary>
public sealed record AdManagerCallback(string ProviderId, string PlacementId, AdResult Result);

/// <summary>Someone who has ads to show.</summary>
public interface IAdProvider
{
    bool CanShow(string placementId);

    /// <summary>Shows an ad and calls back once, when it has ended.</summary>
    void ShowRewarded(string placementId, Action<AdManagerCallback> resultCallback);
}

/// <summary>Shows ads that are worth a reward, by whichever provider has one ready.</summary>
public sealed class ZAdsManager
{
    private readonly List<IAdProvider> _providers = [];

    public void Register(IAdProvider provider) => _providers.Add(provider);

    public bool IsAdReady(string? placementId) => Find(placementId) is not null;

    /// <summary>Shows an ad. If none is ready, the callback gets a failure at once.</summary>
    public void ShowRewarded(string placementId, Action<AdManagerCallback> resultCallback)
    {
        if (Find(placementId) is { } provider)
        {
            provider.ShowRewarded(placementId, resultCallback);
        }
        else
        {
            resultCallback(new AdManagerCallback("", placementId, AdResult.Failed));
        }
    }

    private IAdProvider? Find(string? placementId) =>
        string.IsNullOrEmpty(placementId) ? null : _providers.Find(provider => provider.CanShow(placementId));
}
