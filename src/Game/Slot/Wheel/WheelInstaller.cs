using HoardQuest.Engine.Injection;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>Binds what the wheel of fortune is made of.</summary>
public static class WheelInstaller
{
    public static void Install(Container container) => container.Bind<WheelMotion>().FromInstance(new WheelMotion());
}
