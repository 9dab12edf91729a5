using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Game.Foundation.Audio;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>Energy that streams into its bar: poured by a wisp, or as a swarm of sparks from the middle of the screen.</summary>
public sealed class EnergyAnimationViewController : Node
{
    private const int Motes = 24;
    private const float FadeTime = 0.2f;

    private readonly Flight _motes = new(Pictures.FxMoteEnergy)
    {
        BurstTime = 0.35f, FlightTime = 0.45f, Apart = 0.025f, Spread = 260, PictureWidth = 110,
    };

    [Inject] private readonly IAudioManager _audio = null!;
    private Action? _ended;
    private bool _isRunning;

    public EnergyAnimationViewController()
    {
        Anchor = Anchor.Stretch;
        Children = [_motes];
    }

    /// <summary>The bar that fills.</summary>
    public required Node Bar { get; init; }

    /// <summary>Lets energy flow, and calls back when the bar may fill. If it flows already, the callback waits for the same end.</summary>
    public void StartAnimation(Action? completionCallback, bool withIcon)
    {
        _ended += completionCallback;
        if (withIcon)
        {
            _audio.PlaySound(Sounds.SlotgameLamp);
        }

        if (_isRunning)
        {
            return;
        }

        _isRunning = true;
        if (withIcon)
        {
            Add(new LampPouring { Place = (240, 592, 640, 640) }).Filling += OnEnergyAnimationComplete;
        }
        else
        {
            // The reels may still be on their way into the window.
            _motes.Fly(Motes, new Vector2(Stage.Width, Stage.Height) / 2, Bar, HearArrival);
        }
    }

    /// <summary>Fades out the lantern, so that the reels can be seen. Its energy has reached the bar by then.</summary>
    public void StepAside()
    {
        if (Find<LampPouring>() is { } lamp)
        {
            lamp.FadeTo(0, FadeTime).OwnedBy(lamp);
        }
    }

    /// <summary>Called when the energy has reached the bar, which may fill now.</summary>
    public void OnEnergyAnimationComplete()
    {
        _isRunning = false;
        var ended = _ended;
        _ended = null;
        ended?.Invoke();
    }

    private void HearArrival(bool isLast)
    {
        if (isLast)
        {
            OnEnergyAnimationComplete();
        }
    }
}
