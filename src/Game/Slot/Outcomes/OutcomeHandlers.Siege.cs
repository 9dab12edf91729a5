using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Touch;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Slot.Effects;

namespace HoardQuest.Game.Slot.Outcomes;

// A siege leads to the campaign map. While there is nothing to besiege, it brings a consolation instead.
public sealed partial class OutcomeHandlers
{
    private const float Breath = 0.5f;
    private const float TimeToReadSign = 0.5f;
    private const float SignShrinks = 2;

    [Inject] private readonly IWindowManagerExt _windows = null!;
    [Inject] private readonly CampaignEntrance _campaign = null!;

    private void Besiege(SlotValueResult result)
    {
        Announce(Texts.SlotSiege);
        bool opensMap = result.EnergyToAdd < 1;
        int energy = opensMap ? result.ReturnedEnergyFromTowerPrice : result.EnergyToAdd;
        HoldNextSpin();
        var show = Effects.ShowBanner(SlotGameFxType.CampaignFx);
        if (energy > 0)
        {
            show.InsertCall(TimeToReadSign, () => Effects.Add(new SiegeConsolation(energy, isTooEarly: !opensMap)));
            show.Call(() => Effects.PlaySmokeEnergyAnimation(energy, opensMap ? null : ReleaseNextSpin)).Wait(Breath);
            show.Append(opensMap ? Effects.SinkBanner(SignShrinks) : Effects.LeaveBanner());
        }
        else
        {
            _sync.SyncAll();
        }

        if (opensMap)
        {
            machine.DisableAutospin();
            OpenMap(show, result.ShowCampaignNotEnoughCities);
        }
    }

    // Nothing can be pressed until the map opens or a window says that there is no city to besiege. If energy flows into its bar first, the
    // sign makes room for it, but the machine stays in the dusk.
    private void OpenMap(Sequence show, bool hasNoCity)
    {
        var blocker = View.Add(new Blocker());
        if (!hasNoCity)
        {
            show.Call(StartCampaign);
            return;
        }

        show.Wait(Breath).Call(() =>
        {
            blocker.Destroy();
            OfferOtherThings().Forget();
        });
        show.Append(Effects.LeaveBanner());
    }

    private async Task OfferOtherThings()
    {
        using (_turns.TakeNow())
        {
            await _windows.Show(new CampaignCityNotFoundWindow(_container.Resolve<CampaignModel>().NoCitiesToAttackSale), _container)
                .Closed();
        }

        Effects.PlaySmokeEnergyAnimation(0, ReleaseNextSpin);
    }

    private void StartCampaign()
    {
        // The scene of the slot machine is about to end, and energy that still flies to its bar would never be counted.
        _sync.SyncAll();
        var campaign = _container.Resolve<CampaignModel>();
        campaign.SetAvailableAttacks(campaign.AvailableAttacks + 1);
        _campaign.Open(EnterPoint.SlotEnter);
        _windows.CloseAll();
    }
}
