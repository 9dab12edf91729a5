/*
 * Checks how a counter widget moves from one number to the next. A headless game drives the widget
 * frame by frame, while a subclass notes the texts it writes, so that both the sequence of numbers
 * and the final state can be compared. The first value given to a counter only sets its starting
 * point; the second one starts the pulses.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Widgets;

namespace HoardQuest.Game.Tests.Foundation.Widgets;

public sealed class AnimatedCounterTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The way is split into at most five equal steps, rounded up: 0 to 8 gives 8 / 5 = 1.6, so
    /// steps of 2, and the fifth pulse stays at 8. A way of 3 needs only three steps of 1.
    /// </summary>
    [Theory]
    [InlineData(0, 8, "2 4 6 8 8")]
    [InlineData(0, 3, "1 2 3")]
    [InlineData(10, 2, "8 6 4 2 2")]
    [InlineData(100, 1_000_100, "200100 400100 600100 800100 1000100")]
    [InlineData(0, 1_234_567_890, "246913584 493827168 740740752 987654336 1234567890")]
    [InlineData(7, 7, "7")]
    public void Number_comes_to_its_value_in_pulses(long from, long to, string shown)
    {
        var counter = _game.Stage.Permanent.Add(new RecordingCounter { AnimateDecrement = true, Scale = 0.5f });
        counter.Value = from;
        counter.Shown.Clear();
        counter.Value = to;
        float largest = 0;
        for (int frame = 0; frame < 70; frame++)
        {
            _game.Step();
            largest = Math.Max(largest, counter.Scale);
        }

        // When the pulses end, the value itself is written once more.
        Assert.Equal(shown.Split(' '), counter.Shown.SkipLast(shown.Contains(' ') ? 1 : 0));
        // A pulse swells to 1.2 times the widget's own scale, 0.5 * 1.2 = 0.6, and an unchanged
        // value causes none.
        Assert.Equal(from == to ? 0.5f : 0.6f, largest, 0.001f);
        Assert.Equal((to, 0.5f), (counter.Value, counter.Scale));
    }

    [Fact]
    public void New_value_takes_over_from_the_number_in_sight()
    {
        var plate = new Node { Scale = 2 };
        var counter = _game.Stage.Permanent.Add(new RecordingCounter { PulsingNode = plate, WaitBeforeAnimation = 1 });
        counter.Value = 0;
        counter.Value = 50;
        // One second of waiting and two pulses of 50 / 5 = 10 lead to 20, from where the next
        // steps are (120 - 20) / 5 = 20.
        _game.Run(1.3);
        Assert.Equal("20", counter.Text);

        counter.Shown.Clear();
        counter.Value = 120;
        Assert.Equal(2, plate.Scale);
        _game.Run(2.2);
        Assert.Equal(["40", "60", "80", "100", "120", "120"], counter.Shown);

        // Without AnimateDecrement a lower number is written without pulses.
        counter.Value = 5;
        _game.Step();
        Assert.Equal(("5", 2), (counter.Text, plate.Scale));
    }

    [Fact]
    public void Number_is_written_as_its_place_asks_for()
    {
        var counter = _game.Stage.Permanent.Add(new AnimatedCounter { ConvertToSuffixedFormat = true, FormatString = "+{0}!" });
        Assert.Equal("+0!", counter.Text);
        // The suffixed form cuts off digits and does not round, or this would read 13k.
        counter.Value = 12_990;
        Assert.Equal("+12.9k!", counter.Text);
    }

    private sealed class RecordingCounter : AnimatedCounter
    {
        public List<string> Shown { get; } = [];

        protected override void ShowText(ReadOnlySpan<char> number)
        {
            Shown.Add(number.ToString());
            base.ShowText(number);
        }
    }
}
