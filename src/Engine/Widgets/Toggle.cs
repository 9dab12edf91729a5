using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Touch;

namespace HoardQuest.Engine.Widgets;

/// <summary>A switch with two pictures.</summary>
public class Toggle : Picture
{
    private readonly PictureId _on;
    private readonly PictureId _off;

    public Toggle(PictureId on, PictureId off)
        : base(off)
    {
        (_on, _off) = (on, off);
        TakesTouch = true;
    }

    /// <summary>The player has switched it.</summary>
    public event Action<bool>? Changed;

    /// <summary>Whether the switch is on. Setting it doesn't raise <see cref="Changed"/>.</summary>
    public bool Value
    {
        get;
        set
        {
            field = value;
            Id = value ? _on : _off;
        }
    }

    protected internal override void Touched(in TouchEvent touch)
    {
        if (touch.Phase != TouchPhase.Released || !IsUnder(touch.Position))
        {
            return;
        }

        Value = !Value;
        Changed?.Invoke(Value);
    }
}
