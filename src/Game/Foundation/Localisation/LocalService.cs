using System.Globalization;
using System.Text.Json;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Startup;

namespace HoardQuest.Game.Foundation.Localisation;

/// <summary>The player's language, and the game's texts in it.</summary>
public interface ILocaleService : IGameService, ITextTable
{
    Language CurrentLanguage { get; }

    void SetLanguage(Language language);
}

public sealed class LocalService(Preferences preferences, Log log, string contentFolder) : ILocaleService
{
    private const string LanguageKey = "lang";

    private static readonly Dictionary<Language, string> Codes = new() { [Language.Russian] = "ru-ru", [Language.English] = "en-us" };

    private Dictionary<string, string> _texts = [];

    public event GameServiceReadyHandler? ReadyEvent;

    public event Action? Changed;

    public Language CurrentLanguage { get; private set; }

    public bool IsReady { get; private set; }

    public void Initialize(params object[] args)
    {
        Load(ReadLanguage());
        if (IsReady)
            return;

        IsReady = true;
        ReadyEvent?.Invoke(this);
    }

    public void SetLanguage(Language language)
    {
        if (language == CurrentLanguage && IsReady)
            return;

        preferences.SetString(LanguageKey, Codes[language]);
        preferences.Save();
        Load(language);
        Changed?.Invoke();
    }

    public string Get(string key)
    {
        if (_texts.TryGetValue(key, out string? text))
            return text;

        log.LogOnce("text " + key, $"[LocalService]: There is no text {key}.");
        return key;
    }

    // A language that the game doesn't speak is read as English.
    private Language ReadLanguage()
    {
        string code = preferences.GetString(LanguageKey, CultureInfo.InstalledUICulture.Name);
        return code.StartsWith("ru", StringComparison.OrdinalIgnoreCase) ? Language.Russian : Language.English;
    }

    private void Load(Language language)
    {
        CurrentLanguage = language;
        string file = Path.Combine(contentFolder, "texts", Codes[language] + ".json");
        _texts = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(file)) ?? [];
    }
}
