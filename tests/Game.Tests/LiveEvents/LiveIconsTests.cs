/*
 * Puts icons into the container of the running game and compares their positions after they have
 * settled.
 */
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.LiveEvents.Icons;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Tests.LiveEvents;

public sealed class LiveIconsTests
{
    [Fact]
    public void The_icons_close_up_also_when_one_event_begins_as_another_ends() => PlayedGame.Play(static game =>
    {
        var icons = game.Stage.Find<EventsIconsContainer>()!;
        EventIconView ending = Create(isTournament: true), beginning = Create(isTournament: false), staying = new();
        icons.Put(ending);
        icons.Put(staying);
        game.Run(1);
        var (first, second) = (ending.Position, staying.Position);

        // The new icon comes before the old one goes, so three are there for a moment. Afterwards
        // the staying icon has the first place and the new one the second, without a gap.
        icons.Put(beginning);
        icons.Remove(ending);
        game.Run(1);

        Assert.Equal((first, second), (staying.Position, beginning.Position));
    });

    /// <summary>
    /// The last argument throws, so a test fails if the icon ever calls it.
    /// </summary>
    private static EventIconView Create(bool isTournament)
    {
        GameEvent game = new(new GameEventModel { Id = "TropicalGameEvent" }, isTournament: isTournament);
        return new(game, GameEventIconRecord.Of(game.Id)!, static () => throw new NotSupportedException());
    }
}
