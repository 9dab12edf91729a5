using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.App;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Server;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>What the player sees of a spin's outcome, over the slot machine.</summary>
public sealed class OutcomeEffects : Node
{
    private const float BannerTime = 2.5f;
    private const float DimTime = 0.2f;

    private static readonly Color ShieldLight = new(0x7F, 0xD4, 0xFF);
    private static readonly Func<float, float> Pop = Easing.Of(Ease.BackOut);

    private readonly ColorRect _dim = new(Inks.Dim) { Anchor = Anchor.Stretch, Enabled = false };
    private readonly ShieldFlights _shields;
    private readonly SlotGameFxStudioController _studio = SlotGameFxStudioController.OfSlotMachine;
    [Inject] private readonly IPlayerController _player = null!;
    [Inject] private readonly ISyncDataManager _sync = null!;
    [Inject] private readonly IAnalyticsController _analytics = null!;

    /// <param name="machine">What it all happens to.</param>
    /// <param name="coinCounter">Where coins fly to.</param>
    /// <param name="shieldIndicator">Where the next shield belongs.</param>
    public OutcomeEffects(SlotGameSkin machine, Func<Node> coinCounter, Func<Node> shieldIndicator)
    {
        Anchor = Anchor.Stretch;
        Children =
        [
            _dim,
            ShieldFx = new Node { Place = (0, 276, 1080, 1080), Scale = 0, Enabled = false, Children = [new Spinner(Pictures.FxRays) { Anchor = Anchor.Stretch, DegreesPerSecond = 15, Color = ShieldLight }] },
            _shields = new ShieldFlights { Target = shieldIndicator },
            PanelThreeDomes = new PanelTreeDomesController(),
            EnergyAnimationViewController = new EnergyAnimationViewController { Bar = machine.EnergyBar },
            CoinWinEffect = new CoinWinEffect { Counter = coinCounter },
        ];
    }

    public PanelTreeDomesController PanelThreeDomes { get; }

    public EnergyAnimationViewController EnergyAnimationViewController { get; }

    public CoinWinEffect CoinWinEffect { get; }

    /// <summary>The light behind won shields.</summary>
    public Node ShieldFx { get; }

    /// <summary>Announces an outcome across the machine; what follows can be appended before the next frame.</summary>
    public Sequence ShowBanner(SlotGameFxType type)
    {
        PanelThreeDomes.Scale = 0;
        PanelThreeDomes.IconTexture = _studio.GetIconTexture(type);
        PanelThreeDomes.Enabled = true;
        _dim.Enabled = true;
        return Motions.Sequence()
            .Append(Motions.To(0, 1, BannerTime, scale => PanelThreeDomes.Scale = scale).SetEase(Grow))
            .Join(Motions.To(0, 1, DimTime, alpha => _dim.Alpha = alpha))
            .OwnedBy(this);
    }

    public void HideBanner()
    {
        PanelThreeDomes.Scale = 0;
        PanelThreeDomes.IconTexture = null;
        PanelThreeDomes.Enabled = _dim.Enabled = false;
    }

    /// <summary>Lets energy stream into the bar, then shows the balances as the server has them.</summary>
    /// <param name="energyToAdd">Only for the record: the energy itself comes from the server.</param>
    /// <param name="callback">Hears when the bar fills.</param>
    /// <param name="withIcon">Whether a wisp pours it from its lantern.</param>
    public void PlaySmokeEnergyAnimation(long energyToAdd, Action? callback = null, bool withIcon = false) =>
        EnergyAnimationViewController.StartAnimation(
            () =>
            {
                _sync.Sync(coins: true, energy: true, energyRestoringTime: true, duelTokens: true);
                Report(energyToAdd);
                _player.Model.RemainingTimeRestoreEnergy.Value = _player.Model.RemainingTimeRestoreEnergy.Value;
                callback?.Invoke();
            },
            withIcon);

    /// <summary>One won shield, on its way to the village or, if there is no place for it, into energy.</summary>
    /// <param name="realShieldToAdd">Shields that the village gets.</param>
    /// <param name="energyToAdd">Energy that it gets in their place.</param>
    /// <param name="delayTime">How long this one waits for those before it.</param>
    /// <param name="callback">Hears when everything about it is over.</param>
    /// <param name="id">The one with 1 is the last and takes the light with it.</param>
    public Sequence PlayGuardAnimation(int realShieldToAdd, int energyToAdd, float delayTime, Action? callback = null, int id = 0)
    {
        int number = (int)MathF.Round(delayTime / 0.3f);
        if (realShieldToAdd > 0)
        {
            var light = id == 1 ? Motions.To(() => ShieldFx.Scale, 0, 0.7f, scale => ShieldFx.Scale = scale) : null;
            return _shields.Fly(number, delayTime, light, () => _player.SetGuardValue(_player.Model.GuardAmount.CurrentValue + realShieldToAdd))
                .OnComplete(() => callback?.Invoke());
        }

        int stages = 2;
        return _shields.Melt(number, delayTime, () => PlaySmokeEnergyAnimation(energyToAdd, EndStage)).OnComplete(EndStage);

        void EndStage()
        {
            if (--stages == 0)
            {
                callback?.Invoke();
            }
        }
    }

    // Up in a moment, and then on slowly for as long as the banner stays.
    private static float Grow(float time) => time < 0.06f ? 0.92f * Pop(time / 0.06f) : 0.92f + (0.08f * (time - 0.06f) / 0.94f);

    private void Report(long energy)
    {
        if (energy > 0)
        {
            AnalyticsHelper.LogReceiveRewardGoodEvent(_analytics, energy, ZAnalyticsGoodsType.Energy, ZAnalyticsMovementReasonType.SlotSpinResult);
        }
        else if (energy < 0)
        {
            AnalyticsHelper.LogSpentGoodEvent(_analytics, energy, ZAnalyticsGoodsType.Energy, ZAnalyticsMovementReasonType.SlotSpinResult);
        }
    }
}
