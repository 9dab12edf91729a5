/*
 * Keeps one icon among the village's live icons while the promise holds, and does nothing outside
 * the village. The subscription ends with the lifetime of the place.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.LiveEvents.Icons;
using R3;

namespace HoardQuest.Game.LiveEvents.GreatVillage;

/// <summary>An icon beside the village, while the next village will bring a present.</summary>
internal static class GreatVillageIcon
{
    private const int Rank = 2;

    public static void Fill(LiveIcons place, Container container)
    {
        if (!place.IsInVillage)
        {
            return;
        }

        LiveIcon? icon = null;
        container.Resolve<GreatVillageGameEventService>().IsPromised.Subscribe(isPromised =>
        {
            // The old icon goes first in any case, so a repeated true replaces it instead of
            // adding a second one.
            if (icon is not null)
            {
                place.Remove(icon);
            }

            icon = isPromised
                ? new LiveIcon(Pictures.EventGreatVillageIcon, static () => new GreatVillageGameEventWindow()) { Rank = Rank }
                : null;
            if (icon is not null)
            {
                place.AddEvent(icon);
            }
        }).AddTo(place.Lifetime);
    }
}
