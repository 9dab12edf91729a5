/*
 * Runs one layer of a figure's animation: the clock of its clip, the events it passes, the queued
 * clip and the blend from the pose before. FigurePlayer calls Update each frame to move time on,
 * and Apply when it needs the pose, which writes this track's values over those of lower tracks.
 * What Apply leaves in _output is also where the next blend starts, so Play builds on the last
 * Apply.
 */
using HoardQuest.Engine.Drawing;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Figures;

internal sealed record QueuedClip(FigureClip Clip, string Name, float Blend);

/// <summary>One clip at a time, and the blend from what was there before it.</summary>
internal sealed class FigureTrack(int parts)
{
    private readonly FigurePose _from = new(parts);
    private readonly FigurePose _output = new(parts);
    private float _blendTime;
    private float _blendLength;

    public FigureClip? Clip { get; private set; }

    public string? Name { get; private set; }

    public float Time { get; private set; }

    public float Speed { get; set; } = 1;

    public QueuedClip? Next { get; set; }

    public bool IsPlaying => Clip is { } clip && (clip.Loop || Time < clip.Length);

    /// <summary>Whether the pose may change in the next frame.</summary>
    public bool IsMoving => IsPlaying || _blendTime < _blendLength;

    public void Play(FigureClip? clip, string? name, float blend)
    {
        // During a blend _output holds the blended values, so a clip that interrupts it starts
        // from what was last posed, without a jump.
        _from.CopyFrom(_output);
        (Clip, Name, Time, Speed, Next) = (clip, name, 0, 1, null);
        (_blendTime, _blendLength) = (0, blend);
    }

    /// <summary>Moves on and notes the events that it passes. Only the lowest track holds its last pose.</summary>
    public void Update(float seconds, bool isLowest, List<FigureEvent> heard)
    {
        _blendTime += seconds;
        float left = seconds * Speed;
        // One long frame may pass several rounds. With a looping clip of 1 s at 0.9 and 0.3 left,
        // the first pass stops at 1 and the second reaches 0.2. A clip without length is kept out,
        // as its rounds would use up no time and the loop would not end.
        while (left > 0 && Clip is { Length: > 0 } clip && (clip.Loop || Time < clip.Length))
        {
            float before = Time;
            bool ends = before + left >= clip.Length;
            Time = ends ? clip.Length : before + left;
            left = ends ? left - (clip.Length - before) : 0;
            Hear(clip, before, Time, heard);
            if (ends)
            {
                EndRound(clip, isLowest, heard);
            }
        }
    }

    /// <summary>Puts what this track says over what the lower ones said.</summary>
    public void Apply(FigurePose pose)
    {
        _output.Reset();
        if (Clip is { } clip)
        {
            // By index, since foreach would allocate an enumerator in every frame.
            for (int i = 0; i < clip.Channels.Count; i++)
            {
                // Needs at least one key, in order of time. Outside the keys the nearest one
                // holds.
                var channel = clip.Channels[i];
                _output.Set(FigurePose.Index(channel.Part, channel.Property), At(channel.Keys, Time));
            }
        }

        if (_blendTime < _blendLength)
        {
            Blend(pose, FigureCurve.At(FigureEasing.InOut, _blendTime / _blendLength));
        }

        for (int i = 0; i < pose.Count; i++)
        {
            if (_output.IsSet(i))
            {
                pose.Set(i, _output[i]);
            }
        }
    }

    private static Vector2 At(IReadOnlyList<FigureKey> keys, float time)
    {
        int next = 0;
        while (next < keys.Count && keys[next].Time <= time)
        {
            next++;
        }

        if (next == 0)
        {
            return keys[0].Value;
        }

        if (next == keys.Count)
        {
            return keys[^1].Value;
        }

        // The later key's easing shapes the way to it. Since a.Time <= time < b.Time, the divisor
        // is above zero.
        var (a, b) = (keys[next - 1], keys[next]);
        return Vector2.Lerp(a.Value, b.Value, FigureCurve.At(b.Easing, (time - a.Time) / (b.Time - a.Time)));
    }

    private static void Hear(FigureClip clip, float before, float after, List<FigureEvent> heard)
    {
        for (int i = 0; i < clip.Events.Count; i++)
        {
            var what = clip.Events[i];
            // The start is left out and the end counted, so an event on the border of two frames
            // is heard once. Events at 0 need the extra case, or no round would reach them.
            if ((what.Time > before || (what.Time == 0 && before == 0)) && what.Time <= after)
            {
                heard.Add(what);
            }
        }
    }

    private void EndRound(FigureClip clip, bool isLowest, List<FigureEvent> heard)
    {
        if (!clip.Loop && isLowest)
        {
            heard.Add(new FigureEvent("end", clip.Length, 0));
        }

        // A queued clip goes before looping, so it also ends a clip that would otherwise go round
        // forever.
        if (Next is { } next)
        {
            Play(next.Clip, next.Name, next.Blend);
        }
        else if (clip.Loop)
        {
            Time = 0;
        }
        else if (!isLowest)
        {
            // Lower tracks show through again, while Name still tells which clip was last.
            Clip = null;
        }
    }

    private void Blend(FigurePose beneath, float share)
    {
        for (int i = 0; i < beneath.Count; i++)
        {
            // A side that says nothing counts as the value beneath, so a property that only the
            // old clip moved glides back to the lower tracks.
            if (_output.IsSet(i) || _from.IsSet(i))
            {
                _output.Set(i, Vector2.Lerp(_from.IsSet(i) ? _from[i] : beneath[i], _output.IsSet(i) ? _output[i] : beneath[i], share));
            }
        }
    }
}

internal static class FigureCurve
{
    public static float At(FigureEasing easing, float u) => easing switch
    {
        FigureEasing.Linear => u,
        FigureEasing.In => u * u,
        FigureEasing.Out => 1 - (1 - u) * (1 - u),
        FigureEasing.Back => 1 + 2.7f * MathF.Pow(u - 1, 3) + 1.7f * MathF.Pow(u - 1, 2),
        FigureEasing.Hold => 0,
        _ => u < 0.5f ? 2 * u * u : 1 - 2 * (1 - u) * (1 - u),
    };
}
