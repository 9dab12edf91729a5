using HoardQuest.Backend.Calls;

namespace HoardQuest.Backend.Players;

/// <summary>Gives the players who call the energy that time has brought them.</summary>
internal static class EnergyClock
{
    public static void Add(CallMap calls) => calls.BeforeEachCall(Advance);

    private static void Advance(Call call)
    {
        if (Player.Find(call) is { } player && player.RestoreEnergy())
        {
            player.Save();
        }
    }
}
