using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Protocol.Village;
using R3;

namespace HoardQuest.Game.Village.Building;

/// <summary>
/// The stars of a building, and the button for its next step. A first press on it shows what that step brings, a second one takes it.
/// </summary>
public sealed class OverlayBuildingViewController : Node
{
    private const int PaidCoins = 10;

    private readonly StageStars _stars = new() { Y = -20 };
    private readonly Bar _progress = new(Pictures.BarFrame, Pictures.BarFillGold, unit: 50f / 88)
    {
        Width = 200, Height = 50, Y = -28, Enabled = false,
    };

    private readonly CompositeDisposable _disposables = [];
    [Inject] private readonly Live<IPlayerModel> _playerModel = null!;
    [Inject] private readonly IWindowManagerExt _windowManager = null!;
    [Inject] private readonly Touches _touches = null!;
    [Inject] private readonly BuildingAds _ads = null!;
    [Inject] private readonly Container _container = null!;
    [Inject] private readonly Stage _stage = null!;
    private HousePayment _payment = null!;
    private VillageModel _villageModel = null!;
    private HouseContainerController _place = null!;

    public OverlayBuildingViewController()
    {
        Children = [_stars, _progress, Hint, .. Steps];
        UpgradeButton.Clicked += () => OnButtonClick(() => _payment.PayWithCoins(_place.Controller));
        FixButton.Clicked += () => OnButtonClick(() => _payment.PayWithCoins(_place.Controller));
        UpgradeByAdsButton.Clicked += () => OnButtonClick(() => _payment.OfferAd(_place.Controller));
        FixByAdsButton.Clicked += () => OnButtonClick(() => _payment.OfferAd(_place.Controller));
        Hint.HintButton.Clicked += ShowHint;
    }

    /// <summary>The card has been opened or put away.</summary>
    public event Action<bool>? HintChanged;

    public Node Stars => _stars;

    public StepButton UpgradeButton { get; } = new(Buttons.Green, Texts.BuildingsUpgratde);

    public StepButton FixButton { get; } = new(Buttons.Blue, Texts.WindowAdFixFix) { Tool = Pictures.IconHammer };

    public StepButton UpgradeByAdsButton { get; } = new(Buttons.Purple, Texts.BuildingsUpgratde, isFree: true);

    public StepButton FixByAdsButton { get; } = new(Buttons.Purple, Texts.WindowAdFixFix, isFree: true) { Tool = Pictures.IconHammer };

    public OverlayBuildingHintView Hint { get; } = new();

    private HouseModel Model => _place.Model;

    private PlayerPanel? Panel => _stage.Find<PlayerPanel>();

    private IReadOnlyList<StepButton> Steps => [UpgradeButton, FixButton, UpgradeByAdsButton, FixByAdsButton];

    /// <summary>Belongs to this building from now on.</summary>
    public void Init(HouseContainerController place, VillageModel villageModel)
    {
        _disposables.Clear();
        (_place, _villageModel) = (place, villageModel);
        _payment ??= _container.Create<HousePayment>();
        _stars.Show(Model.Stage.CurrentValue, pops: false);
        ShowBuilders(areAtWork: false);
        place.IsImproved.Skip(1).Subscribe(ShowBuilders).AddTo(_disposables);
        place.Progress.Subscribe(progress => _progress.Value = progress).AddTo(_disposables);
        place.Controller.Paid += ShowPayment;
        Disposable.Create(() => place.Controller.Paid -= ShowPayment).AddTo(_disposables);
        Observable.Merge(
                _playerModel.Value.MoneyAmount.AsUnitObservable(),
                Model.Stage.AsUnitObservable(),
                Model.Status.AsUnitObservable(),
                Model.UpgradeValue.AsUnitObservable(),
                Model.FixValue.AsUnitObservable(),
                Model.IsIconsChanged,
                place.IsImproved.AsUnitObservable(),
                _ads.IsChanged,
                villageModel.OnVillageUpdated.AsUnitObservable())
            .Subscribe(_ => ShowRequiredButton())
            .AddTo(_disposables);
        ChangeHintState(false);
    }

    protected override void Update()
    {
        // A press anywhere else puts the hint away.
        if (Hint.Enabled && _touches.Left.Pressed && !_touches.HitsAt(_touches.Position).Any(IsHereOrInWindow))
        {
            ChangeHintState(false);
        }
    }

    protected override void Destroyed() => _disposables.Dispose();

    private bool IsHereOrInWindow(Node hit) =>
        hit is IWindow || hit.FindAbove<IWindow>() is not null || hit.FindAbove<OverlayBuildingViewController>() == this;

    private void ShowRequiredButton()
    {
        var status = Model.Status.CurrentValue;
        bool isAtWork = status == HouseStatus.WaitOk || _place.IsImproved.CurrentValue,
            isBroken = status == HouseStatus.Broken && !isAtWork;
        bool canGrow = !isAtWork
            && (status == HouseStatus.None || (status == HouseStatus.Ok && Model.Stage.CurrentValue < VillageSettingsRecord.Stages));
        bool isFixFree = isBroken && _villageModel.CurrentCheapestForFixAds == Model.Bonus,
            isUpgradeFree = canGrow && _villageModel.CurrentCheapestForUpgradeAds == Model.Bonus;
        (FixButton.Enabled, FixByAdsButton.Enabled) = (isBroken && !isFixFree, isFixFree);
        (UpgradeButton.Enabled, UpgradeByAdsButton.Enabled) = (canGrow && !isUpgradeFree, isUpgradeFree);
        if (isAtWork)
        {
            ChangeHintState(false);
            return;
        }

        _stars.Show(Model.Stage.CurrentValue, pops: true);
        ShowPrice(isBroken);
        if (!isBroken && !canGrow)
        {
            ChangeHintState(false);
        }
    }

    private void ShowPrice(bool isBroken)
    {
        var word = isBroken ? Texts.WindowAdFixFix : Model.Stage.CurrentValue == 0 ? Texts.BuildingsBuild : Texts.BuildingsUpgratde;
        foreach (var step in Steps)
        {
            step.Show(word, Model.Price, _payment.CanPay(Model));
        }

        Hint.Preview(isBroken ? Model.CurrentIcon : Model.NextIcon, Model.Stage.CurrentValue, brings: !isBroken);
    }

    private void ShowPayment() => Panel?.PayCoins(PaidCoins, _place.View.TargetTransform);

    // While the builders are at work, a bar says how far they are. The fame of a building is counted when it stands; of several that are
    // built at once, when the last one does.
    private void ShowBuilders(bool areAtWork)
    {
        (_progress.Enabled, _stars.Enabled) = (areAtWork, !areAtWork);
        Panel?.Rating.IsWaiting = _villageModel.ContainerControllers.Any(static place => place.IsImproved.CurrentValue);
    }

    private void OnButtonClick(Action action)
    {
        bool knowsPrice = Hint.Enabled;
        ChangeHintState(!knowsPrice);
        if (knowsPrice)
        {
            action();
        }
    }

    private void ChangeHintState(bool state)
    {
        if (Hint.Enabled == state)
        {
            return;
        }

        Hint.Enabled = state;
        if (state)
        {
            MoveToTop();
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

        HintChanged?.Invoke(state);
    }

    private void ShowHint() => _windowManager.Show(new VillageHintWindow(Model.Bonus), _container);
}
