/*
 * Turns the matched value of a finished spin into a payment, an effect or a journey. Play chooses
 * one branch. Coins are booked at once, while energy and visits first set the model's IsWaiting
 * and clear it only later, from a callback. A visit runs from Visit through the banner to SetOut,
 * which clears IsWaiting itself only when the journey throws. Whoever adds a path that holds the
 * next spin must also give it a way to release it.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.RateUs;
using HoardQuest.Game.Slot.Effects;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Slot;
using static HoardQuest.Game.Slot.SlotGameModel;

namespace HoardQuest.Game.Slot.Outcomes;

/// <summary>
/// Plays out what a spin has brought, once the reels stand. The next spin waits for an outcome that leads the player away or takes time to
/// watch.
/// </summary>
public sealed partial class OutcomeHandlers(SlotGameController machine)
{
    /// <summary>
    /// Runs after the smoke animation has called back, so the machine is held a little longer than
    /// the animation lasts.
    /// </summary>
    private const float EnergyPause = 0.3f;

    private static readonly TimeSpan TimeToSeeWin = TimeSpan.FromSeconds(3);

    [Inject] private readonly SlotGameModel _model = null!;
    [Inject] private readonly IPlayerController _player = null!;
    [Inject] private readonly ISyncDataManager _sync = null!;
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly IAnalyticsController _analytics = null!;
    [Inject] private readonly ITutorialManager _tutorials = null!;
    [Inject] private readonly IRateUsController _rateUs = null!;
    [Inject] private readonly Turns _turns = null!;
    [Inject] private readonly Container _container = null!;
    [Inject] private readonly GameLoop _loop = null!;
    [Inject] private readonly Log _log = null!;

    /// <summary>
    /// This class is no node, so it takes its motions from the loop and has to name their owner
    /// itself.
    /// </summary>
    private Motions Motions => _loop.Motions;

    private SlotGameView View => machine.View;

    private OutcomeEffects Effects => machine.View.Effects;

    public void Play(SlotValueResult result)
    {
        switch (result.MatchValue)
        {
            case SlotType.Coins or SlotType.Chest
                or SlotType.SingleCoin or SlotType.DoubleCoins or SlotType.SingleChest or SlotType.DoubleChest:
                PayCoins(result);
                break;
            case SlotType.Energy:
                PourEnergy(result.EnergyToAdd);
                break;
            case SlotType.Defence:
                RaiseShields(result.ShieldToAdd, result.EnergyToAdd);
                break;
            case SlotType.Campaign:
                Besiege(result);
                break;
            // Real and fake share a branch, and the comparison tells them apart: FakeAttack
            // becomes Visit(Attack, true).
            case SlotType.Attack or SlotType.FakeAttack:
                Visit(VillageType.Attack, result.MatchValue == SlotType.FakeAttack);
                break;
            case SlotType.Raid or SlotType.FakeRaid:
                Visit(VillageType.Raid, result.MatchValue == SlotType.FakeRaid);
                break;
            case SlotType.Duel:
                BringDuelTokens();
                break;
            // Takes every value without a case above, such as Bonus. Nothing is paid here.
            default:
                // The server may have booked a spin even if its response never came.
                _sync.SyncAll();
                break;
        }
    }

    private void PayCoins(SlotValueResult result)
    {
        // Has to be read before SetCoinsValue, or the difference below would come out as zero.
        long before = _player.Model.MoneyAmount.CurrentValue;
        _player.SetCoinsValue(before + result.CoinsToAdd);
        // What the player's model really gained, not what the result promised. From 1,000 with 500
        // to add, won is 500; had the model kept only 1,200, it would be 200. Display, analytics
        // and effect all use this number.
        long won = _player.Model.MoneyAmount.CurrentValue - before;
        _model.CurrentSlotWinCoins.Value = won;
        AnalyticsHelper.LogReceiveRewardGoodEvent(_analytics, won, ZAnalyticsGoodsType.Coins, ZAnalyticsMovementReasonType.SlotSpinResult);
        Effects.CoinWinEffect.Play(result, won, _model.CurrentRate.Value.BetValue);

        // The calendar or an offer may be due right after this spin, and would cover the win.
        _turns.Rest(TimeToSeeWin, Turn.Calendar);
        _audio.PlaySound(Sounds.SlotgameCoindrops);
        _sync.SyncAll();
    }

    private void PourEnergy(int energy)
    {
        HoldNextSpin();
        AnalyticsHelper.LogReceiveRewardGoodEvent(
            _analytics, energy, ZAnalyticsGoodsType.Energy, ZAnalyticsMovementReasonType.SlotSpinResult);
        // The release hangs on two steps: the animation calls back, and then the pause runs out.
        // If either were dropped, IsWaiting would stay set.
        Effects.PlaySmokeEnergyAnimation(0, () => Motions.Wait(EnergyPause, ReleaseNextSpin).OwnedBy(View), withIcon: true, won: energy);
    }

    // Clouds come down when the banner has been read, and the end of the visit sets the machine free.
    private void Visit(VillageType type, bool isFake)
    {
        // The order counts: CheckToShowAfterRaid is reached only by a real raid, not by attacks or
        // fakes.
        if (type == VillageType.Raid && !isFake && _rateUs.CheckToShowAfterRaid())
        {
            // After this raid the player is asked to rate the game.
            machine.DisableAutospin();
        }

        HoldNextSpin();
        Announce(type == VillageType.Raid ? Texts.SlotRaid : Texts.SlotAttak);
        // Null for a fake visit, and also for a real one when the container has no enemy model, so
        // the banner has to cope with null.
        var victim = isFake ? null : type == VillageType.Raid ? Find<RaidEnemyModel>() : Find<AttackEnemyModel>();
        Effects.ShowBanner(
                type == VillageType.Raid ? SlotGameFxType.RaidFx : SlotGameFxType.AttackFx, victim, _model.CurrentRate.Value.BetValue)
            .OnComplete(() => SetOut(type, isFake).Forget());
    }

    /// <summary>
    /// Starts from the banner's completion callback, which can't await it; hence Forget there and
    /// the handling of errors here.
    /// </summary>
    private async Task SetOut(VillageType type, bool isFake)
    {
        try
        {
            // HideBanner is handed over rather than called, so the banner stays up until the
            // journey calls it.
            await _container.Create<VisitJourney>().SetOut(type, isFake, hidden: Effects.HideBanner);
        }
        catch
        {
            // A journey that failed has no end of a visit to free the machine, so it is freed
            // here. The error is thrown on and not swallowed.
            ReleaseNextSpin();
            throw;
        }
    }

    private EnemyModel? Find<TEnemy>()
        where TEnemy : EnemyModel => _container.TryResolve<TEnemy>(out var enemy) ? enemy : null;

    private void Announce(TextKey title) => View.CurrentWinCoins.SetKey(title);

    /// <summary>
    /// The kind of wait is chosen at the moment of the call; a tutorial that starts or ends later
    /// doesn't change it. Call this before the animation starts. ReleaseNextSpin ends either kind.
    /// </summary>
    private void HoldNextSpin() => _model.IsWaiting.Value = _tutorials.TutorialIsActive ? WaitingType.Terminate : WaitingType.Delay;

    private void ReleaseNextSpin() => _model.IsWaiting.Value = WaitingType.None;
}
