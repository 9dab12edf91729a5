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
        container.Bind<SlotMachineSettings>().FromInstance(new SlotMachineSettings());
        container.Bind<BetButtons>().ToSelf();
        RegisterWindows(container.Resolve<WindowManager>());
    }

    private static void RegisterWindows(WindowManager windows)
    {
        windows.RegisterWindow<NewShopWindow>();
        windows.RegisterWindow<DuelHintWindow>();
        windows.RegisterWindow<DuelSoonWindow>();
    }
}
