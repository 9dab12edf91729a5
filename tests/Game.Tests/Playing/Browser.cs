using System.Text.RegularExpressions;
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Loop;

namespace HoardQuest.Game.Tests.Playing;

/// <summary>The player's browser, for signing in as one of the test people.</summary>
/// <param name="person">The button that the player presses there; null if the player never looks.</param>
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

    /// <summary>The page that the last sign-in ended with.</summary>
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
            string id = Buttons().Matches(page).Single(button => button.Groups["name"].Value == Person).Groups["id"].Value;
            using FormUrlEncodedContent form = new([new("person", id)]);
            using var answer = await client.PostAsync(address, form);
            LastPage = await answer.Content.ReadAsStringAsync();
        }
    }

    [GeneratedRegex("""value="(?<id>\d*)">(?<name>\w+)</button>""")]
    private static partial Regex Buttons();
}
