using HoardQuest.Game.Foundation.Scenes;
using R3;

namespace HoardQuest.Game.Foundation.Audio;

/// <summary>Gives every screen its music.</summary>
public sealed class ScreensMusicManager(IScreensStateHolder stateHolder, IAudioManager audioManager) : IDisposable
{
    private IDisposable? _subscription;

    public void Construct() => _subscription ??= stateHolder.CurrentScreen.Subscribe(state => audioManager.PlayMusic(MusicOf(state)));

    public void Dispose() => _subscription?.Dispose();

    private static Sounds MusicOf(ScreenState state) => state switch
    {
        ScreenState.VillageRaid => Sounds.VillageRaid,
        ScreenState.VillageAttack => Sounds.VillageAttack,
        ScreenState.Campaign => Sounds.CampaignMusic,
        _ => Sounds.SlotgameMusic,
    };
}
