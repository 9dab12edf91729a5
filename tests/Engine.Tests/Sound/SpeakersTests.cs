/*
 * Tests how the speakers drive a sound card, with a RecordingCard in place of the hardware.
 * Sources ask for sounds, Update moves time on and passes changes to the card, and the tests read
 * the recorded voices. The card's switches imitate files that are still loading or a device that
 * is lost. The speakers and the card are new for each test, so voices are counted from zero.
 */
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Sound;

namespace HoardQuest.Engine.Tests.Sound;

public sealed class SpeakersTests : IDisposable
{
    private const float Frame = 1 / 60f;

    private readonly SoundFolder _folder =
        new SoundFolder().With("bell.wav", 1).With("coin.wav", 1).With("coin.2.wav", 1).With("coin.3.wav", 1);
    private readonly RecordingCard _card = new();
    private readonly Speakers _speakers;
    private readonly ISource _source;

    public SpeakersTests()
    {
        _speakers = new Speakers(_folder.Path, _folder.Log.Add, _card);
        _source = _speakers.CreateSource();
    }

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void Takes_come_in_turn_whoever_plays_them()
    {
        var other = _speakers.CreateSource();
        _source.Play("coin");
        other.Play("coin");
        _source.Play("bell");
        _source.Play("coin");
        other.Play("coin");
        // The three coin files are takes of one sound. Their turn is shared by both sources, the
        // bell doesn't advance it, and the fourth coin begins again with the first take.
        Assert.Equal(["coin.wav", "coin.2.wav", "bell.wav", "coin.3.wav", "coin.wav"], _card.Voices.Select(voice => voice.File));
    }

    [Fact]
    public void A_minimised_game_is_silent()
    {
        ImaginaryWindow window = new();
        // The game is given these very speakers, so what the window reports reaches the voice
        // started below.
        using var game = TestGame.Create(new Surroundings { WindowEvents = window, Speakers = _ => _speakers });
        _source.Play("bell");

        window.Minimise();
        Assert.True(_card.Voices.Single().IsPaused);

        window.Restore();
        Assert.False(_card.Voices.Single().IsPaused);
    }

    [Fact]
    public void A_stopped_sound_falls_silent_before_the_card_lets_go_of_it()
    {
        _source.Play("bell", volume: 0.8f);
        _source.Stop();
        var voice = _card.Voices.Single();
        List<float> heard = [];
        // The volume is noted before each update, so the list starts at the full 0.8 and ends with
        // the 0 that must be reached before the card is told to stop. Ten frames are the limit, so
        // a voice that never stops fails the test instead of hanging it.
        for (int frame = 0; frame < 10 && !voice.IsStopped; frame++)
        {
            heard.Add(voice.Volume);
            _speakers.Update(Frame);
        }
        Assert.True(voice.IsStopped);
        Assert.Equal(heard.OrderDescending(), heard);
        Assert.Equal((0.8f, 0f), (heard[0], heard[^1]));
        // A value in between proves a ramp and not a jump to 0.
        Assert.InRange(heard[1], 0.1f, 0.7f);
    }

    [Fact]
    public void A_muted_source_keeps_its_volume_for_later()
    {
        _source.IsMuted = true;
        _source.Play("bell", volume: 0.5f);
        Assert.Equal(0, _card.Voices[0].Volume);
        _source.Volume = 0.6f;
        Assert.Equal(0, _card.Voices[0].Volume);
        _source.IsMuted = false;
        Assert.Equal(0.6f, _card.Voices[0].Volume);
    }

    [Fact]
    public void A_sound_still_on_its_way_from_the_disk_starts_when_it_arrives_unless_it_was_stopped()
    {
        _card.IsLoaded = false;
        _source.Play("bell");
        _speakers.CreateSource().Play("coin", volume: 0.5f);
        _source.Stop();
        _speakers.Update(Frame);
        _card.IsLoaded = true;
        // The card refused both sounds at first, so the speakers have to ask again on Update. The
        // second update shows that the coin isn't started twice.
        _speakers.Update(Frame);
        _speakers.Update(Frame);
        Assert.Equal(("coin.wav", 0.5f), _card.Voices.Select(voice => (voice.File, voice.Volume)).Single());
    }

    [Fact]
    public void A_pause_holds_what_plays_and_what_is_started_meanwhile()
    {
        _source.Play("bell");
        _speakers.Pause();
        _speakers.CreateSource().Play("coin");
        // Five seconds are longer than the bell, yet it is held and not over. The coin hasn't
        // reached the card at all.
        _speakers.Update(5);
        Assert.True(_card.Voices.Single().IsPaused);

        // Pauses are counted: after two of them, one Resume is not enough.
        _speakers.Pause();
        _speakers.Resume();
        _speakers.Update(Frame);
        Assert.True(_card.Voices.Single().IsPaused);

        _speakers.Resume();
        _speakers.Update(Frame);
        Assert.Equal(2, _card.Voices.Count);
        Assert.DoesNotContain(_card.Voices, voice => voice.IsPaused);
    }

    [Fact]
    public void A_sound_that_becomes_a_loop_is_repeated()
    {
        _source.Play("bell");
        _source.Loop = true;
        _speakers.Update(1.1f);
        _speakers.Update(0.5f);
        _speakers.Update(0.5f);
        // The first voice was started without a loop. Once the bell's 1 s has passed, it is
        // replaced by a second voice that loops by itself, so later updates add no more.
        Assert.Equal([(false, true), (true, false)], _card.Voices.Select(voice => (voice.Loop, voice.IsStopped)));
    }

    [Fact]
    public void Without_its_card_the_game_goes_on_in_time()
    {
        _source.Play("bell");
        _speakers.Update(0.4f);
        _card.Fault = "unplugged";
        _card.IsLost = true;
        // This update notices the loss, logs the fault and goes on silently; the position keeps
        // counting, 0.4 + 0.4 = 0.8.
        _speakers.Update(0.4f);
        Assert.True(_speakers.IsSilent);
        Assert.Equal(["unplugged"], _folder.Log);
        Assert.Equal(0.8f, _source.Position, 3);

        _speakers.Update(0.4f);
        _source.Play("coin");
        Assert.True(_source.IsPlaying);
        Assert.Single(_card.Voices);
    }
}
