/*
 * Fills the shelves from the collections model and handles taps on them. Init draws once and
 * subscribes to the model's updates, and each update rebuilds the whole shelf. Open albums lead to
 * a window, and the chests at the end lead to the shop.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.Monetisation.Store;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;
using R3;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>Puts the player's albums on the shelves and opens them.</summary>
public sealed class LocalCollectionsController(
    CollectionsView view,
    ICombinedCollectionsModel collections,
    IVillageModel village,
    ISettingsRepository settings,
    IWindowManager windows,
    ShopEntrance shop,
    Live<IIAPModel> store,
    Log log) : IDisposable
{
    private IDisposable? _updates;

    public void Init()
    {
        _updates = collections.OnUpdate.Subscribe(_ => Show());
        Show();
    }

    public void Dispose() => _updates?.Dispose();

    private void Show()
    {
        var unlocks = settings.GetSettings<MechanicsUnlockSettings>();
        bool hasCards = village.Level >= unlocks.unlockCardCollectionsNecessaryLevel;
        // False sorts before true, so open albums come first, and the stable sort keeps the order
        // within both groups: 1 (locked), 2, 3 becomes 2, 3, 1.
        CombinedCollectionModel[] ordered = [.. collections.Collections.Values.OrderBy(static collection => collection.IsLocked.Value)];
        // Below the necessary village level even open albums appear locked. The window gets the
        // whole ordered array and the album's index in it, so both must come from the same sort.
        view.Show(
        [
            .. ordered.Select((collection, place) => hasCards && !collection.IsLocked.Value
                ? new CollectionView(collection, () => windows.Show(new CollectionWindow(ordered, place)))
                : (Node)new LockedCollectionView(collection)),
            new ChestsView(OpenShop),
        ]);
    }

    private void OpenShop()
    {
        if (store.Value.IsInit)
        {
            shop.Open(TypeProduct.Chest);
        }
        else
        {
            log.Info("IAP is not ready");
        }
    }
}
