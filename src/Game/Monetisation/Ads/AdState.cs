namespace HoardQuest.Game.Monetisation.Ads;

/// <summary>How far an ad has come.</summary>
public enum AdState
{
    /// <summary>None is running, and the last one has been paid.</summary>
    Finish = 1,

    Showing = 2,

    /// <summary>The server has paid, and the screen is about to come back.</summary>
    StartFinish = 3,

    Failed = 5,
}
