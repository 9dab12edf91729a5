namespace HoardQuest.Engine.Motion;

/// <summary>Settings of a motion, chained to the call that makes it.</summary>
public static class MotionExtensions
{
    extension<T>(T motion) where T : Motion
    {
        /// <summary>Plays the motion several times over, endlessly with -1.</summary>
        public T SetLoops(int count)
        {
            motion.ThrowIfPart();
            motion.Settings.SetLoops(count);
            return motion;
        }

        /// <summary>Waits once, before the first pass.</summary>
        public T SetDelay(float seconds)
        {
            motion.ThrowIfPart();
            motion.Settings.Delay = Math.Max(seconds, 0);
            return motion;
        }

        /// <summary>Plays twice as fast with 2 and stands still with 0.</summary>
        public T SetSpeed(float speed)
        {
            ArgumentOutOfRangeException.ThrowIfNegative(speed);
            motion.ThrowIfPart();
            motion.Settings.Speed = speed;
            return motion;
        }

        /// <summary>Goes on while game time stands still; a part of a sequence keeps to the clock of the sequence.</summary>
        public T SetRealTime()
        {
            motion.Settings.RealTime = true;
            return motion;
        }

        /// <summary>Keeps a new motion from playing until <see cref="Replay"/>, so that it can be made once and played often.</summary>
        public T Prepare()
        {
            motion.WaitForReplay();
            return motion;
        }

        /// <summary>Plays the motion from its beginning as if it had just been made, also in the middle of its course.</summary>
        public T Replay()
        {
            motion.PlayAgain();
            return motion;
        }

        /// <summary>Ends the motion, without completing it, once the owner is gone.</summary>
        public T OwnedBy(IExisting owner)
        {
            motion.Settings.Owner = owner;
            return motion;
        }

        public T OnComplete(Action handler)
        {
            motion.Completed += handler;
            return motion;
        }

        /// <summary>Puts one handler, or none, in place of all that were added.</summary>
        public T ReplaceComplete(Action? handler)
        {
            motion.Completed = handler;
            return motion;
        }

        /// <summary>Runs when the motion ends without completing, also when its owner is gone.</summary>
        public T OnKill(Action handler)
        {
            motion.Killed += handler;
            return motion;
        }
    }
}
