/*
 * Lays two rings of lights over a picture that changes with the elite mode. SwitchTo leaves just
 * one ring enabled, but IsRunning is written to both, so the ring that is shown next already runs
 * at the right pace.
 */
using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>The wheel's golden ring, with the lights that run round it.</summary>
public sealed class WheelRim : Node
{
    private readonly WheelLights _lights = WheelLights.Ring(16, 415);
    private readonly WheelLights _eliteLights = WheelLights.Ring(24, 401);

    public WheelRim()
    {
        (Width, Height) = (960, 960);
        Children = [new WheelEliteSwitcher(Pictures.WheelRim, Pictures.WheelRimElite) { Anchor = Anchor.Stretch }, _lights, _eliteLights];
    }

    /// <summary>The lights hurry.</summary>
    public bool IsRunning
    {
        get => _lights.IsRunning;
        set => _lights.IsRunning = _eliteLights.IsRunning = value;
    }

    public void SwitchTo(bool elite) => (_lights.Enabled, _eliteLights.Enabled) = (!elite, elite);
}
