/*
 * Recomputes badges and the pulsing button from money, energy, village and wheel state. Construct
 * merges the changes of these sources into one signal, and Show then reads all the current values
 * afresh, so it doesn't matter which source fired. Village, wheel and albums are optional, and a
 * missing one counts as having nothing to offer.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Player;
using HoardQuest.Game.Slot.Wheel;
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

    /// <summary>
    /// A price equal to the player's money is enough, while a price of 0 or less doesn't count.
    /// Without a village the result is false.
    /// </summary>
    private bool CanBuild =>
        _village?.HouseModels.Values.Any(house =>
            !house.IsComplete.CurrentValue && house.Price > 0 && house.Price <= _player.MoneyAmount.CurrentValue) == true;

    public void Construct()
    {
        // The free spin timer may tick often, so only a flip of FreeSpinIsReady passes. A missing
        // model adds an empty stream, which leaves the others running.
        var changes = Observable.Merge(
            _player.MoneyAmount.AsUnitObservable(),
            _player.EnergyAmount.AsUnitObservable(),
            _village?.OnVillageUpdated.AsUnitObservable() ?? Observable.Empty<Unit>(),
            _wheel?.TimeLeftUntilFreeSpin.Select(_ => _wheel.FreeSpinIsReady).DistinctUntilChanged().AsUnitObservable()
                ?? Observable.Empty<Unit>());

        // Whether the wheel is locked is known only a little later, in the same frame.
        changes.DebounceFrame(1).Subscribe(_ => Show()).AddTo(view.Lifetime);
    }

    private void Show()
    {
        var skin = view.SlotGameSkin;
        var (wheel, cards, village) = (skin.AdsButton, skin.CollectionsButton, skin.VillageButton);
        bool canBuild = CanBuild, canTurn = !wheel.IsLocked && _wheel is { FreeSpinIsReady: true };
        wheel.Badge = canTurn && wheel.ButtonType == AdsButtonType.Wheel ? "1" : null;
        village.Badge = canBuild ? Waits : null;
        bool hasAlbums = _albums?.Collections.Values.Any(static album => !album.IsLocked.Value) == true;
        // One button at most calls, and only at zero energy: village before wheel before cards. A
        // wheel button that shows an ad calls even without a free spin.
        RoundButton? calling = _player.EnergyAmount.CurrentValue > 0 ? null
            : canBuild ? village
            : canTurn || wheel.ButtonType == AdsButtonType.Ads ? wheel
            : hasAlbums ? cards : null;
        // All three are told, so that the button that called before falls silent. If none is to
        // call, each gets false.
        foreach (var button in (RoundButton[])[village, wheel, cards])
        {
            button.Call(button == calling);
        }
    }
}
