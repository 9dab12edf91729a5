/*
 * Checks that two claims on one folder exclude each other: the second throws until the first is
 * disposed, while the holder may take its claim again without harm.
 */
using HoardQuest.Backend.Storage;
using HoardQuest.Game.Server;
using HoardQuest.Game.Tests.Foundation;

namespace HoardQuest.Game.Tests.Server;

public sealed class FolderClaimTests
{
    [Fact]
    public void A_second_game_waits_until_the_first_has_closed()
    {
        using TemporaryFolder folder = new();
        using FolderClaim first = new(folder.Path), second = new(folder.Path);
        first.Take();

        Assert.Throws<FolderInUseException>(second.Take);
        first.Take();
        first.Dispose();
        second.Take();

        Assert.Throws<FolderInUseException>(new FolderClaim(folder.Path).Take);
    }
}
