using HoardQuest.Engine.Loop;
using HoardQuest.Game.Player.Settings;

namespace HoardQuest.Gallery.Slot;

/// <summary>The drawer behind the counters is open.</summary>
public sealed class SlotSettings : SlotScene
{
    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    protected override void Show() => GameLoop.Current.Motions.Wait(0, () => View.Parent!.Find<SettingPanel>()!.Toggle());
}
