using HoardQuest.Engine.Motion;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Slot.Effects;

namespace HoardQuest.Game.Slot.Outcomes;

// Won shields fly to their places one after the other; those that find none become energy.
public sealed partial class OutcomeHandlers
{
    /// <summary>Seconds more for the energy of spare shields if others have flown to their places first.</summary>
    private const float TimeToCount = 0.6f;

    private void RaiseShields(int shields, int energy)
    {
        int spare = Math.Max(0, _player.Model.GuardAmount.CurrentValue + shields - DefenceValueViewController.Most);
        int shown = shields - spare;
        int stages = 1;
        var show = Motions.Sequence().Append(Effects.ShineOnShields()).OwnedBy(View);
        for (int i = 0; i < shown; i++)
        {
            show.Join(Effects.PlayGuardAnimation(realShieldToAdd: 1, energyToAdd: 0, OutcomeEffects.ShieldsApart * i, id: shields - i));
        }

        if (spare > 0)
        {
            stages++;
            show.Join(Effects.PlayGuardAnimation(
                realShieldToAdd: 0, energyToAdd: spare, OutcomeEffects.ShieldsApart * shown, EndStage, won: energy));
            show.Wait(shown > 0 ? TimeToCount : 0);
        }

        HoldNextSpin();
        show.Wait(0.5f).Call(EndStage);

        void EndStage()
        {
            if (--stages > 0)
            {
                return;
            }

            Effects.EndShine();
            _sync.SyncAll();
            ReleaseNextSpin();
        }
    }
}
