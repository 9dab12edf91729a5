/*
 * Checks that a call sees the player's last saved state, whether the latest change failed or came
 * from another player's call. The shields serve as a marker, and the values seen are collected and
 * compared at the end. Keeping the unsaved 2 would give 2 first, and missing the visitor's change
 * would give 1 twice.
 */
using HoardQuest.Backend.Players;

namespace HoardQuest.Backend.Tests.Players;

public sealed class RecentPlayersTests
{
    [Fact]
    public async Task A_player_is_always_as_he_was_saved_last()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        var other = await server.Join();
        List<int> seen = [];
        await server.Change(player, static owner => owner.State.Shields = 1);

        // This failed call changes nothing, the other player's call below does.
        await Assert.ThrowsAnyAsync<Exception>(() => server.Change(player, static owner =>
        {
            owner.State.Shields = 2;
            throw new InvalidOperationException("The rule breaks.");
        }));
        await server.Change(player, owner => seen.Add(owner.State.Shields));
        // Here the owner is changed within the visitor's call, so he is found by his uid and saved
        // explicitly.
        await server.Change(other, visitor =>
        {
            var owner = Player.Find(visitor.Call, player.Uid)!;
            owner.State.Shields = 3;
            owner.Save();
        });
        await server.Change(player, owner => seen.Add(owner.State.Shields));

        Assert.Equal([1, 3], seen);
    }
}
