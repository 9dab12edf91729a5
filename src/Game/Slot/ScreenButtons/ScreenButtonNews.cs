using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Player;
using HoardQuest.Game.Village;
using R3;

namespace HoardQuest.Game.Slot.ScreenButtons;

/// <summary>
/// Marks the buttons below the machine that have something waiting behind them, and makes one pulse while there is no energy to spin with.
/// </summary>
public sealed class ScreenButtonNews(SlotGameView view)
{
    private const string Waits = "!";

    [Inject] private readonly IPlayerModel _player = null!;
    [Inject(Optional = true)] private readonly VillageModel? _village;
    [Inject(Optional = true)] private readonly IWheelModel? _wheel;
    [Inject(Optional = true)] private readonly ICombinedCollectionsModel? _albums;

    private bool CanBuild =>
        _village?.HouseModels.Values.Any(house =>
            !house.IsComplete.CurrentValue && house.Price > 0 && house.Price <= _player.MoneyAmount.CurrentValue) == true;

    public void Construct()
    {
        var changes = Observable.Merge(
            _player.MoneyAmount.AsUnitObservable(),
            _player.EnergyAmount.AsUnitObservable(),
            _village?.OnVillageUpdated.AsUnitObservable() ?? Observable.Empty<Unit>(),
            _wheel?.TimeLeftUntilFreeSpin.Select(_ => _wheel.FreeSpinIsReady).DistinctUntilChanged().AsUnitObservable()
                ?? Observable.Empty<Unit>());

        // The button that leads to the village is added a little later, in the same frame.
        changes.DebounceFrame(1).Subscribe(_ => Show()).AddTo(view.Lifetime);
    }

    private void Show()
    {
        var (wheel, cards) = (view.SlotGameSkin.AdsButton, view.SlotGameSkin.CollectionsButton);
        bool canBuild = CanBuild, canTurn = !wheel.IsLocked && _wheel is { FreeSpinIsReady: true };
        wheel.Badge = canTurn && wheel.ButtonType == AdsButtonType.Wheel ? "1" : null;
        RoundButton? village = view.SlotGameSkin.Find<VillageButton>();
        village?.Badge = canBuild ? Waits : null;

        bool hasAlbums = _albums?.Collections.Values.Any(static album => !album.IsLocked.Value) == true;
        var calling = _player.EnergyAmount.CurrentValue > 0 ? null
            : canBuild ? village
            : canTurn || wheel.ButtonType == AdsButtonType.Ads ? wheel
            : hasAlbums ? (RoundButton)cards : null;
        foreach (var button in (RoundButton?[])[village, wheel, cards])
        {
            button?.Call(button == calling);
        }
    }
}
