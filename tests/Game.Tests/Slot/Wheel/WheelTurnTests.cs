/*
 * Checks the motion of the wheel as plain arithmetic, without stage or server. Each test advances
 * a WheelTurn by hand, tells it with StopAt where to rest, and watches its phase, angle and speed
 * until it is Resting.
 */
using HoardQuest.Game.Slot.Wheel;

namespace HoardQuest.Game.Tests.Slot.Wheel;

public sealed class WheelTurnTests
{
    private static readonly WheelMotion Settings = new();

    [Theory]
    [InlineData(1 / 120f)]
    [InlineData(1 / 60f)]
    [InlineData(0.7f)]
    public void The_wheel_rests_on_its_sector_wherever_it_began_and_however_long_the_frames_are(float frame)
    {
        foreach (float start in (float[])[0, 100, 337.5f])
        {
            // Sixteen targets: the middles of the eight sectors and the lines between them, where
            // a turn without an answer rests.
            for (float target = 0; target < 360; target += 22.5f)
            {
                var turn = new WheelTurn(Settings, start);
                turn.Advance(Settings.StartWeelSpinningSeconds);
                turn.StopAt(target);
                float seconds = 0;
                for (; turn.Phase != WheelPhase.Resting && seconds < 10; seconds += frame)
                {
                    turn.Advance(frame);
                }

                Assert.InRange(seconds, Settings.EndWeelSpinningSeconds * 0.9f, 5);
                // The angle may hold whole turns. The remainder is the shortest way to the target,
                // so 359.995 against 0 counts as -0.005.
                Assert.Equal(0, MathF.IEEERemainder(turn.Angle - target, 360), 0.01f);
            }
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(135)]
    [InlineData(337.5f)]
    public void Once_it_brakes_it_always_rests_after_the_same_time(float target)
    {
        var turn = new WheelTurn(Settings, 0);
        turn.Advance(Settings.StartWeelSpinningSeconds);
        turn.StopAt(target);
        // Steps of a millisecond, so at most that much of the braking has passed when the loop
        // ends.
        while (turn.Phase != WheelPhase.Stopping)
        {
            turn.Advance(0.001f);
        }

        turn.Advance(Settings.EndWeelSpinningSeconds - 0.01f);
        Assert.Equal(WheelPhase.Stopping, turn.Phase);
        turn.Advance(0.01f);
        Assert.Equal(WheelPhase.Resting, turn.Phase);
    }

    [Fact]
    public void The_wheel_never_jerks_or_turns_back()
    {
        const float Frame = 1 / 60f;
        var turn = new WheelTurn(Settings, 0);
        float angle = 0, speed = 0;
        for (int frame = 0; turn.Phase != WheelPhase.Resting; frame++)
        {
            Assert.True(frame < 1000);
            // After 200 frames, about 3.3 seconds, the wheel learns its target while it is
            // turning.
            if (frame == 200)
            {
                turn.StopAt(135);
            }

            turn.Advance(Frame);
            float now = (turn.Angle - angle) / Frame;
            // The speed is measured from the angles. The small negative margin allows for
            // rounding, not for turning back.
            Assert.InRange(now, -0.1f, turn.Speed * 1.02f);
            // From one frame to the next the speed may change by 45 degrees a second at most.
            Assert.InRange(now - speed, -45, 45);
            (angle, speed) = (turn.Angle, now);
        }
    }
}
