using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.TutorialPages.Campaign;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village;

namespace HoardQuest.Game.Campaign;

/// <summary>Leads the player home, where a new village may wait.</summary>
public sealed class WayHome(
    CampaignHud hud, CampaignModel model, CampaignStateHolder state, VillageModel village, CampaignRequests requests,
    CampaignEntrance entrance, ITutorialManager tutorials)
{
    /// <summary>The player is kept on the map only while there is an attack to make.</summary>
    public bool IsOpen => state.EnterPoint.Value == EnterPoint.ReadyToExit
        || model.AvailableAttacks == 0
        || !model.Cities.Any(city => city.CanBeAttacked(village));

    /// <summary>Whether the player has taken a city on this visit. A new village waits at home then.</summary>
    public bool HasTakenCity { get; set; }

    public void Show()
    {
        bool mayGo = IsOpen && !hud.CollectAnimation.CollectionStart;
        hud.ButtonToMap.Call(mayGo && !tutorials.IsPageFinished(RiotTutorialPage.TutorialPageKey));
        if (mayGo)
        {
            hud.ButtonToMap.Play();
        }
        else
        {
            hud.ButtonToMap.Stop();
        }
    }

    public void Leave()
    {
        if (hud.CollectAnimation.CollectionStart || requests.IsWaiting)
        {
            return;
        }

        requests.TellNews();
        if (!IsOpen)
        {
            hud.MessageView.Show(Texts.CampaignAttackMessage);
            return;
        }

        state.State = HasTakenCity ? CampaignExitState.CityCaptured : CampaignExitState.Default;
        state.EnterPoint.Value = EnterPoint.ReadyToExit;
        entrance.GoHome();
    }
}
