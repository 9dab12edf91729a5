using HoardQuest.Engine.Injection;

namespace HoardQuest.Game.Duel;

/// <summary>Says who remembers a duel between its scene and the slot machine.</summary>
public static class DuelInstaller
{
    public static void Install(Container container)
    {
        container.Bind<DuelStateHolder>().ToSelf();
        container.Bind<FirstStartDuelStateHolder>().ToSelf();
    }
}
