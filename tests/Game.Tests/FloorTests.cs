using NetArchTest.Rules;

namespace HoardQuest.Game.Tests;

/// <summary>Checks that each room of the game, a folder of its project, uses only the rooms that it may.</summary>
public sealed class FloorTests
{
    private const string Root = "HoardQuest.Game.";
    private const string Top = "App";

    // Each may know those before it. All other rooms are features, which may know these and each other.
    private static readonly string[] Ground =
        ["Foundation", "Analytics", "Server", "Accounts", "Screens", "Player", "Tutorials", "Content"];

    [Fact]
    public void Rooms_know_only_those_below()
    {
        var game = typeof(GlobalEventsModel).Assembly;
        string[] rooms =
        [
            .. game.GetTypes().Select(type => type.Namespace ?? "")
                .Where(name => name.StartsWith(Root, StringComparison.Ordinal))
                .Select(name => name.Split('.')[2]).Distinct(),
        ];
        string[] features = [.. rooms.Except(Ground).Where(room => room != Top)];
        List<string> backWays = [];
        foreach (string room in Ground.Concat(features))
        {
            string[] below = features.Contains(room) ? [.. Ground, .. features] : Ground[..(Array.IndexOf(Ground, room) + 1)];
            string[] above = [.. rooms.Except(below).Select(other => Root + other)];
            var rule = Types.InAssembly(game).That().ResideInNamespace(Root + room).ShouldNot().HaveDependencyOnAny(above);
            backWays.AddRange((rule.GetResult().FailingTypes ?? []).Select(type => $"{type.FullName}: {type.Explanation}"));
        }

        Assert.True(backWays.Count == 0, string.Join(Environment.NewLine, backWays));
    }
}
