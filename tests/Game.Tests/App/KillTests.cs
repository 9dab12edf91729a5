/*
 * Looks at the disk at the very moment a request goes out, to see whether the game could pick up
 * the matter after being killed. Watch hooks into the network and notes the state of the
 * preferences file before it passes a request on. The payment and the account test each expect a
 * single true: one call, and known in time. The guest's key involves no request, so that test
 * reads the file itself.
 */
using System.Text.Json.Nodes;
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Foundation.Storage;
using HoardQuest.Game.Tests.Foundation;
using HoardQuest.Game.Tests.Monetisation;

namespace HoardQuest.Game.Tests.App;

/// <summary>
/// A game that is killed can't save anything. What it needs to know at the next start about a request must be on the disk before the
/// request is sent.
/// </summary>
public sealed class KillTests
{
    [Fact]
    public void The_key_to_a_guests_account_is_kept_before_anybody_uses_it()
    {
        using TemporaryFolder folder = new();
        using HeadlessGame game = new(new Surroundings { DataFolder = folder.Path });
        PersistentManager records = new(game.Systems.Preferences, new ImaginaryWindow(), game.Loop, game.Systems.Log, dataFolder: null);

        var key = new Installation(game.Systems.Preferences, records).Identify();
        // The key is still pending here. By the time it is handed out the file must contain it.
        Assert.False(key.IsCompleted);

        Assert.Contains(game.Await(key), File.ReadAllText(folder["preferences.json"]), StringComparison.Ordinal);
    }

    [Fact]
    public void A_payment_is_known_before_its_goods_are_asked_for() => PlayedGame.Play(static game =>
    {
        var paid = Watch(game, "iap/purchase", static (question, kept) =>
            kept.Contains(question["transactionId"]!.GetValue<string>(), StringComparison.Ordinal));

        game.Buy("gold_1");

        Assert.Equal([true], paid);
    });

    [Fact]
    public void The_new_account_is_known_before_the_guests_game_moves_there()
    {
        using var game = PlayedGame.OpenServices(browser: new Browser());
        // The new account counts as known if a stored text whose name ends in "_next" isn't empty.
        var moved = Watch(game, "account/move", static (_, kept) => JsonNode.Parse(kept)!["strings"]!.AsObject().Any(static entry =>
            entry.Key.EndsWith("_next", StringComparison.Ordinal) && entry.Value!.GetValue<string>().Length > 0));

        game.Await(game.Container.Resolve<IAccountManager>().Login(LoginType.Facebook));

        Assert.Equal([true], moved);
    }

    /// <summary>Notes for each call to this path whether the disk knew of it when it was sent.</summary>
    private static List<bool> Watch(PlayedGame game, string path, Func<JsonNode, string, bool> isKept)
    {
        List<bool> calls = [];
        // Set before the action under test, and in force for all the game's requests; those to
        // other paths pass unnoted.
        game.Network.Trouble = (request, pass, cancellation) =>
        {
            if (request.RequestUri!.AbsolutePath.Contains(path, StringComparison.Ordinal))
            {
                var question = JsonNode.Parse(request.Content!.ReadAsStringAsync(cancellation).GetAwaiter().GetResult())!;
                SafeFile file = new(Path.Combine(game.Game.Systems.DataFolder!, "preferences.json"), game.Game.Systems.Log);
                // A file that can't be read counts as empty text. The note is made before the
                // request is passed on, so a later write can't improve it.
                calls.Add(isKept(question, file.Read(static text => text) ?? ""));
            }

            return pass(request, cancellation);
        };
        // Still empty here; the handler fills it as calls are made.
        return calls;
    }
}
