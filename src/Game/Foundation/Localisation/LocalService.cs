using System.Text.Json;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Startup;

namespace HoardQuest.Game.Foundation.Localisation;

/// <summary>The player's language, and the game's texts in it.</summary>
public interface ILocaleService : IGameService, ITextTable
{
    Language CurrentLanguage { get; }

    /// <summary>The language as files name it.</summary>
    string Code { get; }

    void SetLanguage(Language language);
}

public sealed class LocalService : ILocaleService
{
    private const string LanguageKey = "lang";
    private const string RussianCode = "ru-ru";
    private const string EnglishCode = "en-us";

    private readonly Preferences _preferences;
    private readonly Log _log;
    private readonly string _textFolder;
    private Dictionary<string, string> _texts;

    // The texts are read at once, because the login picture shows some before any service is started.
    public LocalService(Preferences preferences, Log log, string contentFolder, params IReadOnlyList<string> playersLanguages)
    {
        (_preferences, _log, _textFolder) = (preferences, log, Path.Combine(contentFolder, "texts"));
        CurrentLanguage = ReadLanguage(playersLanguages);
        _texts = ReadTexts();
    }

    public event GameServiceReadyHandler? ReadyEvent;

    public event Action? Changed;

    public Language CurrentLanguage { get; private set; }

    public bool IsReady { get; private set; }

    /// <summary>A space that keeps the number on one line, or a comma.</summary>
    public char DigitGroupSign => CurrentLanguage == Language.Russian ? '\u00A0' : ',';

    public char DecimalSign => CurrentLanguage == Language.Russian ? ',' : '.';

    public string Code => CurrentLanguage == Language.Russian ? RussianCode : EnglishCode;

    public void Initialize(params object[] args)
    {
        if (IsReady)
        {
            return;
        }

        IsReady = true;
        ReadyEvent?.Invoke(this);
    }

    public void SetLanguage(Language language)
    {
        if (language == CurrentLanguage)
        {
            return;
        }

        CurrentLanguage = language;
        _texts = ReadTexts();
        _preferences.SetString(LanguageKey, Code);
        _preferences.Save();
        Changed?.Invoke();
    }

    public string Get(string key)
    {
        if (_texts.TryGetValue(key, out string? text))
        {
            return text;
        }

        _log.LogOnce("text " + key, $"[LocalService]: There is no text {key}.");
        return key;
    }

    // What the player has chosen, or else the first of their languages that the game speaks, or else English.
    private Language ReadLanguage(IEnumerable<string> playersLanguages) =>
        playersLanguages.Prepend(_preferences.GetString(LanguageKey)).Select(LanguageOf)
            .FirstOrDefault(static language => language is not null)
            ?? Language.English;

    private static Language? LanguageOf(string code) =>
        code.StartsWith("ru", StringComparison.OrdinalIgnoreCase) ? Language.Russian
        : code.StartsWith("en", StringComparison.OrdinalIgnoreCase) ? Language.English
        : null;

    private Dictionary<string, string> ReadTexts()
    {
        // The first picture waits for this, and a serialiser takes its time to get going.
        Utf8JsonReader reader = new(File.ReadAllBytes(Path.Combine(_textFolder, Code + ".json")));
        Dictionary<string, string> texts = [];
        while (reader.Read())
        {
            if (reader.TokenType == JsonTokenType.PropertyName)
            {
                string key = reader.GetString()!;
                reader.Read();
                texts.Add(key, reader.GetString()!);
            }
        }

        return texts;
    }
}
