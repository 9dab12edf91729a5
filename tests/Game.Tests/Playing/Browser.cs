using System.Text.RegularExpressions;
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Loop;

namespace HoardQuest.Game.Tests.Playing;

/// <summary>The player's browser, for signing in as one of the test people and for inviting one.</summary>
/// <param name="person">Whom the player chooses there; null if the player never looks.</param>
internal sealed partial class Browser(string? person = "Ann") : IWebPages
{
    public const string Nobody = "Nobody";

    public string? Person { get; set; } = person;

    /// <summary>Whether there is no browser on this computer.</summary>
    public bool IsMissing { get; init; }

    /// <summary>How often it has opened.</summary>
    public int Visits { get; private set; }

    /// <summary>The address that was opened last.</summary>
    public string Address { get; private set; } = "";

    /// <summary>The page that the last answer led to.</summary>
    public string LastPage { get; private set; } = "";

    public bool Open(string url)
    {
        Visits++;
        Address = url;
        if (Person is not null)
        {
            _ = Answer(new Uri(url), GameLoop.Current.Errand());
        }

        return !IsMissing;
    }

    private async Task Answer(Uri address, IDisposable errand)
    {
        using (errand)
        {
            using HttpClient client = new();
            string page = await client.GetStringAsync(address);
            var choice = Choices().Matches(page).Single(choice => choice.Groups["name"].Value == Person).Groups;
            using FormUrlEncodedContent form = new([new(choice["field"].Value, choice["id"].Value)]);
            using var answer = await client.PostAsync(address, form);
            LastPage = await answer.Content.ReadAsStringAsync();
        }
    }

    [GeneratedRegex("""name="(?<field>\w+)" value="(?<id>\d*)"> ?(?<name>\w+)<""")]
    private static partial Regex Choices();
}
