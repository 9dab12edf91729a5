/*
 * Turns each change of screen into a call for that screen's music, once Construct has subscribed,
 * until Dispose ends the subscription.
 */
using HoardQuest.Game.Foundation.Scenes;
using R3;

namespace HoardQuest.Game.Foundation.Audio;

/// <summary>Gives every screen its music.</summary>
public sealed class ScreensMusicManager(IScreensStateHolder stateHolder, IAudioManager audioManager) : IDisposable
{
    private IDisposable? _subscription;

    public void Construct() => _subscription = stateHolder.CurrentScreen.Subscribe(Play);

    public void Dispose() => _subscription?.Dispose();

    private void Play(ScreenState state)
    {
        // Screens without music of their own leave the present piece playing. Those with one start
        // it from the beginning, even if it plays already.
        if (MusicOf(state) is { } music)
        {
            audioManager.PlayMusic(music);
        }
    }

    private static Sounds? MusicOf(ScreenState state) => state switch
    {
        ScreenState.SlotOrDefault => Sounds.SlotgameMusic,
        ScreenState.VillageRaid => Sounds.VillageRaid,
        ScreenState.VillageAttack => Sounds.VillageAttack,
        ScreenState.Campaign => Sounds.CampaignMusic,
        _ => null,
    };
}
