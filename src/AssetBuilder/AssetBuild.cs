/*
 * Runs the builders for texts, sounds, art and the icon in turn, and writes code from the names
 * that the first three collect. The builders get _faults.Add as a callback, so they can report a
 * fault and carry on, while a thrown AssetException ends the run. The product log is shared by
 * sounds and art, and is saved at the end in either case. Run returns the faults, sorted.
 */
using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using HoardQuest.AssetBuilder.Art;
using HoardQuest.AssetBuilder.Code;
using HoardQuest.AssetBuilder.Sounds;
using HoardQuest.AssetBuilder.Texts;

namespace HoardQuest.AssetBuilder;

/// <summary>One run over all assets. It makes the game's content folder, and code with the names of the assets.</summary>
/// <param name="sources">The builder's own code: what it makes is out of date when that changes.</param>
public sealed partial class AssetBuild(string assets, string output, string? sources = null)
{
    private readonly ConcurrentBag<AssetException> _faults = [];

    /// <returns>What is wrong with the assets; nothing if all went well.</returns>
    public IReadOnlyList<AssetException> Run()
    {
        var products = new ProductLog(Folder());
        try
        {
            BuildTexts();
            BuildSounds(products);
            BuildArt(products);
            BuildIcon();
            // One reported fault is enough to keep old products in place.
            if (_faults.IsEmpty)
            {
                products.RemoveOrphans();
            }
        }
        catch (AssetException fault)
        {
            _faults.Add(fault);
        }
        finally
        {
            products.Save();
        }

        // A ConcurrentBag promises no order, so sorting by file and line keeps the list steady
        // between runs.
        return [.. _faults.OrderBy(fault => fault.File, StringComparer.Ordinal).ThenBy(fault => fault.Line)];
    }

    private void BuildTexts()
    {
        var texts = new TextBuilder(Path.Combine(assets, "texts"), Folder("content", "texts"), _faults.Add);
        texts.Build();
        Code().WriteTexts(texts.Texts);
    }

    private void BuildSounds(ProductLog products)
    {
        var sounds = new SoundBuilder(Path.Combine(assets, "sounds"), Folder("content", "sounds"), Salt("Synth"), products, _faults.Add);
        sounds.Build();
        Code().WriteSounds(sounds.Ids);
    }

    private void BuildArt(ProductLog products)
    {
        // The full names of the drawing libraries hold their versions, so a new version changes
        // the salt just as new code in Art does.
        string salt = $"{Salt("Art")} {typeof(SkiaSharp.SKCanvas).Assembly.FullName} {typeof(Svg.Skia.SKSvg).Assembly.FullName}";
        var art = new ArtBuilder(Path.Combine(assets, "art"), Folder("content", "art"), salt, products, _faults.Add);
        art.Build();
        // Names such as "village-3/house" get no entry in the code; "village/house" would, as the
        // pattern needs a number.
        Code().WritePictures(art.Pictures.Concat(art.Blurred).Where(name => !Village().IsMatch(name)));
        Code().WriteFigures(art.Figures.Where(name => !Village().IsMatch(name)));
    }

    private void BuildIcon()
    {
        string icon = Path.Combine(assets, "icon.svg");
        if (File.Exists(icon))
        {
            IconBuilder.Build(icon, output, Folder("content"), _faults.Add);
        }
    }

    /// <summary>
    /// Hashes the C# files in one folder of the builder, so a change to the art code leaves the
    /// salt of the sounds alone. Without sources it is empty.
    /// </summary>
    private string Salt(string part) =>
        sources == null
            ? ""
            : ProductLog.Hash(sources, Directory.GetFiles(Path.Combine(sources, part), "*.cs", SearchOption.AllDirectories));

    private CodeWriter Code() => new(Folder("code"), _faults.Add);

    /// <summary>
    /// Creates the folder if need be, so callers can write into it at once. Without arguments it is
    /// the output folder itself.
    /// </summary>
    private string Folder(params string[] path) => Directory.CreateDirectory(Path.Combine([output, .. path])).FullName;

    [GeneratedRegex(@"^village-\d+/")]
    private static partial Regex Village();
}
