/*
 * Checks the English and Russian text files that lie beside the tests, without starting a game.
 * Both are read once into dictionaries that the tests share. Some tests compare the two with each
 * other, and others check that keys computed by the game's code for resources and rewards really
 * exist in them.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Game.Tests.Foundation.Localisation;

/// <summary>The texts that are shipped.</summary>
public sealed partial class TextTableTests
{
    /// <summary>
    /// Read when the class is first used, so a missing or malformed file fails each test that
    /// touches either dictionary.
    /// </summary>
    private static readonly Dictionary<string, string> English = Read("en-us"), Russian = Read("ru-ru");

    [Fact]
    public void Both_languages_have_every_text()
    {
        Assert.NotEmpty(English);
        // Sorted on both sides, so the order of the entries in a file does not matter.
        Assert.Equal(English.Keys.Order(StringComparer.Ordinal), Russian.Keys.Order(StringComparer.Ordinal));
        Assert.All(English.Concat(Russian), static text => Assert.False(string.IsNullOrWhiteSpace(text.Value), text.Key));
    }

    /// <summary>
    /// Marks are sorted, so a translation may move its parameters about, but may not lose, add or
    /// repeat one.
    /// </summary>
    [Fact]
    public void Both_languages_use_the_same_parameters_and_tags() =>
        Assert.All(English, static text => Assert.Equal(Marks(text.Value), Marks(Russian[text.Key])));

    [Fact]
    public void Every_text_can_be_filled()
    {
        // Ten values, 100 to 109, fill the places 0 to 9; a text that asks for a higher one makes
        // string.Format throw.
        object[] parameters = [.. Enumerable.Range(100, 10)];
        Assert.All(
            English.Concat(Russian),
            text => Assert.DoesNotMatch(@"\{\d", string.Format(CultureInfo.InvariantCulture, text.Value, parameters)));
    }

    [Fact]
    public void Resources_and_rewards_have_names()
    {
        Assert.All(Enum.GetValues<ResourceType>(), static resource => Assert.Contains(resource.GetResourceName().Key, English.Keys));
        // A reward's name only has to begin some key, while a resource's name must be a whole key.
        Assert.All(
            Enum.GetValues<CollectionDataRewardType>().Select(static reward => reward.GetRewardName()).Where(static name => name != ""),
            static name => Assert.Contains(English.Keys, key => key.StartsWith(name, StringComparison.Ordinal)));
        Assert.Throws<ArgumentOutOfRangeException>(static () => ((ResourceType)99).GetResourceName());
    }

    /// <summary>
    /// Russian needs three forms where English has two: for 1, 2 and 5 treats the Russian texts all
    /// differ, while 2 and 5 share the English word.
    /// </summary>
    [Theory]
    [InlineData(ResourceType.Coins, 680_000, "coins", "монет")]
    [InlineData(ResourceType.Energy, 15, "energy", "энергии")]
    [InlineData(ResourceType.Experience, 900, "experience", "опыта")]
    [InlineData(ResourceType.Food, 1, "treat", "лакомство")]
    [InlineData(ResourceType.Food, 2, "treats", "лакомства")]
    [InlineData(ResourceType.Food, 5, "treats", "лакомств")]
    [InlineData(ResourceType.GoldenChest, 1, "golden chest", "золотой сундук")]
    public void The_name_of_a_reward_suits_its_amount(ResourceType type, long amount, string english, string russian)
    {
        string name = new RewardItem(type, amount).GetResourceName().Key;
        Assert.Equal((english, russian), (English[name], Russian[name]));
    }

    private static Dictionary<string, string> Read(string language) =>
        JsonSerializer.Deserialize<Dictionary<string, string>>(
            File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "texts", language + ".json")))!;

    private static IEnumerable<string> Marks(string text) =>
        Mark.Matches(text).Select(static mark => mark.Value).Order(StringComparer.Ordinal);

    /// <summary>
    /// A tag is matched up to its closing bracket, so whatever it carries inside must agree between
    /// the languages too.
    /// </summary>
    [GeneratedRegex(@"\{\d+\}|</?\w+[^>]*>")]
    private static partial Regex Mark { get; }
}
