/*
 * Adds developer buttons to the album shelves: one gives a fixed set of cards, and one on each
 * locked album asks the server to open it. Both go through the controller, which updates the
 * shared model, and the model's event runs Show again.
 */
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.PetsCollections;
using R3;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>Lets developers unlock albums, and get the first cards.</summary>
public sealed class CollectionsDebugButtons(
    CollectionsView view, ICombinedCollectionsModel collections, IGlobalCollectionsController controller, IRESTService restService, Log log)
    : IDisposable
{
    /// <summary>
    /// The second argument is a count, so these are the ids 0 to 8.
    /// </summary>
    private static readonly int[] FirstCards = [.. Enumerable.Range(0, 9)];

    private IDisposable? _updates;

    /// <summary>Adds the buttons now, and again whenever the shelves are refilled.</summary>
    public void Init()
    {
        // Refilling the shelves destroys everything under ItemsRoot. This has to subscribe after
        // whatever refills them on the same event, or the new buttons are wiped at once.
        _updates = collections.OnUpdate.Subscribe(_ => Show());
        Show();
    }

    public void Dispose() => _updates?.Dispose();

    private void Show()
    {
        view.ItemsRoot.Add(new Button(Buttons.Purple.Small(), "0-8")
        {
            Place = (840, 1640, 160, 90), Pressed = () => controller.GiveCards(FirstCards).Forget(),
        });
        foreach (var album in view.ItemsRoot.FindAll<LockedCollectionView>().ToArray())
        {
            album.Add(new Button(Buttons.Purple.Small(), "+") { Place = (92, 20, 80, 80), Pressed = () => Unlock(album.Id).Forget() });
        }
    }

    private async Task Unlock(int id)
    {
        if (await restService.Get(new CollectionUnlockRequest(id)) is { successful: true } response)
        {
            controller.UnlockCollection(response.collectionModel);
        }
        else
        {
            log.Error("CollectionsCollectionUnlockResponse: something went wrong");
        }
    }
}
