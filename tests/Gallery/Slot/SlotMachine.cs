using HoardQuest.Engine.Hosting;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Bets;

namespace HoardQuest.Gallery.Slot;

/// <summary>The slot machine at rest.</summary>
public sealed class SlotMachine : Exhibit
{
    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    public override void Build(GameSystems systems)
    {
        InstallTexts(systems);
        SlotGameView view = new();
        view.CurrentWinCoins.Text = "+123,600";
        view.EnergyText.Text = "42 / 50";
        view.EnergyFill.Fill = 0.84f;
        view.ButtonRateIncrease.Show(BetButtons.Three);
        systems.Stage.Permanent.Add(view);
    }
}
