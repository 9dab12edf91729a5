using HoardQuest.Engine.Drawing;

namespace HoardQuest.Game.Slot;

/// <summary>The slot machine, as others may handle it.</summary>
public interface ISlotGameController
{
    /// <summary>Ends automatic spinning; true once the machine stands still and waits for nothing.</summary>
    bool DisableAutospin();

    /// <summary>Lets energy stream into the bar, then shows the balances as the server has them.</summary>
    void PlaySmokeEnergyAnimation(long energy, Action? ended = null, PictureId? icon = null);
}
