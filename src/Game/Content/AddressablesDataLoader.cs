using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Server.Windows;
using R3;

namespace HoardQuest.Game.Content;

/// <summary>Brings the pictures of the player's village.</summary>
internal sealed class AddressablesDataLoader(Container container, ServerErrorWindowTaskController retry)
    : BaseDataLoader("started_downloading_bundles", "finished_downloading_bundles")
{
    // The pictures are files of the game: if they can't be loaded, that is no fault of the server.
    private static readonly Func<TextKey?> DamagedFiles = static () => Texts.ErrorFilesText;

    protected override async Task Load(RequiredData requiredData)
    {
        var preloader = container.Create<AddressableAssetsPreloader>();
        using var progress = preloader.DownloadProgress.Subscribe(SetProgress);
        await retry.Load(preloader.PreDownload, DamagedFiles);
        await retry.Load(preloader.LoadInMemory, DamagedFiles);
    }
}
