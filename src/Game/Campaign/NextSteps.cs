/*
 * Recomputes in one pass which cities and buttons call for the player, from the attacks left,
 * running requests and lessons. Begin subscribes Show to changes of attacks and lessons, and
 * Dispose undoes that. Changes in requests raise no event here, so other classes call Show
 * themselves around them.
 */
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Campaign;

namespace HoardQuest.Game.Campaign;

/// <summary>What the player can do next on the map. Its cities and buttons show it.</summary>
public sealed class NextSteps(
    MapItemsController map, CampaignHud hud, CampaignModel model, VillageModel village, CampaignRequests requests, WayHome wayHome,
    ITutorialManager tutorials) : IDisposable
{
    /// <summary>
    /// Stricter than HasAttack: while taxes are being collected the cities may still call, but no
    /// attack starts.
    /// </summary>
    public bool CanAttack => HasAttack && !hud.CollectAnimation.CollectionStart;

    private bool HasAttack => model.AvailableAttacks > 0 && !requests.IsBusy;

    public void Begin()
    {
        model.OnAttacksUpdatedEvent += OnAttacksChanged;
        tutorials.TutorialIsActiveChangeEvent += OnLessonChanged;
        Show();
    }

    public void Dispose()
    {
        model.OnAttacksUpdatedEvent -= OnAttacksChanged;
        tutorials.TutorialIsActiveChangeEvent -= OnLessonChanged;
    }

    public void Show()
    {
        hud.ShowAttacks(model.AvailableAttacks);
        foreach (var city in map.Cities)
        {
            // A lesson points at the city itself.
            city.Call(HasAttack, isMarked: HasAttack && city.Model.CanBeAttacked(village) && !tutorials.TutorialIsActive);
        }

        bool canCalm = model.AvailableAttacks > 0
            && map.Cities.Any(static city => city is { Model.State: CityState.Resistance, IsUnderFire: false });
        hud.ButtonResist.Enabled = canCalm;
        hud.ButtonResist.Call(canCalm);
        // This can only switch the finder off. Switching it on is left to the riot reminder.
        hud.ReminderFinder.Enabled &= canCalm;
        wayHome.Show();
    }

    private void OnAttacksChanged(int amount) => Show();

    private void OnLessonChanged(ITutorialManager manager, bool isActive) => Show();
}
