/*
 * Makes the tutorial pages that belong to a scene, chosen by the scene's name. A scene without
 * lessons gets an empty list and not null, so callers can go through the result without a check. A
 * page decides by itself whether it is due; its place in the list only matters against others that
 * are due at the same time.
 */
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Duel;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.TutorialPages.Campaign;
using HoardQuest.Game.TutorialPages.Collections;
using HoardQuest.Game.TutorialPages.Duel;
using HoardQuest.Game.TutorialPages.Slot;
using HoardQuest.Game.TutorialPages.Village;
using HoardQuest.Game.Tutorials;

namespace HoardQuest.Game.TutorialPages;

/// <summary>
/// The pages of the tutorial by the scene that they explain. If several are due, the first in this order begins. None begins while the
/// tutorial is blocked, so <see cref="TutorialManager.TutorialKeysDescending"/> doesn't matter here.
/// </summary>
internal static class AllLessons
{
    /// <summary>
    /// Each call makes new pages. They come from the scene's own container, which fills their
    /// injected fields, such as the map's controller in the campaign pages; a page therefore has to
    /// stand under a scene whose container knows what it needs.
    /// </summary>
    public static List<Lesson> CreateFor(SceneControllerBase scene)
    {
        var container = scene.Container;
        // The three siege pages need no help from the order, as each checks that the one before it
        // is over. The riot is different: it stands before Campaign2TutorialPage and wins if both
        // are due. RiotTutorialPage then keeps the player on the map until the lesson about taxes
        // is over too.
        return scene.Name switch
        {
            SceneLoader.MainSceneName =>
            [
                container.Create<VillageBuildingUiTutorialPage>(),
                container.Create<SwipeToSlotMachineTutorialPage>(),
                container.Create<SpinUntilAttack1TutorialPage>(),
                container.Create<AttackTutorialPage>(),
                container.Create<SpinUntilRaidTutorialPage>(),
                container.Create<RaidTutorialPage>(),
                container.Create<BetXTutorialPage>(),
                container.Create<FacebookConnectRewardsTutorialPage>(),
                container.Create<SpinUntilCampaignTutorialPage>(),
                container.Create<SpinUntilCampaign1TutorialPage>(),
                container.Create<SpinUntilCampaign2TutorialPage>(),
                container.Create<SpinUntilRiotTutorialPage>(),
                container.Create<SpinUntilAutoSpinTutorialPage>(),
                container.Create<UnlockCollectionsTutorialPage>(),
                container.Create<CollectionsTutorialPage>(),
                container.Create<SpinUntilDuelTutorialPage>(),
                container.Create<DuelStartTutorialPage>(),
                container.Create<UnlockPetTutorialPage>(),
                container.Create<PetTutorialPage>(),
            ],
            CampaignSceneController.SceneName =>
            [
                container.Create<CampaignTutorialPage>(),
                container.Create<Campaign1TutorialPage>(),
                container.Create<RiotTutorialPage>(),
                container.Create<Campaign2TutorialPage>(),
            ],
            DuelSceneController.SceneName => [container.Create<DuelTutorialPage>()],
            _ => [],
        };
    }
}
