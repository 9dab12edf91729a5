/*
 * Toggles the raid pits of the village on show: if there are any, all are removed, otherwise one
 * is added at each pit place. A click on a pit runs Dig, which plays a fixed find without asking a
 * server.
 */
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Village.Raid;

namespace HoardQuest.Game.Village.Sandbox;

/// <summary>Shows or removes the pits of a raid, which can be dug again and again.</summary>
public sealed class PitsController(VillageContainer villageContainer) : IEventListener<TogglePitsEvent>
{
    public void ReceiveEvent(TogglePitsEvent eventData)
    {
        if (villageContainer.Village is not { } village)
        {
            return;
        }

        // Copied before the loop, because destroying pits changes the tree that was searched. The
        // count also decides below whether new ones are added.
        RaidPitView[] shown = [.. village.FindAll<RaidPitView>()];
        foreach (var pit in shown)
        {
            pit.Destroy();
        }

        foreach (var (id, place) in (shown.Length > 0 ? [] : village.PitWorldTransforms).Index())
        {
            var pit = place.Add(new RaidPitView(id) { Anchor = Anchor.Stretch });
            pit.OnClickedEvent += () => Dig(pit).Forget();
        }
    }

    private static async Task Dig(RaidPitView pit)
    {
        pit.ShowsHand = false;
        DigFind find = new(Coins: 999_999_999, Chest: null, ByPet: false);
        await pit.Dig(find, quick: false);
        pit.ShowCoins(find.Coins);
    }
}
