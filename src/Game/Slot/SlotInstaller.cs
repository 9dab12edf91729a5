using HoardQuest.Engine.Injection;
using HoardQuest.Game.Slot.Bets;

namespace HoardQuest.Game.Slot;

/// <summary>Binds the look and the bets of the slot machine.</summary>
public static class SlotInstaller
{
    public static void Install(Container container)
    {
        container.Bind<SlotMachineLook>().FromInstance(new SlotMachineLook());
        container.Bind<BetButtons>().ToSelf();
    }
}
