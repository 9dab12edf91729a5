using System.Text;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace HoardQuest.AssetBuilder;

/// <summary>Lists the packages that a published game contains, with their authors and licences.</summary>
/// <param name="licences">A folder with the licences that some packages don't bring, in files named after the packages.</param>
public sealed partial class Notices(string licences)
{
    /// <param name="files">All published files. Those that don't lie in a package's folder are our own, and are left out.</param>
    public string Write(IEnumerable<string> files)
    {
        var notices = new StringBuilder(
            "This game brings the work of others. Thanks to all of them!\n"
            + "A licence that is only named stands at https://spdx.org/licenses.\n");
        foreach (string package in
            files.Select(Path.GetDirectoryName).Distinct().Select(PackageOf).OfType<string>().Distinct().Order(StringComparer.Ordinal))
        {
            AddChapter(notices, Describe(package));
        }

        return notices.ToString();
    }

    // Every fetched package has this file. A folder above our own may hold the ".nuspec" of something that somebody else makes there.
    private static string? PackageOf(string? folder)
    {
        while (folder != null && !File.Exists(Path.Combine(folder, ".nupkg.metadata")))
        {
            folder = Path.GetDirectoryName(folder);
        }

        return folder;
    }

    private static void AddChapter(StringBuilder notices, string text) =>
        notices.Append('\n').Append('=', 80).Append("\n\n").Append(text.ReplaceLineEndings("\n").Trim()).Append('\n');

    private string Describe(string package)
    {
        var about = XDocument.Load(Directory.GetFiles(package, "*.nuspec")[0]).Descendants().ToLookup(element => element.Name.LocalName);
        string id = about["id"].First().Value;
        string ours = Path.Combine(licences, $"{id}.txt");
        string[] texts =
            [.. Directory.GetFiles(package).Where(file => Licence().IsMatch(Path.GetFileName(file))).Prepend(ours).Where(File.Exists)];
        string? known = about["license"].FirstOrDefault(licence => licence.Attribute("type")?.Value == "expression")?.Value;
        if (known == null && texts.Length == 0)
        {
            throw new AssetException(ours, 1, $"{id} doesn't say on which terms others may pass it on. Write them into this file.");
        }

        string holder = (about["copyright"].FirstOrDefault() ?? about["authors"].First()).Value;
        return string.Join("\n\n", [$"{id} {about["version"].First().Value}\n{holder}\n{known}".Trim(), .. texts.Select(File.ReadAllText)]);
    }

    [GeneratedRegex("^(licen[cs]e|copying|notice|third-?party-?notices)", RegexOptions.IgnoreCase)]
    private static partial Regex Licence();
}
