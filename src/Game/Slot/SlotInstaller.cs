using HoardQuest.Engine.Injection;
using HoardQuest.Game.Slot.Bets;

namespace HoardQuest.Game.Slot;

/// <summary>Binds what the slot machine is made of.</summary>
public static class SlotInstaller
{
    public static void Install(Container container)
    {
        container.Bind<SlotMachineLook>().FromInstance(new SlotMachineLook());
        container.Bind<BetButtons>().ToSelf();
    }
}
