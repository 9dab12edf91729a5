/*
 * Checks how GameEventProgress.At turns the steps of an event and a number of chips into the state
 * of one bar, and how that state is written as text.
 */
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Tests.LiveEvents.GameEvents;

public sealed class GameEventProgressTests
{
    /// <summary>
    /// Chips of earlier groups are taken off first: with 350, group A uses 200, and 150 of 200 is
    /// past B's first step, so step 4 is next. Exactly 30 of 30 moves on to the next group, while
    /// chips beyond the last group stop at its total.
    /// </summary>
    [Theory]
    [InlineData("A:100 A:200", 0, "0 of 300, next 1")]
    [InlineData("A:100 A:200", 100, "100 of 300, next 2")]
    [InlineData("A:100 A:200", 250, "250 of 300, next 2")]
    [InlineData("A:100 A:200", 420, "300 of 300, next 2")]
    [InlineData("A:30 B:60", 29, "29 of 30, next 1")]
    [InlineData("A:30 B:60", 30, "0 of 60, next 2")]
    [InlineData("A:100 A:100 B:100 B:100", 350, "150 of 200, next 4")]
    [InlineData("", 5, "0 of 0, next ")]
    public void A_bar_holds_the_steps_of_one_group(string steps, long chips, string expected)
    {
        // The letter before the colon is the group, the rest the condition, and ids count from 1.
        GameEventModel settings = new()
        {
            Steps = [.. steps.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static (step, index) =>
                new GameEventStep { GroupId = step[..1], Condition = long.Parse(step[2..], null), RewardId = $"{index + 1}" })],
        };

        var progress = GameEventProgress.At(settings, chips);

        // Without steps NextStep is null, which is written as nothing.
        Assert.Equal(expected, $"{progress.CoinsForCurrentSteps} of {progress.Total}, next {progress.NextStep?.RewardId}");
    }

    [Fact]
    public void A_bar_writes_plain_numbers()
    {
        GameEventModel settings = new() { Steps = [new() { GroupId = "A", Condition = 12_000, RewardId = "1" }] };

        Assert.Equal("5600 / 12000", GameEventProgress.At(settings, 5600).ToString());
        Assert.Equal("0 / 12000", GameEventProgress.At(settings, 0).ToString());
    }
}
