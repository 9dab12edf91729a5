using HoardQuest.Engine.Loop;
using HoardQuest.Gallery.Menu;
using HoardQuest.Game.Player.Settings;

namespace HoardQuest.Gallery.Slot;

/// <summary>The drawer behind the counters is open.</summary>
public sealed class SlotSettings : MenuClosed
{
    protected override void Show()
    {
        base.Show();
        GameLoop.Current.Motions.Wait(0, () => View.Parent!.Find<SettingPanel>()!.Toggle());
    }
}
