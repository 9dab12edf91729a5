/*
 * Plays short clips on a made-up robot and checks where its parts stand, which are visible and
 * which events are heard. Play or Queue chooses a clip, Update moves the time on, and only then do
 * Place, TryPlace and Point show the result. The test class is created anew for each test, so the
 * player and the list of heard events start fresh.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Figures;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Tests.Figures;

public sealed class FigurePlayerTests
{
    private readonly FigurePlayer _player = new(MakeFigure());
    private readonly List<string> _heard = [];

    public FigurePlayerTests() => _player.Heard += (name, value) => _heard.Add($"{name} {value}");

    [Fact]
    public void Parts_move_with_their_parents_round_their_pivots()
    {
        _player.Play("nod", blend: 0);
        _player.Update(1);

        // The body moved 10 to the right; the head turned a quarter clockwise round (50, 20).
        AssertNear(new Vector2(60, 20), Place(1, new Vector2(50, 20)));
        // The point lies 10 to the right of the pivot. The quarter turn brings it to (50, 30) and
        // the body's move to (60, 30). The mouth is the same point of the same part.
        AssertNear(new Vector2(60, 30), Place(1, new Vector2(60, 20)));
        AssertNear(new Vector2(60, 30), _player.Point("mouth"));
    }

    [Fact]
    public void Higher_track_replaces_only_what_it_speaks_of()
    {
        _player.Play("nod", blend: 0);
        _player.Play("look", 1, 0);
        _player.Update(1);

        // The look on track 1 sets the head's turn to 0, but the body's move from track 0 still
        // counts: 60 + 10 = 70. At 1 s the swap from 0.5 s has replaced part 2 by part 3.
        AssertNear(new Vector2(70, 20), Place(1, new Vector2(60, 20)));
        Assert.False(_player.TryPlace(2, out _, out _));
        Assert.True(_player.TryPlace(3, out _, out _));
    }

    [Fact]
    public void Events_come_once_in_every_pass_also_across_long_frames()
    {
        _player.Play("beat", blend: 0);
        _player.Update(2.5f);
        // 2.5 s of a loop of 1 s pass the event at 0.25, 1.25 and 2.25.
        Assert.Equal(["tick 3", "tick 3", "tick 3"], _heard);

        _heard.Clear();
        _player.Play("look", blend: 0);
        _player.Update(5);
        _player.Update(5);
        // The clip has no events of its own, so the player itself tells of the end, and doesn't
        // repeat it in the second update.
        Assert.Equal(["end 0"], _heard);
    }

    [Fact]
    public void State_goes_on_when_something_else_ends_above_it()
    {
        var states = new FigureStates(_player).Add("looking", "look").Add("resting", "beat").AtEnd("looking", "resting");
        states.Enter("looking");
        _player.Play("nod", 1);

        // The nod has ended after 1 s, but the look lasts 2 s. The state must wait for its own
        // clip, which ends during the next update.
        _player.Update(1.5f);
        Assert.Equal("looking", states.State);

        _player.Update(1);
        Assert.Equal("resting", states.State);
    }

    [Fact]
    public void Blend_starts_from_what_the_track_showed()
    {
        _player.Play("nod", blend: 0);
        _player.Update(1);
        // Playing null fades the track out. The body stood at 10, so it is at 5 after half of the
        // blend, and at 0 after 1.1 s.
        _player.Play(null, blend: 1);
        _player.Update(0.5f);
        AssertNear(new Vector2(5, 0), Place(0, Vector2.Zero));
        _player.Update(0.6f);
        AssertNear(Vector2.Zero, Place(0, Vector2.Zero));
    }

    [Fact]
    public void Queued_clip_follows_when_the_loop_has_ended()
    {
        _player.Play("beat", blend: 0);
        _player.Queue("nod", blend: 0);
        _player.Update(0.5f);
        Assert.Equal("beat", _player.ClipOn(0));
        _player.Update(1);
        Assert.Equal("nod", _player.ClipOn(0));
        // The loop ends its pass at 1 s, and the remaining half second of the update already
        // belongs to the nod.
        Assert.Equal(0.5f, _player.TimeOn(0), 3);
    }

    private static FigureData MakeFigure()
    {
        FigureChannel Channel(int part, FigureProperty property, Vector2 end) =>
            new(part, property, [new FigureKey(0, Vector2.Zero, FigureEasing.InOut), new FigureKey(1, end, FigureEasing.Linear)]);

        // No sprite is needed, because these tests ask for places and draw nothing.
        FigurePart Part(string name, int parent, Vector2 pivot, bool hidden = false) => new(name, parent, pivot, hidden, null!);
        FigureClip Clip(string name, float length, bool loop, FigureChannel[] channels, FigureSwap[] swaps, FigureEvent[] events) =>
            new(name, length, loop, channels, swaps, events);

        FigureClip[] clips =
        [
            Clip(
                "nod",
                1,
                false,
                [Channel(0, FigureProperty.Move, new Vector2(10, 0)), Channel(1, FigureProperty.Turn, new Vector2(90, 0))],
                [],
                []),
            Clip(
                "look",
                2,
                false,
                [new FigureChannel(1, FigureProperty.Turn, [new FigureKey(0, Vector2.Zero, FigureEasing.Linear)])],
                [new FigureSwap("eyes", [2, 3], [new FigureSwapKey(0, 2), new FigureSwapKey(0.5f, 3)])],
                []),
            Clip("beat", 1, true, [], [], [new FigureEvent("tick", 0.25f, 3)]),
        ];
        return new FigureData(
            "robot",
            new Vector2(100, 100),
            [
                Part("body", -1, new Vector2(50, 90)), Part("head", 0, new Vector2(50, 20)),
                Part("eyes-open", 1, new Vector2(50, 20)), Part("eyes-closed", 1, new Vector2(50, 20), true),
            ],
            [new FigurePoint("mouth", 1, new Vector2(60, 20))],
            clips.ToDictionary(clip => clip.Name));
    }

    private static void AssertNear(Vector2 expected, Vector2 actual) =>
        Assert.True((expected - actual).Length() < 0.01f, $"{expected} is not {actual}");

    /// <summary>
    /// Ignores whether the part is visible, so it suits only parts that no clip hides, as the body
    /// and the head here.
    /// </summary>
    private Vector2 Place(int part, Vector2 point)
    {
        _player.TryPlace(part, out var place, out _);
        return place.Map(point);
    }
}
