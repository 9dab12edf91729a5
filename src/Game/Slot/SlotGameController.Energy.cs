using HoardQuest.Engine.Drawing;

namespace HoardQuest.Game.Slot;

// What the player sees of his energy when there is too little of it, or more.
public partial class SlotGameController
{
    public void PlaySmokeEnergyAnimation(long energyToAdd, Action? callback = null, PictureId? iconTexture = null)
    {
        SyncBalances();
        callback?.Invoke();
    }

    private Task ShowWindowsOnEmptyEnergy()
    {
        _offersBlocker?.Deactivate();
        OfferEnergy();
        return Task.CompletedTask;
    }
}
