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

    /// <summary>Starts a spin, unless the reels turn already.</summary>
    /// <param name="request">Says which spin the server is asked for.</param>
    /// <param name="callback">Hears the server's answer once, or null if there is none.</param>
    /// <param name="applyResultTrigger">Holds the outcome back until it says true.</param>
    void Spin<TRequest>(TRequest? request, Action<SlotMachineTurnResponse?>? callback = null, Observable<bool>? applyResultTrigger = null)
        where TRequest : class, IRequest;

    /// <summary>Takes over what a tap and a long press of the spin button do; null gives that back.</summary>
    void SetProcessors(Action? spinProcessor, Action? autoSpinProcessor);

    /// <summary>Ends automatic spinning; true once the machine stands still and waits for nothing.</summary>
    bool DisableAutospin();

    /// <summary>Lets energy stream into the bar, then shows the balances as the server has them.</summary>
    void PlaySmokeEnergyAnimation(long energyToAdd, Action? callback = null, PictureId? iconTexture = null);
}
