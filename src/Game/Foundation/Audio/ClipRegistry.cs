/*
 * Keeps one table of ids and files for each language, and one under null for clips that belong to
 * all. Register creates tables as languages turn up, and Find tries the table of the asked
 * language first and then the rest, in the order they came.
 */
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Localisation;

namespace HoardQuest.Game.Foundation.Audio;

/// <summary>Which file plays under which id, for all languages and for each.</summary>
internal sealed class ClipRegistry(Log log)
{
    // In the order in which languages came; a search through all of them follows it.
    private readonly List<(Language? Language, Dictionary<string, string> Clips)> _registeredClips = [];

    public void Register(IEnumerable<KeyValuePair<string, string>> clips, Language? language)
    {
        var known = ClipsOf(language);
        if (known is null)
        {
            _registeredClips.Add((language, known = []));
        }

        foreach (var (id, file) in clips)
        {
            // The first file registered under an id stays; a later one is only logged.
            if (!known.TryAdd(id, file))
            {
                log.Warning($"Clip with the key {id} already registered in AudioManager.");
            }
        }
    }

    /// <summary>Forgets an id and hands out the files that played under it.</summary>
    public IEnumerable<string> Remove(string id)
    {
        // Ids are removed only as the caller goes through the result; a caller that ignored it
        // would remove nothing.
        foreach (var (_, clips) in _registeredClips)
        {
            if (clips.Remove(id, out string? file))
            {
                yield return file;
            }
        }
    }

    /// <summary>
    /// Unlike Find, this looks in no other table: a clip registered without a language counts as
    /// missing when a language is given.
    /// </summary>
    public bool Has(string id, Language? language) =>
        language is null ? _registeredClips.Exists(known => known.Clips.ContainsKey(id)) : ClipsOf(language)?.ContainsKey(id) == true;

    public string? Find(string? id, Language? language)
    {
        if (string.IsNullOrEmpty(id))
        {
            return null;
        }

        return ClipsOf(language)?.GetValueOrDefault(id) ?? FindElsewhere(id, language);
    }

    private string? FindElsewhere(string id, Language? language)
    {
        log.Warning($"There is no clip with id {id} for language {language?.ToString() ?? "Unknown"}.");
        // Clips registered for all languages are found here when the given language has none of
        // its own, so they come with both warnings.
        string? file = _registeredClips.Select(known => known.Clips.GetValueOrDefault(id)).FirstOrDefault(found => found is not null);
        if (file is not null)
        {
            log.Warning($"Found clip with if {id} for other language.");
        }

        return file;
    }

    private Dictionary<string, string>? ClipsOf(Language? language)
    {
        foreach (var (known, clips) in _registeredClips)
        {
            if (known == language)
            {
                return clips;
            }
        }

        return null;
    }
}
