namespace HoardQuest.Engine.Sound;

/// <summary>Finds the files of a sound and hands out its takes in turn: <c>name.wav</c>, <c>name.2.wav</c>, <c>name.3.wav</c>.</summary>
internal sealed class SoundShelf(string folder, Action<string> log)
{
    private readonly Dictionary<string, Takes> _sounds = [];

    public IReadOnlyList<SoundFile> All(string sound) => Find(sound).Files;

    /// <summary>Gives null for a sound without a file, and says so in the log the first time.</summary>
    public SoundFile? Next(string sound)
    {
        var takes = Find(sound);
        if (takes.Files.Count == 0)
        {
            return null;
        }

        var file = takes.Files[takes.Turn];
        takes.Turn = (takes.Turn + 1) % takes.Files.Count;
        return file;
    }

    private Takes Find(string sound)
    {
        if (!_sounds.TryGetValue(sound, out var takes))
        {
            _sounds.Add(sound, takes = new Takes(Read(sound)));
        }

        return takes;
    }

    private List<SoundFile> Read(string sound)
    {
        List<SoundFile> files = [];
        string path = Path.Combine(folder, $"{sound}.wav");
        if (!File.Exists(path))
        {
            log($"There is no sound {path}");
        }

        try
        {
            while (File.Exists(path))
            {
                files.Add(SoundFile.Read(path));
                path = Path.Combine(folder, $"{sound}.{files.Count + 1}.wav");
            }
        }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            log($"The sound {path} can't be read: {e.Message}");
        }
        return files;
    }

    private sealed record Takes(List<SoundFile> Files)
    {
        public int Turn { get; set; }
    }
}
