/*
 * Compares by name, in sorted order, the concrete IDataLoader classes of the game's assembly with
 * GameLoaders.Types, so a loader left out of the list or entered twice fails the test.
 */
using HoardQuest.Game.App.Loading;
using HoardQuest.Game.Foundation.Loading;

namespace HoardQuest.Game.Tests.App.Loading;

public sealed class GameLoadersTests
{
    [Fact]
    public void Every_loader_of_the_game_has_its_place()
    {
        var loaders = typeof(GameLoaders).Assembly.GetTypes()
            .Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(IDataLoader)));
        Assert.Equal(loaders.Select(loader => loader.Name).Order(), GameLoaders.Types.Select(loader => loader.Name).Order());
    }
}
