/*
 * Opens the device on one worker and decodes each file on another, so that callers of `Load` and
 * `Play` wait for neither. A load first awaits the opening, then puts its effect into the entry
 * that `Load` made. Until then `Play` gives null, and `Playback` asks again at its next update.
 * Faults wait in a queue, which `Speakers` empties into the log.
 */
using System.Collections.Concurrent;
using Microsoft.Xna.Framework.Audio;

namespace HoardQuest.Engine.Sound;

/// <summary>The computer's sound card. It is opened and fed on worker threads; the whole game's sounds take some 30 MB.</summary>
internal sealed class SoundCard : ISoundCard
{
    /// <summary>
    /// Not locked, so `Load` and `Play` must be called from one thread. A worker gets only the
    /// entry it is to fill.
    /// </summary>
    private readonly Dictionary<SoundFile, Samples> _samples = [];
    private readonly ConcurrentQueue<string> _faults = new();
    private readonly Task _opened;
    private volatile bool _isLost;

    public SoundCard() => _opened = Task.Run(Open);

    public bool IsLost => _isLost;

    public void Load(SoundFile file)
    {
        if (_samples.ContainsKey(file))
        {
            return;
        }

        var samples = new Samples();
        // The entry is there before its samples are, so a second call starts no second load. A
        // file that fails keeps its empty entry and isn't tried again.
        _samples.Add(file, samples);
        _ = Task.Run(() => LoadAsync(file, samples));
    }

    public IVoice? Play(SoundFile file, float volume, bool loop)
    {
        if (!_samples.TryGetValue(file, out var samples) || samples.Effect is not { } effect)
        {
            return null;
        }

        try
        {
            var instance = effect.CreateInstance();
            instance.Volume = volume;
            instance.IsLooped = loop;
            instance.Play();
            return new Voice(instance);
        }
        catch (InstancePlayLimitException)
        {
            // Too many sounds play at once. The card isn't lost, and null lets the playback try
            // again at its next update.
            return null;
        }
        catch (Exception e) when (e is NoAudioHardwareException or ObjectDisposedException)
        {
            Lose(e);
            return null;
        }
    }

    public string? NextFault() => _faults.TryDequeue(out string? fault) ? fault : null;

    private async Task Open()
    {
        try
        {
            await WaitForDevice();
            SoundEffect.Initialize();
            // Not awaited, because `_opened` would then stay unfinished while the device can move,
            // and no file would be loaded.
            _ = FollowDeviceAsync(new OutputDevice());
        }
        catch (Exception e)
        {
            // A computer without a card or with a broken driver has many ways to say so.
            Lose(e);
        }
    }

    // MonoGame asks for a device only once, and headphones may be plugged in later.
    private async Task WaitForDevice()
    {
        if (OutputDevice.Exists())
        {
            return;
        }

        _faults.Enqueue("The game is silent until there is a device to play on.");
        using var timer = new PeriodicTimer(TimeSpan.FromSeconds(3));
        do
        {
            await timer.WaitForNextTickAsync();
        }
        while (!OutputDevice.Exists());
    }

    private static async Task FollowDeviceAsync(OutputDevice device)
    {
        while (device.CanMove)
        {
            await Task.Delay(TimeSpan.FromSeconds(1), TimeProvider.System);
            device.MoveIfGone();
        }
    }

    private async Task LoadAsync(SoundFile file, Samples samples)
    {
        await _opened;
        if (IsLost)
        {
            return;
        }

        try
        {
            var (pcm, rate, channels) = file.Load();
            samples.Effect = new SoundEffect(pcm, rate, (AudioChannels)channels);
        }
        catch (NoAudioHardwareException e)
        {
            Lose(e);
        }
        catch (Exception e)
        {
            _faults.Enqueue($"{file.Path} can't be played: {e.Message}");
        }
    }

    private void Lose(Exception reason)
    {
        // The reason is queued before the flag is set. `Speakers` reads the flag first and empties
        // the queue after, so it has the reason when it drops the card.
        _faults.Enqueue($"The game goes on without sound: {reason.Message}");
        _isLost = true;
    }

    private sealed class Samples
    {
        private volatile SoundEffect? _effect;

        public SoundEffect? Effect
        {
            get => _effect;
            set => _effect = value;
        }
    }

    private sealed class Voice(SoundEffectInstance instance) : IVoice
    {
        public void SetVolume(float volume) => instance.Volume = volume;

        public void Pause() => instance.Pause();

        public void Resume()
        {
            // `Speakers` resumes all its playbacks, even the short ones that `Playback` didn't
            // pause, so only a paused instance is told to go on.
            if (instance.State == SoundState.Paused)
            {
                instance.Resume();
            }
        }

        public void Stop() => instance.Dispose();
    }
}
