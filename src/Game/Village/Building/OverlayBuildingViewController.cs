/*
 * Keeps a building's stars, step buttons and hint in line with its model. Init binds the view to a
 * place and subscribes ShowRequiredButton to everything that can change the step; that method
 * picks the button and passes price and preview on through ShowPrice. Presses go through
 * OnButtonClick, where Hint.Enabled serves as the memory of the first press, and ChangeHintState
 * moves the hint and the buttons together. Init must run before any press, since the handlers read
 * _place and _payment.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Touch;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Protocol.Village;
using R3;

namespace HoardQuest.Game.Village.Building;

/// <summary>
/// The stars of a building, and the button for its next step. A first press on it shows what that step brings, a second one takes it.
/// </summary>
public sealed class OverlayBuildingViewController : Node
{
    private readonly StageStars _stars = new() { Y = -20 };
    private readonly CompositeDisposable _disposables = [];
    [Inject] private readonly Live<IPlayerModel> _playerModel = null!;
    [Inject] private readonly IWindowManagerExt _windowManager = null!;
    [Inject] private readonly Touches _touches = null!;
    [Inject] private readonly Container _container = null!;
    private HousePayment _payment = null!;
    private VillageModel _villageModel = null!;
    private HouseContainerController _place = null!;

    public OverlayBuildingViewController()
    {
        Children = [_stars, Hint, .. Steps];
        // The place is looked up at the press, not here, so Init can bind the view to another
        // building without wiring the buttons again.
        UpgradeButton.Clicked += () => OnButtonClick(() => _payment.PayWithCoins(_place.Controller));
        FixButton.Clicked += () => OnButtonClick(() => _payment.PayWithCoins(_place.Controller));
        UpgradeByAdsButton.Clicked += () => OnButtonClick(() => _payment.OfferAd(_place.Controller));
        FixByAdsButton.Clicked += () => OnButtonClick(() => _payment.OfferAd(_place.Controller));
        Hint.HintButton.Clicked += ShowHint;
    }

    public Node Stars => _stars;

    public StepButton UpgradeButton { get; } = new(Buttons.Green, Texts.BuildingsUpgratde);

    public StepButton FixButton { get; } = new(Buttons.Blue, Texts.WindowAdFixFix) { Tool = Pictures.IconHammer };

    public StepButton UpgradeByAdsButton { get; } = new(Buttons.Purple, Texts.BuildingsUpgratde, isFree: true);

    public StepButton FixByAdsButton { get; } = new(Buttons.Purple, Texts.WindowAdFixFix, isFree: true) { Tool = Pictures.IconHammer };

    public OverlayBuildingHintView Hint { get; } = new();

    private HouseModel Model => _place.Model;

    private IReadOnlyList<StepButton> Steps => [UpgradeButton, FixButton, UpgradeByAdsButton, FixByAdsButton];

    /// <summary>Belongs to this building from now on.</summary>
    public void Init(HouseContainerController place, VillageModel villageModel)
    {
        // Clear drops the subscriptions to the previous building but leaves the collection usable,
        // while Dispose in Destroyed ends it for good.
        _disposables.Clear();
        (_place, _villageModel) = (place, villageModel);
        _payment ??= _container.Create<HousePayment>();
        // The stars the building already has are set before subscribing, because
        // ShowRequiredButton shows them with pops: true and would make each of them pop.
        _stars.Show(Model.Stage.CurrentValue, pops: false);
        // The events carry no values: whichever fires, the handler reads the whole state anew.
        Observable.Merge(
                _playerModel.Value.MoneyAmount.AsUnitObservable(),
                Model.Stage.AsUnitObservable(),
                Model.Status.AsUnitObservable(),
                Model.UpgradeValue.AsUnitObservable(),
                Model.FixValue.AsUnitObservable(),
                Model.IsIconsChanged,
                villageModel.OnVillageUpdated.AsUnitObservable())
            .Subscribe(_ => ShowRequiredButton())
            .AddTo(_disposables);
        ChangeHintState(false);
    }

    protected override void Update()
    {
        // A finger anywhere else puts the hint away.
        if (Hint.Enabled && _touches.Left.IsThere && !_touches.HitsAt(_touches.Position).Any(IsHere))
        {
            ChangeHintState(false);
        }
    }

    protected override void Destroyed() => _disposables.Dispose();

    /// <summary>
    /// Compares the view itself, not just its type, so a touch on another building's buttons counts
    /// as elsewhere.
    /// </summary>
    private bool IsHere(Node hit) => hit.FindAbove<OverlayBuildingViewController>() == this;

    private void ShowRequiredButton()
    {
        var status = Model.Status.CurrentValue;
        // Broken and growing exclude each other, so at most one of the four buttons is enabled.
        // With status WaitOk, or Ok at the last stage, neither holds: no button is left and the
        // hint closes.
        bool isBroken = status == HouseStatus.Broken,
            canGrow = status == HouseStatus.None || (status == HouseStatus.Ok && Model.Stage.CurrentValue < VillageSettingsRecord.Stages);
        // An ad replaces the coins only for the building that the village model names as the
        // cheapest for that kind of step.
        bool isFixFree = isBroken && _villageModel.CurrentCheapestForFixAds == Model.Bonus,
            isUpgradeFree = canGrow && _villageModel.CurrentCheapestForUpgradeAds == Model.Bonus;
        (FixButton.Enabled, FixByAdsButton.Enabled) = (isBroken && !isFixFree, isFixFree);
        (UpgradeButton.Enabled, UpgradeByAdsButton.Enabled) = (canGrow && !isUpgradeFree, isUpgradeFree);
        _stars.Show(Model.Stage.CurrentValue, pops: true);
        if (isBroken || canGrow)
        {
            ShowPrice(isBroken, isFree: isFixFree || isUpgradeFree);
        }
        else
        {
            ChangeHintState(false);
        }
    }

    private void ShowPrice(bool isBroken, bool isFree)
    {
        bool canPay = _payment.CanPay(Model);
        // A repair comes first; otherwise stage 0 means there is nothing to upgrade yet, so the
        // word is build.
        var word = isBroken ? Texts.WindowAdFixFix : Model.Stage.CurrentValue == 0 ? Texts.BuildingsBuild : Texts.BuildingsUpgratde;
        foreach (var step in Steps)
        {
            step.Show(word, Model.Price, canPay);
        }

        Hint.ShowPrice(HousePayment.Format(Model.Price), canPay, isFree);
        // A repair shows the present building and no new star. An upgrade at stage 2 shows the
        // next picture, two full stars and the third as new.
        Hint.Preview(isBroken ? Model.CurrentIcon : _place.NextIcon, Model.Stage.CurrentValue, brings: !isBroken);
    }

    private void OnButtonClick(Action action)
    {
        // Read before the hint is toggled, or the first press would already pay. The second press
        // closes the hint and then acts.
        bool knowsPrice = Hint.Enabled;
        ChangeHintState(!knowsPrice);
        if (knowsPrice)
        {
            action();
        }
    }

    private void ChangeHintState(bool state)
    {
        // Without this, a repeated call would start the motions of the hint and the buttons over
        // again.
        if (Hint.Enabled == state)
        {
            return;
        }

        Hint.Enabled = state;
        if (state)
        {
            MoveToTop();
            // Appear must come before the loop below, as it sets the card and star positions from
            // which ButtonPlace is worked out. It needs a parent to measure against.
            Hint.Appear(Parent!);
        }

        foreach (var step in Steps)
        {
            if (state)
            {
                step.GoTo(Hint.ButtonPlace);
            }
            else
            {
                step.GoBack();
            }
        }
    }

    private void ShowHint() => _windowManager.Show(new VillageHintWindow(Model.Bonus), _container);
}
