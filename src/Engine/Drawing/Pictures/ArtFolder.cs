namespace HoardQuest.Engine.Drawing;

/// <summary>The built pictures as they lie on the disk. Another thread can read them while there is nothing to draw on yet.</summary>
public sealed class ArtFolder
{
    private ArtFolder(AtlasFile[] atlases, float pixelsPerUnit) => (Atlases, PixelsPerUnit) = (atlases, pixelsPerUnit);

    internal IReadOnlyList<AtlasFile> Atlases { get; }

    internal float PixelsPerUnit { get; }

    /// <param name="contentFolder">The folder that holds "art".</param>
    /// <param name="pixelsPerUnit">Pixels for each unit of the window that is going to open.</param>
    /// <param name="first">Atlases that the first picture needs; their pixels are unpacked too.</param>
    public static ArtFolder Read(string contentFolder, float pixelsPerUnit = 1, params string[] first)
    {
        bool isSmallWindow = PageLoader.IsSmall(pixelsPerUnit);
        string[] files = Directory.GetFiles(Path.Combine(contentFolder, "art"), "*.atlas");
        var atlases = new AtlasFile[files.Length];
        if (first.Except(files.Select(Path.GetFileNameWithoutExtension)).FirstOrDefault() is { } missing)
        {
            throw new FileNotFoundException($"There is no atlas '{missing}'.");
        }

        // Those with the most to do begin first.
        Array.Sort([.. files.Select(file => first.Contains(Path.GetFileNameWithoutExtension(file)) ? 0 : 1)], files);
        Parallel.For(0, files.Length, i =>
        {
            atlases[i] = AtlasFile.Read(files[i]);
            if (first.Contains(atlases[i].Name))
            {
                Parallel.ForEach(atlases[i].Pages, page => page.Unpack(isSmallWindow));
            }
        });
        return new ArtFolder(atlases, pixelsPerUnit);
    }
}
