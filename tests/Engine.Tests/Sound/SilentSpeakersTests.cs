/*
 * Tests speakers that have no sound card and keep only the time of each sound. Tests start sounds
 * or fades on one source, move time on with Update, whose argument is in seconds, and check
 * position, volume and callbacks. The WAV files come from a temporary folder that Dispose deletes.
 */
using HoardQuest.Engine.Sound;

namespace HoardQuest.Engine.Tests.Sound;

public sealed class SilentSpeakersTests : IDisposable
{
    private readonly SoundFolder _folder = new SoundFolder().With("long.wav", 2).With("short.wav", 0.5f);
    private readonly Speakers _speakers;
    private readonly ISource _source;

    public SilentSpeakersTests()
    {
        // Silent builds new speakers on each read, so one instance is kept for the source and the
        // updates.
        _speakers = _folder.Silent;
        _source = _speakers.CreateSource();
    }

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void A_sound_takes_its_time_without_being_heard()
    {
        _source.Play("long");
        _speakers.Update(1.5f);
        Assert.True(_speakers.IsSilent);
        Assert.True(_source.IsPlaying);
        Assert.Equal((2f, 1.5f), (_source.Length, _source.Position));

        _speakers.Update(0.6f);
        Assert.False(_source.IsPlaying);
    }

    [Fact]
    public void A_loop_starts_over_until_it_is_no_longer_wanted()
    {
        _source.Play("short", loop: true);
        // 0.7 s into a sound of 0.5 s is 0.2 s into its second round. Without the loop, 0.4 s more
        // passes the end.
        _speakers.Update(0.7f);
        Assert.True(_source.IsPlaying);
        Assert.Equal(0.2f, _source.Position, 3);

        _source.Loop = false;
        _speakers.Update(0.4f);
        Assert.False(_source.IsPlaying);
    }

    [Fact]
    public void A_fade_follows_real_time_and_reports_its_end_once()
    {
        int ends = 0;
        _source.Play("long", volume: 0.2f);
        _source.FadeTo(1, 2, () => ends++);
        _speakers.Update(0.5f);
        // A quarter of the fade's 2 s has gone: 0.2 + 0.8 * 0.25 = 0.4.
        Assert.Equal(0.4f, _source.Volume, 3);

        _speakers.Pause();
        _speakers.Update(10);
        _speakers.Resume();
        Assert.Equal((0.4f, 0), (_source.Volume, ends));

        _speakers.Update(1.6f);
        // The fade was over in the update before; this one shows that its end isn't reported
        // again.
        _speakers.Update(1.6f);
        Assert.Equal((1f, 1), (_source.Volume, ends));
    }

    [Fact]
    public void A_new_volume_or_a_stop_ends_a_fade()
    {
        _source.FadeTo(0, 1, () => Assert.Fail("the fade was given up"));
        _source.Volume = 0.7f;
        _speakers.Update(2);
        Assert.Equal(0.7f, _source.Volume);

        _source.FadeTo(0, 1, () => Assert.Fail("the sound was stopped"));
        _source.Stop();
        _speakers.Update(2);
        Assert.Equal(0.7f, _source.Volume);
    }

    [Fact]
    public void The_end_of_a_fade_may_replace_the_source()
    {
        ISource? next = null;
        _source.Play("long");
        // This runs in the middle of Update and changes the set of sources. The new one must not
        // be given the time of the update that created it.
        _source.FadeTo(0, 0.1f, () =>
        {
            _source.Dispose();
            next = _speakers.CreateSource();
            next.Play("short");
        });
        _speakers.Update(0.2f);
        Assert.Equal(0, next!.Position);
        _speakers.Update(0.2f);
        Assert.Equal(0.2f, next.Position, 3);

        _source.Play("long");
        Assert.False(_source.IsPlaying);
    }

    [Fact]
    public void A_sound_that_cannot_be_read_is_over_at_once_and_logged_once()
    {
        File.WriteAllText(Path.Combine(_folder.Path, "broken.wav"), "RIFF, or so it says");
        // Four attempts on two bad names give two log lines, and even a loop must not keep such a
        // sound playing.
        foreach (string sound in (string[])["missing", "missing", "broken", "broken"])
        {
            _source.Play(sound, loop: true);
            Assert.False(_source.IsPlaying);
        }
        Assert.Equal(2, _folder.Log.Count);
    }
}
