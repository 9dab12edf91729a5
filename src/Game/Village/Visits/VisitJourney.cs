using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Clouds;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using R3;

namespace HoardQuest.Game.Village.Visits;

/// <summary>
/// Leads the player from the slot machine to another village and back, behind clouds. Whatever fails on the way, the player ends up at
/// the slot machine without clouds, and the events for the end of the visit are raised.
/// </summary>
public sealed class VisitJourney(
    Container container,
    ICloudsOverlayController clouds,
    IScreensStateHolder screens,
    IWindowManager windows,
    ISyncDataManager sync,
    GlobalEventsModel events,
    PictureStore pictures,
    GameLoop loop,
    Log log)
{
    private ICameraMovementController Camera => container.Resolve<ICameraMovementController>();

    /// <summary>
    /// Takes the player to the village to attack or raid. The task completes when the player can begin there, or is back because there is
    /// no village to show.
    /// </summary>
    /// <param name="type">What the player is going to do there.</param>
    /// <param name="isFake">Whether the visit comes from a fake outcome of the reels, which has a request of its own.</param>
    /// <param name="hidden">Called once the clouds hide the slot machine.</param>
    public async Task SetOut(VillageType type, bool isFake = false, Action? hidden = null)
    {
        await clouds.Show();
        hidden?.Invoke();
        if (!isFake)
        {
            windows.CloseAll();
        }

        if (!await Show(type, isFake))
        {
            await Return(type);
            return;
        }

        if (!isFake)
        {
            sync.SyncAll();
        }

        await LeadTo(ChunksSettings.PlayerVillage);
        await clouds.Hide();
    }

    /// <summary>Takes the player on to the village of a friend, to attack that one instead.</summary>
    public async Task Turn(EnemyVillage.Opponent friend)
    {
        await clouds.Show();
        if (await Show(VillageType.Attack, isFake: false, friend.Uid, friend.Key))
        {
            await clouds.Hide();
        }
        else
        {
            await Return(VillageType.Attack);
        }
    }

    /// <summary>Takes the player back to the slot machine, and tells that the visit is over.</summary>
    /// <param name="type">What the player has done.</param>
    /// <param name="arrived">Called when the player is there, still behind clouds.</param>
    public async Task GoHome(VillageType type, Action? arrived = null)
    {
        await Return(type, arrived);
        if (type == VillageType.Raid)
        {
            events.OnVillageRaidAfterFinished.OnNext(Unit.Default);
        }
    }

    // Sets the slot machine free again, also if there was no village to show.
    private async Task Return(VillageType type, Action? arrived = null)
    {
        await clouds.Show();
        await Show(VillageType.Building);
        Camera.SetLockTransaction(false);
        screens.SetCurrentState(ScreenState.SlotOrDefault);
        await LeadTo(ChunksSettings.SlotGame);
        arrived?.Invoke();
        if (type == VillageType.Attack)
        {
            await clouds.Hide();
            events.OnVillageAttackFinished.OnNext(Unit.Default);
            return;
        }

        events.OnVillageRaidFinishedBeforeClouds.OnNext(Unit.Default);
        await clouds.Hide();
        events.OnVillageRaidFinished.OnNext(Unit.Default);
    }

    // The clouds may have closed while the view was between two screens. It has to arrive first, since it ignores moves until then.
    private async Task LeadTo(string screen)
    {
        await Camera.Arrival();
        Camera.MoveToSectorByName(screen);
        await Camera.Arrival();
        await pictures.Arrival(loop);
    }

    private async Task<bool> Show(VillageType type, bool isFake = false, string uid = "", string key = "")
    {
        try
        {
            await container.Resolve<VillageController>().Init(type, isFake, uid, key);
            return true;
        }
        catch (InvalidOperationException problem)
        {
            log.Error(problem, $"[VisitJourney]: There is no village to show for {type}.");
        }
        catch (Exception problem)
        {
            loop.Report(problem);
        }

        return false;
    }
}
