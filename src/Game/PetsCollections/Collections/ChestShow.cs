using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>Shows the player what he has found, one window after the other.</summary>
public sealed class ChestShow(IWindowManager windows)
{
    private const int WindowCheckMilliseconds = 100;

    /// <summary>Shows the shut chest; done when the player has seen it.</summary>
    public async Task Introduce(int chest)
    {
        if (windows.ShowWindow(TempChestWindow.ID, [chest]) is not TempChestWindow window)
        {
            return;
        }

        bool isSeen = false;
        window.OnShowingEndEvent += () => isSeen = true;
        await AsyncHelper.WaitUntilAsync(() => isSeen || !window.Exists, WindowCheckMilliseconds);
    }

    /// <summary>Opens the chest; done when its window is closed. Full albums are celebrated after that.</summary>
    public async Task Open(int chest, IReadOnlyList<NewCard> cards, ICombinedCollectionsModel collections)
    {
        if (windows.ShowWindow(nameof(ChestWindow), [chest, cards, collections.CollectedCollections.CurrentValue > 0]) is ChestWindow window)
        {
            window.OnCollectButtonClicked += () => Celebrate(collections).Forget();
            await Closed(window);
        }
    }

    private async Task Celebrate(ICombinedCollectionsModel collections)
    {
        foreach (var collection in collections.Collections.Values.OrderBy(static collection => collection.IsLocked.Value).ToArray())
        {
            if (collection.CanBeCollected && windows.ShowWindow(CollectionCompletedWindow.Id, [collection]) is { } window)
            {
                await Closed(window);
            }
        }
    }

    private static Task Closed(IWindow window) => AsyncHelper.WaitUntilAsync(() => !window.Canvas.Exists, WindowCheckMilliseconds);
}
