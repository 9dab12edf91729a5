using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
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
    private const float StarSize = 42;
    private const float StarStep = 38;
    private const float PopTime = 0.35f;

    private readonly Picture[] _stageImageObjects =
    [
        .. Enumerable.Range(0, VillageSettingsRecord.Stages)
            .Select(star => new Picture(Pictures.IconStarEmpty) { Width = StarSize, Height = StarSize, X = (star - 2) * StarStep }),
    ];

    private readonly Label _price = new("") { Font = Fonts.SmallButton with { Capitals = true }, Place = (76, 12, 138, 60) };
    private readonly CompositeDisposable _disposables = [];
    [Inject] private readonly IPlayerModel _playerModel = null!;
    [Inject] private readonly IWindowManagerExt _windowManager = null!;
    [Inject] private readonly Touches _touches = null!;
    [Inject] private readonly BuildingAds _ads = null!;
    [Inject] private readonly Container _container = null!;
    private HousePayment _payment = null!;
    private HouseController _controller = null!;

    public OverlayBuildingViewController()
    {
        UpgradeButton = AsStep(new ButtonExt(Style(Buttons.Green), new Picture(Pictures.IconCoin) { Place = (18, 14, 50, 50) }, _price));
        FixButton = AsStep(new ButtonExt(Style(Buttons.Blue), Texts.WindowAdFixFix));
        UpgradeByAdsButton = AsStep(new ButtonExt(Style(Buttons.Purple), Texts.BuildingsFree));
        FixByAdsButton = AsStep(new ButtonExt(Style(Buttons.Purple), Texts.BuildingsFree));
        Children = [.. _stageImageObjects, UpgradeButton, FixButton, UpgradeByAdsButton, FixByAdsButton, Hint];
        UpgradeButton.Clicked += () => OnButtonClick(() => _payment.PayWithCoins(_controller));
        FixButton.Clicked += () => OnButtonClick(() => _payment.PayWithCoins(_controller));
        UpgradeByAdsButton.Clicked += () => OnButtonClick(() => _payment.OfferAd(_controller));
        FixByAdsButton.Clicked += () => OnButtonClick(() => _payment.OfferAd(_controller));
        Hint.HintButton.Clicked += ShowHint;
    }

    public ButtonExt UpgradeButton { get; }

    public ButtonExt FixButton { get; }

    public ButtonExt UpgradeByAdsButton { get; }

    public ButtonExt FixByAdsButton { get; }

    public OverlayBuildingHintView Hint { get; } = new() { Y = 28 };

    private HouseModel Model => _controller.Model;

    /// <summary>Belongs to this building from now on.</summary>
    public void Init(HouseController controller, VillageModel villageModel)
    {
        _disposables.Clear();
        _controller = controller;
        _payment ??= _container.Create<HousePayment>();
        ShowStars(Model.Stage.CurrentValue, pops: false);
        Model.Stage.Skip(1).Subscribe(stage => ShowStars(stage, pops: true)).AddTo(_disposables);
        Observable.Merge(
                _playerModel.MoneyAmount.AsUnitObservable(),
                Model.Stage.AsUnitObservable(),
                Model.Status.AsUnitObservable(),
                Model.UpgradeValue.AsUnitObservable(),
                Model.FixValue.AsUnitObservable(),
                Model.IsIconsChanged,
                villageModel.OnVillageUpdated)
            .Subscribe(_ => ShowRequiredButton())
            .AddTo(_disposables);
        ChangeHintState(false);
    }

    protected override void Update()
    {
        // A press anywhere else puts the hint away.
        if (Hint.Enabled && _touches.Left.Pressed && !_touches.HitsAt(_touches.Position).Any(hit => hit.FindAbove<OverlayBuildingViewController>() == this))
        {
            ChangeHintState(false);
        }
    }

    protected override void Destroyed() => _disposables.Dispose();

    private static ButtonStyle Style(ButtonStyle color) => color.Small().Heard() with { Unit = 0.7f };

    private static ButtonExt AsStep(ButtonExt button)
    {
        (button.Width, button.Height, button.Y) = (230, 92, -65);
        return button;
    }

    private void ShowRequiredButton()
    {
        var status = Model.Status.CurrentValue;
        bool isBroken = status == HouseStatus.Broken;
        bool canGrow = status == HouseStatus.None || (status == HouseStatus.Ok && Model.Stage.CurrentValue < VillageSettingsRecord.Stages);
        bool isFixFree = isBroken && _ads.FindFix() == Model, isUpgradeFree = canGrow && _ads.FindUpgrade() == Model;
        (FixButton.Enabled, FixByAdsButton.Enabled) = (isBroken && !isFixFree, isFixFree);
        (UpgradeButton.Enabled, UpgradeByAdsButton.Enabled) = (canGrow && !isUpgradeFree, isUpgradeFree);
        UpgradeButton.SwitchCurrentState(_payment.CanPay(Model));
        if (status != HouseStatus.WaitOk)
        {
            ShowPrice(isBroken);
        }

        if (!isBroken && !canGrow)
        {
            ChangeHintState(false);
        }
    }

    private void ShowPrice(bool isBroken)
    {
        _price.Text = StringFormatHelper.ConvertValueToSuffixedFormat(Model.Price, 1000, 2);
        Hint.PriceText.Text = HousePayment.Format(Model.Price);
        Hint.Preview(
            isBroken ? Model.CurrentIcon : Model.NextIcon,
            isBroken ? Texts.WindowAdFixFix : Model.Stage.CurrentValue == 0 ? Texts.BuildingsBuild : Texts.BuildingsUpgratde);
    }

    private void ShowStars(int stage, bool pops)
    {
        for (int star = 0; star < _stageImageObjects.Length; star++)
        {
            var picture = _stageImageObjects[star];
            var look = star < stage ? Pictures.IconStar : Pictures.IconStarEmpty;
            if (picture.Id == look)
            {
                continue;
            }

            picture.Id = look;
            if (pops)
            {
                picture.ScaleTo(1, PopTime, from: 1.8f).SetEase(Ease.BackOut).OwnedBy(picture);
            }
        }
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
            Hint.Appear();
        }
    }

    private void ShowHint() => _windowManager.Show(new VillageHintWindow(Model.Bonus), _container);
}
