using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections.Pets;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>Shows the player what was found, one window after the other.</summary>
public sealed class ChestShow(IWindowManager windows, Turns turns, LoaderScreenManager overlay)
{
    // A chest that comes out of one album may fill the next.
    private readonly OneByOne _celebrations = new();

    /// <summary>Shows the shut chest; done when the player has seen it.</summary>
    public async Task Introduce(int chest)
    {
        await ScreenIsSeen();
        TempChestWindow window = new(chest);
        TaskCompletionSource seen = new(TaskCreationOptions.RunContinuationsAsynchronously);
        window.OnShowingEndEvent += () => seen.TrySetResult();
        await Task.WhenAny(seen.Task, windows.Show(window).Closed());
    }

    /// <summary>Opens the chest; done when its window is closed. Full albums are celebrated after that.</summary>
    public async Task Open(int chest, IReadOnlyList<NewCard> cards, ICombinedCollectionsModel collections)
    {
        await ScreenIsSeen();
        ChestWindow window = new(chest, cards, unlockedCollection: collections.CollectedCollections.CurrentValue > 0)
        {
            IsOverScreen = windows.GetWindow(typeof(TempChestWindow)) is null,
        };
        window.OnCollectButtonClicked += () => _celebrations.Do(() => Celebrate(collections)).Forget();
        await windows.Show(window).Closed();
    }

    /// <summary>
    /// Done when the celebrations of all albums that were full so far are over, even if one has failed. One that has led the player to a
    /// new pet goes on after that, and doesn't hold up what they buy in the pets' room.
    /// </summary>
    public Task EndCelebrations() =>
        windows.GetWindow(typeof(PetWindow)) is null ? _celebrations.Do(static () => Task.CompletedTask) : Task.CompletedTask;

    // The player may have gone to another scene meanwhile. The window would open out of sight, and end with the scene that is left.
    private Task ScreenIsSeen() => overlay.Locked.Until(static isLocked => !isLocked);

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
