using HoardQuest.Backend.Calls;
using HoardQuest.Backend.LiveEvents;
using HoardQuest.Backend.Monetisation;

namespace HoardQuest.Backend.Players;

/// <summary>Gives the players who call what time has brought them: energy, a new day of the calendar, events.</summary>
internal static class PlayerClock
{
    public static void Add(CallMap calls) => calls.BeforeEachCall(Advance);

    private static void Advance(Call call)
    {
        if (Player.Find(call) is not { } player)
        {
            return;
        }

        EventSchedule.Advance(player);
        new OfferBook(player).Open();
        if (player.RestoreEnergy() | Calendar.Advance(player))
        {
            player.Save();
        }
    }
}
