using System.Runtime.ExceptionServices;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Motion;

/// <summary>Makes the motions of one game loop and plays them, in the order in which they were made.</summary>
public sealed class Motions
{
    private readonly List<Motion> _playing = [];
    private readonly List<Motion> _added = [];

    /// <summary>Called with each exception of a callback; if null, the exception is rethrown.</summary>
    public Action<Exception>? Failed { get; set; }

    internal bool HasEnded { get; set; }

    public Tween To(float from, float to, float seconds, Action<float> set) => Change(from, to, seconds, set, MathHelper.Lerp);

    public Tween To(Vector2 from, Vector2 to, float seconds, Action<Vector2> set) => Change(from, to, seconds, set, Vector2.Lerp);

    /// <summary>Starts from the value that there is when the tween begins to play.</summary>
    public Tween To(Func<float> from, float to, float seconds, Action<float> set)
    {
        float start = 0;
        return new Tween(this, seconds, way => set(Between(start, to, way, MathHelper.Lerp))) { Beginning = () => start = from() };
    }

    /// <summary>An empty sequence. Fill it right away: it may begin within this frame.</summary>
    public Sequence Sequence() => new(this);

    public Tween Wait(float seconds) => new(this, seconds, static _ => { });

    /// <summary>Calls this once, when the time is up. For a call that repeats, loop a sequence.</summary>
    public Tween Wait(float seconds, Action then) => Wait(seconds).OnComplete(then);

    public Tween Along(MeasuredPath path, float seconds, Action<Vector3> set) => new(this, seconds, share => set(path.At(share)));

    /// <summary>Swings round a point of rest and comes back to it.</summary>
    /// <param name="seconds">How long it shakes.</param>
    /// <param name="strength">How far it swings along each axis.</param>
    /// <param name="set">Takes the distance from the point of rest.</param>
    /// <param name="random">Decides the directions.</param>
    /// <param name="vibrato">Swings a second.</param>
    /// <param name="randomness">How many degrees a swing may stray from a straight line to and fro.</param>
    /// <param name="fadeOut">Whether the swings get smaller.</param>
    public Tween Shake(
        float seconds, Vector3 strength, Action<Vector3> set, Random random, int vibrato = 10, float randomness = 90, bool fadeOut = true)
    {
        int swings = Math.Max((int)(vibrato * seconds), 2);
        Shaking shaking = new(strength, swings, randomness, fadeOut, random.Next());
        return new Tween(this, seconds, share => set(shaking.At(share))).SetEase(Ease.Linear);
    }

    /// <summary>
    /// Plays the motions on, once a frame. Those made since the last frame begin now, at time 0; those that callbacks
    /// make meanwhile wait for <see cref="Begin"/>.
    /// </summary>
    public void Update(float gameSeconds, float realSeconds)
    {
        int known = TakeAdded();
        Play(first: 0, known, gameSeconds, realSeconds);
        RemoveEnded();
    }

    /// <summary>Begins the motions made since this frame's update, so that the picture drawn next already shows their start.</summary>
    public void Begin()
    {
        int known = TakeAdded();
        Play(first: known, known, gameSeconds: 0, realSeconds: 0);
    }

    public void KillAll()
    {
        foreach (var motion in (Motion[])[.. _playing, .. _added])
        {
            motion.Kill();
        }
    }

    internal void Add(Motion motion) => _added.Add(motion);

    internal void Report(Exception problem)
    {
        if (Failed is null)
        {
            ExceptionDispatchInfo.Throw(problem);
        }

        Failed(problem);
    }

    private void Play(int first, int known, float gameSeconds, float realSeconds)
    {
        int count = _playing.Count;
        for (int i = first; i < count; i++)
        {
            var motion = _playing[i];
            if (motion.PlaysAlone)
            {
                float seconds = motion.Settings.RealTime ? realSeconds : gameSeconds;
                motion.Advance(i < known ? seconds : 0);
            }
        }
    }

    private void RemoveEnded()
    {
        if (HasEnded)
        {
            _playing.RemoveAll(static motion => motion.IsOver || !motion.PlaysAlone);
        }

        HasEnded = false;
    }

    // Tells how many were known before.
    private int TakeAdded()
    {
        // A replayed motion has been added a second time, so its old entry is removed here.
        RemoveEnded();
        int known = _playing.Count;
        foreach (var motion in _added)
        {
            if (motion.PartOf is not null || motion.IsOver || motion.PlaysAlone)
            {
                continue;
            }

            motion.PlaysAlone = true;
            _playing.Add(motion);
        }

        _added.Clear();
        return known;
    }

    private Tween Change<T>(T from, T to, float seconds, Action<T> set, Func<T, T, float, T> mix) =>
        new(this, seconds, way => set(Between(from, to, way, mix)));

    // The ends are exact, whatever the mixing rounds.
    private static T Between<T>(T from, T to, float way, Func<T, T, float, T> mix) => way switch
    {
        0 => from,
        1 => to,
        _ => mix(from, to, way),
    };
}
