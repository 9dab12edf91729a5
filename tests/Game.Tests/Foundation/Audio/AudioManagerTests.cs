/*
 * Checks the AudioManager through what leaves it: the play and stop events with their numbers, and
 * the sounds and volumes that reach the TestSpeakers. The constructor sets up a game without a
 * window, takes hold of its speakers and writes the events down in _events. Fades and ends of
 * sounds need time, so the tests run the game for a while before they compare; where they don't,
 * the effect has to be immediate.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Localisation;

namespace HoardQuest.Game.Tests.Foundation.Audio;

public sealed class AudioManagerTests : IDisposable
{
    private static readonly string Music = Sounds.SlotgameMusic.Id();
    private static readonly string Raid = Sounds.VillageRaid.Id();
    private static readonly string Wheel = Sounds.WheelWin.Id();
    private static readonly string Fountain = Sounds.WheelFountain.Id();

    private readonly List<string> _events = [];
    private readonly HeadlessGame _game;
    private readonly AudioManager _audio;
    /// <summary>
    /// Filled by the Speakers factory that the constructor hands to the game, so it can't be used
    /// until the game has made its speakers.
    /// </summary>
    private TestSpeakers _speakers = null!;

    public AudioManagerTests()
    {
        _game = new HeadlessGame(new Surroundings { Speakers = log => _speakers = new TestSpeakers(log) });
        _audio = _game.Container.Create<AudioManager>();
        _audio.PlaySoundEvent += id => _events.Add($"play {id}");
        _audio.StopSoundEvent += id => _events.Add($"stop {id}");
    }

    private IEnumerable<string> Warnings =>
        _game.Systems.Log.Recent.Where(line => line.Level == LogLevel.Warning).Select(line => line.Text);

    public void Dispose()
    {
        // The manager goes before the game whose container and speakers it works with.
        _audio.Dispose();
        _game.Dispose();
    }

    [Fact]
    public void Ninth_sound_gives_way_unless_another_is_more_expendable()
    {
        // Sounds 1 to 8 take all the places and, with a loop count of 0, go on until they are
        // stopped.
        for (int i = 0; i < 8; i++)
        {
            _audio.PlaySound(Wheel, loopCount: 0);
        }

        _events.Clear();
        // Among equals the newest gives way, here the ninth itself. It still gets a number and
        // both events, the stop ahead of the play, but isn't heard.
        Assert.Equal(9, _audio.PlaySound(Fountain));
        Assert.Equal(["stop 9", "play 9"], _events);
        Assert.Equal(8, _speakers.Heard.Count(heard => heard.Sound == Wheel));
        Assert.DoesNotContain(_speakers.Heard, heard => heard.Sound == Fountain);

        _events.Clear();
        // The lower number ranks higher, so sound 10 gets in and the newest of the others, number
        // 8, goes. The count of sources stays at 8.
        Assert.Equal(10, _audio.PlaySound(Fountain, priority: -1));
        Assert.Equal(["stop 8", "play 10"], _events);
        Assert.Contains(_speakers.Heard, heard => heard.Sound == Fountain);
        Assert.Equal(8, _speakers.Sources);
    }

    [Fact]
    public void Sound_ends_after_its_rounds_and_lets_another_use_its_source()
    {
        int once = _audio.PlaySound(Sounds.ButtonOnclick), twice = _audio.PlaySound(Sounds.WheelStop, loopCount: 2);
        float length = _speakers.Find(Sounds.WheelStop).Length;
        // After 1.5 lengths the double sound is in its second round. Another 0.6 make 2.1, just
        // past its end.
        _game.Run(length * 1.5);
        Assert.Equal([$"play {once}", $"play {twice}", $"stop {once}"], _events);

        _game.Run(length * 0.6);
        Assert.Equal($"stop {twice}", _events[^1]);

        _audio.PlaySound(Wheel);
        // Three sounds were played with two sources, so the last one took over a source that had
        // become free.
        Assert.Equal(2, _speakers.Sources);
    }

    [Fact]
    public void Voice_lowers_all_else_until_it_ends()
    {
        _audio.PlayMusic(Music, 0);
        _audio.PlaySound(Wheel, loopCount: 0);
        // Muffling by 0.75 leaves a quarter of the volume to the others, music included; the voice
        // itself stays at 1.
        int voice = _audio.PlaySound(Fountain, muffleOthersPercent: 0.75f, loopCount: 0);
        _game.Run(0.3);
        Assert.Equal([(Music, 0.25f), (Wheel, 0.25f), (Fountain, 1)], _speakers.Heard);

        _audio.StopSound(voice);
        _game.Run(0.3);
        Assert.Equal([(Music, 1), (Wheel, 1)], _speakers.Heard);
    }

    [Fact]
    public void Exclusive_sound_is_heard_alone_unless_sounds_are_muted()
    {
        _audio.PlayMusic(Music, 0);
        _audio.PlaySound(Wheel, loopCount: 0);
        int alone = _audio.PlaySound(Fountain, muffleOthersPercent: 1, loopCount: 0);
        Assert.Equal([Fountain], _speakers.Heard.Select(heard => heard.Sound));

        // The music isn't muted, yet it stays silent, because the exclusive sound goes on muffling
        // it even when unheard.
        _audio.MuteSound = true;
        Assert.Empty(_speakers.Heard);

        _audio.MuteSound = false;
        _audio.StopSound(alone);
        _game.Run(0.3);
        Assert.Equal([(Music, 1), (Wheel, 1)], _speakers.Heard);
    }

    [Fact]
    public void What_is_mute_is_not_heard_for_a_moment()
    {
        _audio.MuteSound = true;
        _audio.PlaySound(Wheel);
        // Started also keeps what was heard only briefly, so it shows that a muted sound isn't
        // started first and silenced afterwards.
        Assert.Empty(_speakers.Started);

        _audio.MuteSound = false;
        _audio.PlaySound(Wheel);
        Assert.Equal([Wheel], _speakers.Started);
    }

    [Fact]
    public void Music_fades_from_one_piece_to_the_next_without_jumps()
    {
        _audio.PlayMusic(Music, 0);
        Assert.Equal([(Music, 1)], _speakers.Heard);

        _audio.PlayMusic(Raid);
        float last = 0;
        // The fade takes 60 frames, about 0.017 a frame, so a step above 0.03 would be a jump.
        // Frame 29 is the thirtieth step, where both pieces stand at one half.
        for (int frame = 0; frame < 60; frame++)
        {
            _game.Step();
            float volume = _speakers.Find(Sounds.VillageRaid).Volume;
            Assert.InRange(volume - last, 0, 0.03f);
            last = volume;
            if (frame == 29)
            {
                Assert.Equal([(Music, 0.5f), (Raid, 0.5f)], _speakers.Heard);
            }
        }

        _game.Step();
        Assert.Equal([(Raid, 1)], _speakers.Heard);

        // The piece is playing already, so nothing starts and no source is added. After the
        // unknown id has silenced the music, the same call has to start it again.
        _audio.PlayMusic(Raid, restart: false);
        Assert.Equal(2, _speakers.Sources);
        _audio.PlayMusic("nothing", 0);
        Assert.Empty(_speakers.Heard);
        _audio.PlayMusic(Raid, restart: false);
        Assert.Single(_speakers.Heard);
    }

    [Fact]
    public void New_volume_is_for_the_music_that_comes_not_for_the_one_that_goes()
    {
        _audio.PlayMusic(Music, 0);
        _audio.PlayMusic(Raid);
        _audio.SetMusicVolume(0.4f);
        _game.Run(0.5);
        // Halfway through the fade the old piece has half of its former volume 1, the new one half
        // of 0.4, which is 0.2.
        Assert.Equal([(Music, 0.5f), (Raid, 0.2f)], _speakers.Heard);
    }

    [Fact]
    public void Muted_music_changes_unheard_and_is_the_right_one_afterwards()
    {
        _audio.MuteMusic = true;
        _audio.PlayMusic(Raid);
        _game.Step();
        Assert.Empty(_speakers.Heard);

        _audio.MuteMusic = false;
        // Full volume after a single step: the fade isn't made up for once the music can be heard.
        Assert.Equal([(Raid, 1)], _speakers.Heard);
    }

    [Fact]
    public void Choices_are_kept()
    {
        List<(float, float)> changes = [];
        _audio.MusicVolumeChangedEvent += (value, old) => changes.Add((value, old));
        _audio.SetMusicVolume(0.5f);
        // A change of 0.005 is too small to count: it is neither reported nor stored. The 7 below
        // is cut to 1.
        _audio.SetMusicVolume(0.505f);
        _audio.SetSoundVolume(7);
        _audio.MuteMusic = true;
        Assert.Equal([(0.5f, 1)], changes);
        Assert.Equal(
            """{"_muteSound":false,"_muteMusic":true,"_soundVolume":1,"_musicVolume":0.5}""",
            _game.Systems.Preferences.GetString("audio_key"));

        using var later = _game.Container.Create<AudioManager>();
        Assert.Equal((true, false, 0.5f, 1), (later.MuteMusic, later.MuteSound, later.MusicVolume, later.SoundVolume));

        // Text that can't be read gives the defaults instead of an exception. In the incomplete
        // text further down, the missing volumes are 1, not 0.
        _game.Systems.Preferences.SetString("audio_key", "{\"_muteMusic\":");
        using var damaged = _game.Container.Create<AudioManager>();
        Assert.Equal((false, 1), (damaged.MuteMusic, damaged.MusicVolume));

        _game.Systems.Preferences.SetString("audio_key", """{"_muteMusic":true}""");
        using var incomplete = _game.Container.Create<AudioManager>();
        Assert.Equal((true, 1, 1), (incomplete.MuteMusic, incomplete.SoundVolume, incomplete.MusicVolume));
    }

    [Fact]
    public void Sounds_are_found_in_other_languages_and_can_be_forgotten()
    {
        // An unknown id gives 0 and uses up no number, so the first sound that is found below
        // still becomes 1.
        Assert.Equal(0, _audio.PlaySound("voice"));
        _audio.RegisterClips([new("voice", Fountain)], Language.English);
        // The key is taken, so this second clip only leads to a warning.
        _audio.RegisterClips([new("voice", Wheel)], Language.English);
        Assert.True(_audio.HasClip("voice"));
        Assert.False(_audio.HasClip("voice", Language.Russian));

        Assert.Equal(1, _audio.PlaySound("voice"));
        Assert.Equal(
            [
                "There is no clip with id voice for language Unknown.",
                "Clip with the key voice already registered in AudioManager.",
                "There is no clip with id voice for language Unknown.",
                "Found clip with if voice for other language.",
            ],
            Warnings);

        _audio.PlayMusic(Music, 0);
        // Forgetting a clip silences it at once, music too, but without a stop event.
        _audio.UnregisterClips(["voice", Music]);
        Assert.Empty(_speakers.Heard);
        Assert.Equal(["play 1"], _events);
    }

    [Fact]
    public void Scene_takes_its_sounds_with_it_but_not_the_music()
    {
        _game.Stage.Show(new Scene("first", _game.Container.CreateChild("first")));
        _audio.PlayMusic(Music, 0);
        // The sound muffles the music completely. Full music in the second scene thus shows that
        // the muffling went with the sound, again without a stop event.
        _audio.PlaySound(Wheel, muffleOthersPercent: 1, loopCount: 0);
        _game.Stage.Show(new Scene("second", _game.Container.CreateChild("second")));
        _game.Run(0.3);
        Assert.Equal([(Music, 1)], _speakers.Heard);
        Assert.Equal(["play 1"], _events);
    }
}
