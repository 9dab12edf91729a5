/*
 * Checks that the music follows the screen and that the device vibrates only when both the stored
 * choice and the device allow it. The music test uses the real managers and listens at
 * TestSpeakers, the other one a device that writes down its vibrations.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Scenes;

namespace HoardQuest.Game.Tests.Foundation.Audio;

public sealed class ScreenMusicTests
{
    [Fact]
    public void Every_screen_has_its_music()
    {
        TestSpeakers speakers = null!;
        using var game = new HeadlessGame(new Surroundings { Speakers = log => speakers = new TestSpeakers(log) });
        // Both are bound before the music manager is created, and the holder resolved below must
        // be the one that it listens to.
        game.Container.Bind<IAudioManager>().To<AudioManager>();
        game.Container.Bind<IScreensStateHolder>().To<ScreensStateHolder>();
        using var music = game.Container.Create<ScreensMusicManager>();
        Assert.Equal([Sounds.SlotgameMusic.Id()], speakers.Heard.Select(heard => heard.Sound));

        var screens = game.Container.Resolve<IScreensStateHolder>();
        (ScreenState State, Sounds Music)[] expected =
        [
            (ScreenState.VillageAttack, Sounds.VillageAttack),
            (ScreenState.VillageRaid, Sounds.VillageRaid),
            (ScreenState.Campaign, Sounds.CampaignMusic),
            (ScreenState.SlotOrDefault, Sounds.SlotgameMusic),
        ];
        foreach (var (state, sound) in expected)
        {
            screens.SetCurrentState(state);
            // Outlasts the fade, so only the new piece is left. Slot music comes last because it
            // also plays at the start, and only a return to it proves the change.
            game.Run(1.1);
            Assert.Equal([(sound.Id(), 1)], speakers.Heard);
        }
    }

    /// <summary>
    /// With nothing stored the device trembles. A stored 0 or 7 keeps it still, and so does a
    /// device that doesn't allow it, even with 1 stored.
    /// </summary>
    [Theory]
    [InlineData(null, true, true)]
    [InlineData(0, true, false)]
    [InlineData(7, true, false)]
    [InlineData(1, false, false)]
    public void Device_trembles_where_it_can_and_may(int? stored, bool allowed, bool trembles)
    {
        var preferences = new Preferences();
        if (stored is { } value)
        {
            preferences.SetInt("VibrationPrefsKey", value);
        }

        var device = new TestDevice(allowed);
        var vibration = new VibrationManager(preferences, device);
        vibration.Vibrate(50);
        Assert.Equal(trembles ? [50] : [], device.Vibrations);

        vibration.VibrationReady = false;
        // A new manager on the same preferences shows that the choice was stored, not just
        // remembered by the old one.
        Assert.False(new VibrationManager(preferences, device).VibrationReady);
    }

    private sealed class TestDevice(bool isAllowed) : IVibrationProvider
    {
        public List<int> Vibrations { get; } = [];

        public bool VibrationIsAllowed => isAllowed;

        public void Vibrate(int millis) => Vibrations.Add(millis);
    }
}
