/*
 * Adds buttons that play the parts of the wheel on demand: its two looks, the change between them,
 * a win, and turns to a chosen sector. DebugSpin gives StartSpinning a function that returns a
 * made-up answer, where the normal controller passes one from AskFor.
 */
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Slot.Debugging;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>A wheel on which a developer chooses where it stops, without asking the server.</summary>
public sealed class WheelDebugController : WheelController
{
    /// <summary>
    /// Lies outside the sectors 0 to 7, so the answer names none of them.
    /// </summary>
    private const int Broken = -1;
    private const long Hour = 3_600_000;

    public override void Init(WheelView view)
    {
        base.Init(view);
        var buttons = view.Add(new SlotDebugGroup());
        buttons.Add("To elite", () => ActivateAllEliteSwitcher(elite: true));
        buttons.Add("To default", () => ActivateAllEliteSwitcher(elite: false));
        buttons.Add("Change", ShowChange);
        buttons.Add("Win", () => ShowWin().Forget());
        buttons.Add("Broken", () => DebugSpin(Broken));
        for (int sector = 0; sector < WheelModel.NumberOfSectors; sector++)
        {
            // The lambdas of a for loop share its one variable. Without this copy, each button
            // would ask for sector 8, the value after the loop.
            int chosen = sector;
            buttons.Add($"Sector {sector}", () => DebugSpin(chosen));
        }

        Log.Info("WheelDebugController");
    }

    public void DebugSpin(int sector)
    {
        if (Model.WheelIsSpinning.Value)
        {
            Log.Warning("_wheelModel.WheelIsSpinning.Value==true, wait end");
            return;
        }

        StartSpinning(() => Task.FromResult<WheelSpinResponse?>(TaskWheelFreeSpinResponseImitation(sector))).Forget();
    }

    /// <summary>
    /// The win tells the sectors apart: sector 3 pays 13. A ready free turn is answered with an
    /// hour to wait, as if it had been used; otherwise the present countdown stays, and so does the
    /// energy.
    /// </summary>
    private WheelFreeSpinResponse TaskWheelFreeSpinResponseImitation(int sector) => new()
    {
        sector = sector,
        winAmount = sector + 10,
        timeLeftUntilFreeSpin = Model.FreeSpinIsReady ? Hour : Model.TimeLeftUntilFreeSpin.Value,
        energy = Energy,
    };

    private void ShowChange()
    {
        ActivateAllEliteSwitcher(elite: false);
        ChangeToElite().Forget();
    }

    private async Task ShowWin()
    {
        // Set by hand because no turn comes before it, so that touches are locked and the
        // countdown pauses as in a real one.
        Model.WheelIsSpinning.Value = true;
        await AfterEndSpinning(1, Energy);
        Finish();
    }
}
