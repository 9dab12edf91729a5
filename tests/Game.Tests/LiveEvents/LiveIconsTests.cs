using HoardQuest.Game.LiveEvents.GreatVillage;
using HoardQuest.Game.LiveEvents.Icons;

namespace HoardQuest.Game.Tests.LiveEvents;

public sealed class LiveIconsTests
{
    [Fact]
    public void The_icons_close_up_also_when_one_event_begins_as_another_ends() => PlayedGame.Play(static game =>
    {
        var icons = game.Stage.Find<LiveIcons>()!;
        LiveIcon ending = Create(rank: 0), beginning = Create(rank: 1), staying = Create(rank: 2);
        icons.AddEvent(ending);
        icons.AddEvent(staying);
        game.Run(1);
        var (first, second) = (ending.Position, staying.Position);

        icons.AddEvent(beginning);
        icons.Remove(ending);
        game.Run(1);

        Assert.Equal((first, second), (beginning.Position, staying.Position));
    });

    private static LiveIcon Create(int rank) =>
        new(Pictures.EventGreatVillageIcon, static () => new GreatVillageGameEventWindow()) { Rank = rank };
}
