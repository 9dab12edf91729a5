using HoardQuest.Engine.Drawing;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;
using R3;

namespace HoardQuest.Game.Slot;

/// <summary>The slot machine, as others may handle it.</summary>
public interface ISlotGameController
{
    SlotGameView View { get; }

    /// <summary>How many reels have stopped in the present spin.</summary>
    ReadOnlyReactiveProperty<int> FinishedRolls { get; }

    /// <summary>Starts a spin, unless the reels turn already or the player has left the machine or lacks the energy.</summary>
    /// <param name="request">Says which spin the server is asked for.</param>
    /// <param name="callback">If a spin starts, called with the server's response, or with null if the spin fails or is refused.</param>
    /// <param name="applyResultTrigger">Holds the outcome back until it says true.</param>
    void Spin<TRequest>(TRequest? request, Action<SlotMachineTurnResponse?>? callback = null, Observable<bool>? applyResultTrigger = null)
        where TRequest : class, IRequest;

    /// <summary>Replaces what a tap and a long press of the spin button do; null restores the default.</summary>
    void SetProcessors(Action? spinProcessor, Action? autoSpinProcessor);

    /// <summary>Ends automatic spinning; true once the machine stands still and waits for nothing.</summary>
    bool DisableAutospin();

    /// <summary>
    /// Calls off the spin that a press has asked for while an outcome is played out or prizes are still on their way: the player does
    /// something else by now.
    /// </summary>
    void ForgetPress();

    /// <summary>Lets energy stream into the bar, then shows the balances as the server has them.</summary>
    void PlaySmokeEnergyAnimation(long energyToAdd, Action? callback = null, PictureId? iconTexture = null);
}
