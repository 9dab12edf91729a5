/*
 * Checks how LocalService chooses a language, remembers it and passes it on to labels. The
 * constructor saves English as the language, starts the service and binds it as the game's
 * ITextTable. Tests then put labels on the stage, switch to Russian and compare text or width
 * before and after. Start can build a second service over the same preferences, which plays the
 * part of the next launch.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Localisation;

namespace HoardQuest.Game.Tests.Foundation.Localisation;

public sealed class LocalServiceTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private readonly LocalService _locale;

    public LocalServiceTests()
    {
        // Must come before Start, because the service settles its language while it is
        // constructed.
        Preferences.SetString("lang", "en-us");
        _locale = Start();
        _game.Container.Bind<ITextTable>().FromInstance(_locale);
    }

    private Preferences Preferences => _game.Systems.Preferences;

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// A saved language that the game speaks beats the player's own. With none saved, the first
    /// known one in the player's list wins, so "uk ru en" gives Russian. If neither helps, as with
    /// "de-de" and "fr", it is English.
    /// </summary>
    [Theory]
    [InlineData("ru-ru", "en", Language.Russian)]
    [InlineData("en-us", "ru", Language.English)]
    [InlineData("", "ru", Language.Russian)]
    [InlineData("", "uk ru en", Language.Russian)]
    [InlineData("", "de en ru", Language.English)]
    [InlineData("de-de", "fr", Language.English)]
    public void Game_starts_in_a_language_that_it_speaks(string saved, string playersLanguages, Language language)
    {
        Preferences.SetString("lang", saved);
        LocalService texts = new(Preferences, _game.Systems.Log, _game.Systems.ContentFolder, playersLanguages.Split(' '));

        Assert.Equal(language, texts.CurrentLanguage);
    }

    [Fact]
    public void Chosen_language_reaches_the_screen_and_the_next_start()
    {
        var label = Show(Game.Texts.CommonResourceTypeCoins);
        // Kept as a string, because the label's own text changes with the language.
        string english = label.Text;

        _locale.SetLanguage(Language.Russian);

        Assert.NotEqual(english, label.Text);
        Assert.Equal(_locale.Get(label.Key!.Value.Key), label.Text);
        // A new service sees only the preferences, so this proves that SetLanguage saved the
        // choice.
        Assert.Equal(Language.Russian, Start().CurrentLanguage);
    }

    [Fact]
    public void Parameters_follow_the_language()
    {
        var coins = new Translated(_locale, new TextKey("collection.rewards.coins"), 500);
        var food = new Translated(_locale, Game.Texts.CommonResourceTypeFood);
        // The list is given Translated objects, not finished strings, so the same label can be
        // translated again after the switch below.
        var list = Show(Any, new TranslatedWithParamsTranslationParams(coins, food));
        Assert.Equal($"{coins}, {_locale.Get("common.resource_type.food")}", list.Text);
        Assert.Contains("500", list.Text, StringComparison.Ordinal);

        _locale.SetLanguage(Language.Russian);

        Assert.EndsWith(", " + _locale.Get("common.resource_type.food"), list.Text, StringComparison.Ordinal);
    }

    [Fact]
    public void Fractions_are_written_as_the_language_does_it()
    {
        var sum = _game.Stage.Permanent.Add(new Label("1.7M"));
        var written = _game.Stage.Permanent.Add(new Label("1,7M"));
        Assert.Equal(sum.Width, written.Width);

        _locale.SetLanguage(Language.Russian);

        Assert.Equal(sum.Width, written.Width);
        // Text keeps what was put into the label, whatever the language writes on screen; that is
        // why these tests compare widths.
        Assert.Equal("1.7M", sum.Text);
    }

    [Fact]
    public void Thousands_are_set_apart_as_the_language_does_it()
    {
        var sum = _game.Stage.Permanent.Add(new Label("+1,234,567"));
        // Already written with no-break spaces, so it gives the width that the first label should
        // have in Russian.
        var spaced = _game.Stage.Permanent.Add(new Label("+1\u00A0234\u00A0567"));
        // None of these commas is followed by a group of exactly three digits, so the language
        // must leave them alone.
        var other = _game.Stage.Permanent.Add(new Label("1,23, 4,5678, 20"));
        float english = sum.Width, untouched = other.Width;

        _locale.SetLanguage(Language.Russian);

        Assert.NotEqual(english, sum.Width);
        Assert.Equal(spaced.Width, sum.Width);
        Assert.Equal(untouched, other.Width);
        Assert.Equal("+1,234,567", sum.Text);
    }

    [Fact]
    public void Case_changes_parameters_and_leaves_their_tags_letters()
    {
        var plain = Show(Any, "<b>Zoë");
        var upper = Show(Any, new Cased("<b>Zoë", isUpper: true));
        // The ë shows that letters beyond plain Latin are raised too.
        Assert.Equal(plain.Text.ToUpperInvariant(), upper.Text);
    }

    [Fact]
    public void Readiness_is_told_once()
    {
        int told = 0;
        _locale.ReadyEvent += _ => told++;
        // Initialize raises the event, not the constructor, so subscribing just before it is early
        // enough; the second call must stay silent.
        _locale.Initialize();
        _locale.Initialize();
        Assert.True(_locale.IsReady);
        Assert.Equal(1, told);
    }

    /// <summary>
    /// The text under this key is nothing but its parameter, so what a label shows is the parameter
    /// alone.
    /// </summary>
    private static TextKey Any => new("empty.text.field_param1");

    private LocalService Start() => new(Preferences, _game.Systems.Log, _game.Systems.ContentFolder);

    private Label Show(TextKey key, params object?[] parameters)
    {
        var label = new Label(key, parameters);
        _game.Stage.Permanent.Add(label);
        return label;
    }
}
