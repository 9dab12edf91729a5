using HoardQuest.Game.Foundation.Async;
using R3;

namespace HoardQuest.Game.Campaign;

/// <summary>Tells the campaign map how the player came there, and the village how they left the map.</summary>
public sealed class CampaignStateHolder
{
    public CampaignExitState State { get; set; }

    public ReactiveProperty<EnterPoint> EnterPoint { get; } = new AlwaysNotifying<EnterPoint>(Campaign.EnterPoint.ReadyToExit);

    /// <summary>What the chest of a new village brings.</summary>
    public int Energy { get; set; }
}

public enum CampaignExitState
{
    Default = 0,

    /// <summary>A city was conquered on the last visit.</summary>
    CityCaptured = 1,
}

public enum EnterPoint
{
    ReadyToExit = 0,
    UserEnter = 1,

    /// <summary>A spin has won an attack. The player has to make it before going home.</summary>
    SlotEnter = 2,
}
