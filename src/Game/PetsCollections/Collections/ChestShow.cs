using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>Shows the player what was found, one window after the other.</summary>
public sealed class ChestShow(IWindowManager windows, Turns turns, LoaderScreenManager overlay)
{
    // A chest that comes out of one album may fill the next.
    private readonly OneByOne _celebrations = new();

    /// <summary>
    /// Done when the celebrations of all albums that were full so far are over, even if one has failed, and no loader covers the screen.
    /// </summary>
    public async Task EndCelebrations()
    {
        await _celebrations.Do(static () => Task.CompletedTask);
        await overlay.Locked.Until(static isLocked => !isLocked);
    }

    /// <summary>Shows the shut chest; done when the player has seen it.</summary>
    public Task Introduce(int chest)
    {
        TempChestWindow window = new(chest);
        TaskCompletionSource seen = new(TaskCreationOptions.RunContinuationsAsynchronously);
        window.OnShowingEndEvent += () => seen.TrySetResult();
        return Task.WhenAny(seen.Task, windows.Show(window).Closed());
    }

    /// <summary>
    /// Opens the chest, while the server still gives the cards; done when its window is closed. Full albums are celebrated after that,
    /// unless another chest follows.
    /// </summary>
    public Task Open(int chest, IReadOnlyList<NewCard> cards, Task<bool> given, ICombinedCollectionsModel collections, bool isLast)
    {
        ChestWindow window = new(chest, cards, given)
        {
            IsOverScreen = windows.GetWindow(typeof(TempChestWindow)) is null,
            IsAlbumFull = () => isLast && collections.CollectedCollections.CurrentValue > 0,
        };
        window.OnCollectButtonClicked += () => _celebrations.Do(() => Celebrate(collections)).Forget();
        return windows.Show(window).Closed();
    }

    // All albums are one turn: whatever comes next waits for the last one.
    private async Task Celebrate(ICombinedCollectionsModel collections)
    {
        using var turn = turns.TakeNow();
        CombinedCollectionModel[] albums = [.. collections.Collections.Values.OrderBy(static collection => collection.IsLocked.Value)];
        foreach (var album in albums)
        {
            if (album.CanBeCollected)
            {
                await windows.Show(new CollectionCompletedWindow(album)).Closed();
            }
        }
    }
}
