using HoardQuest.Engine.Injection;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>Binds the settings for how the wheel of fortune turns.</summary>
public static class WheelInstaller
{
    public static void Install(Container container) => container.Bind<WheelMotion>().FromInstance(new WheelMotion());
}
