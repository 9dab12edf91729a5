using System.Globalization;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.TutorialPages.Campaign;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.Campaign;

namespace HoardQuest.Game.Campaign;

/// <summary>Shows how cities rise, reminds the player of them, and puts them down.</summary>
public sealed class Riots(
    MapItemsController map, CampaignHud hud, EnemyUnitsController rivals, CampaignModel model, CampaignRequests requests, NextSteps steps,
    ITutorialManager tutorials, IAudioManager audio, Preferences preferences, GameLoop loop)
{
    private const float TorchAfter = 0.8f;
    private const string RiotReminderKey = "riot_reminder";

    private int _risings;

    /// <summary>A rival has stirred up the city: first the rival is seen, then the city burns, and then the torch appears.</summary>
    public void Rise(CityView city)
    {
        _risings++;
        city.VisualAttackState(true);
        rivals.Rebelion(city, () =>
        {
            city.VisualAttackState(false);
            if (--_risings == 0)
            {
                audio.PlaySound(Sounds.RiotBegins);
            }

            loop.Motions.Wait(TorchAfter, steps.Show).OwnedBy(hud);
        });
    }

    public async Task Defeat(int cityId)
    {
        if (steps.CanAttack)
        {
            hud.MessageView.Hide();
            var answer = requests.Defeat(cityId);
            steps.Show();
            await answer;
            steps.Show();
        }
    }

    /// <summary>Tells of a riot, once a day, unless a lesson begins now.</summary>
    public void Remind()
    {
        // The lesson on riots needs an attack in hand, and the one on taxes a city that pays them.
        if ((model.AvailableAttacks > 0 && !tutorials.IsPageFinished(RiotTutorialPage.TutorialPageKey))
            || (map.Cities.Any(static city => city.Model.State == CityState.Player)
                && !tutorials.IsPageFinished(Campaign2TutorialPage.TutorialPageKey)))
        {
            return;
        }

        var now = loop.RealTime.GetUtcNow();
        bool isDue = !DateTimeOffset.TryParse(preferences.GetString(RiotReminderKey), CultureInfo.InvariantCulture, out var last)
            || (now - last).Duration() >= TimeSpan.FromDays(1);
        if (isDue && map.Cities.FirstOrDefault(static city => city.Model.State == CityState.Resistance) is { } city)
        {
            preferences.SetString(RiotReminderKey, now.ToString("O", CultureInfo.InvariantCulture));
            preferences.Save().Forget();
            hud.MessageView.Show(
                Texts.CampaignRiot,
                () => hud.ReminderFinder.Enabled = hud.ButtonResist.Enabled && !tutorials.TutorialIsActive,
                city);
        }
    }
}
