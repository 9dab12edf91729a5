using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Slot.Bets;
using HoardQuest.Game.Slot.Windows;

namespace HoardQuest.Game.Slot;

/// <summary>Binds what the slot machine is made of.</summary>
public static class SlotInstaller
{
    public static void Install(Container container)
    {
        container.Bind<SlotMachineLook>().FromInstance(new SlotMachineLook());
        container.Bind<BetButtons>().ToSelf();
        container.Resolve<WindowManager>().RegisterWindow<ZeroEnergyRewardWindow>();
    }
}
