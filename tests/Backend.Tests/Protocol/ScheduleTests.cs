/*
 * Checks the clock arithmetic of offers and time triggers against tables of hours. Each row is
 * turned into a model and a moment counted from one fixed beginning, and the model is then asked
 * for its state at that moment. Nothing waits or reads the real clock, so the results depend on
 * the rows alone. Offers answer with a state, the time left in it and a count of reopenings,
 * triggers with a phase and its two ends.
 */
using System.Globalization;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Backend.Tests.Protocol;

/// <summary>What game and server both work out from a schedule and the clock. All moments are hours after the beginning.</summary>
public sealed class ScheduleTests
{
    /// <summary>
    /// Marks a missing end or start in the expected columns: TimeSpan.MaxValue for offers, the
    /// least or greatest DateTimeOffset for triggers. The -1 in the moment column of Triggers is a
    /// real hour before the beginning, as moments are not translated.
    /// </summary>
    private const double Never = -1;

    private static readonly DateTimeOffset Beginning = new(2026, 1, 1, 10, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// Hours that an offer lives and rests, how the rest is counted, its limit, openings counted before; moment; state and count.
    /// </summary>
    public static TheoryData<double, double, ResetIntervalType, int, int, double, bool, double, int> Offers => new()
    {
        { 2, 24, ResetIntervalType.FromOfferOpened, 0, 0, 1, true, 1, 0 },
        { 2, 24, ResetIntervalType.FromOfferOpened, 0, 0, 2, false, 22, 0 },
        { 2, 24, ResetIntervalType.FromOfferOpened, 0, 0, 24.5, true, 1.5, 1 },
        { 2, 24, ResetIntervalType.FromOfferClosed, 0, 0, 25, false, 1, 0 },
        { 2, 24, ResetIntervalType.FromOfferClosed, 0, 0, 26, true, 2, 1 },
        { 2, 24, ResetIntervalType.FromOfferOpened, 1, 0, 24, true, 2, 1 },
        { 2, 24, ResetIntervalType.FromOfferOpened, 1, 0, 26, false, Never, 1 },
        { 2, 24, ResetIntervalType.FromOfferOpened, 2, 2, 2, false, Never, 2 },
        { 0, 0, ResetIntervalType.FromOfferOpened, 0, 3, 1, false, Never, 3 },
        { 3, 2, ResetIntervalType.FromOfferOpened, 0, 0, 3, true, 3, 1 },
    };

    /// <summary>
    /// With 2 hours of life and 24 of rest, an offer counted from its opening returns at hour 24,
    /// one counted from its close at hour 26. The closing hour itself already counts as closed.
    /// With 3 and 2 the rest is over before the life is, so the offer reopens at hour 3 with 3 full
    /// hours left.
    /// </summary>
    [Theory]
    [MemberData(nameof(Offers))]
    public void An_offer_comes_back_by_the_clock(
        double life, double rest, ResetIntervalType type, int limit, int countedBefore,
        double moment, bool isOpened, double left, int count)
    {
        OfferModel offer = new()
        {
            LifeTime = TimeSpan.FromHours(life), ResetInterval = TimeSpan.FromHours(rest), ResetIntervalType = type, Repeat = limit,
        };
        // Equal open and close times stand for an offer that was not ended early: at hour 1 of a
        // life of 2 it is still open.
        OfferRecordModel record = new() { OpenTime = Beginning, CloseTime = Beginning, RepeatCount = countedBefore };

        var state = offer.GetCurrentState(record, Beginning.AddHours(moment));

        Assert.Equal((isOpened, left < 0 ? TimeSpan.MaxValue : TimeSpan.FromHours(left)), state);
        // The count covers reopenings, not the first opening, and builds on those counted before.
        // With a limit of 1 the offer is open again at hour 24, closed for good at hour 26, and
        // the count stays 1.
        Assert.Equal(count, offer.GetRepeatCount(record, Beginning.AddHours(moment)));
    }

    [Fact]
    public void An_offer_that_was_ended_early_counts_from_there()
    {
        OfferModel offer = new() { LifeTime = TimeSpan.FromHours(2), ResetInterval = TimeSpan.FromHours(24) };
        OfferRecordModel record = new() { OpenTime = Beginning, CloseTime = Beginning.AddHours(1) };

        // The wait is the interval less the life time, 24 - 2 = 22 hours, taken from the early
        // close at hour 1, so the offer returns at hour 23 and not at 24.
        Assert.Equal((false, TimeSpan.FromHours(22)), offer.GetCurrentState(record, Beginning.AddHours(1)));
        // Without a record the offer is closed and has no opening ahead.
        Assert.Equal((false, TimeSpan.MaxValue), offer.GetCurrentState(null, Beginning));
    }

    /// <summary>Hours of the intervals, how often they run; moment; whether they are on, since when, until when.</summary>
    public static TheoryData<string, int, double, bool, double, double> Triggers => new()
    {
        { "2 1", 0, -1, false, Never, 0 },
        { "2 1", 0, 0, true, 0, 2 },
        { "2 1", 0, 2, true, 0, 2 },
        { "2 1", 0, 2.5, false, 2, 3 },
        { "2 1", 0, 4.5, true, 3, 5 },
        { "2 1", 1, 4.5, false, 3, Never },
        { "", 0, 5, true, 0, Never },
    };

    /// <summary>
    /// The intervals "2 1" mean on for hours 0 to 2, off to 3, on again to 5. Hour 2 still belongs
    /// to the first phase, unlike the closing hour of an offer. One repeat leaves the trigger off
    /// for good from hour 3, and no intervals at all leave it on without end.
    /// </summary>
    [Theory]
    [MemberData(nameof(Triggers))]
    public void A_time_trigger_is_on_and_off_by_turns(string intervals, int repeat, double moment, bool isActive, double start, double end)
    {
        // Dropping empty entries turns an empty text into an empty list; otherwise int.Parse would
        // throw on the empty piece.
        TimeTriggerModel trigger = new()
        {
            InitialTime = Beginning,
            Repeat = repeat,
            Intervals = [.. intervals.Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .Select(static hours => TimeSpan.FromHours(int.Parse(hours, CultureInfo.InvariantCulture)))],
        };

        Assert.Equal(
            new TriggerPhase(
                isActive,
                start < 0 ? DateTimeOffset.MinValue : Beginning.AddHours(start),
                end < 0 ? DateTimeOffset.MaxValue : Beginning.AddHours(end)),
            trigger.PhaseAt(Beginning.AddHours(moment)));
    }
}
