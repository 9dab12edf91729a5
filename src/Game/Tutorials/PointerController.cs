using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Tutorials;

/// <summary>Points at something: the tip of its picture lies at the node's own place.</summary>
public abstract class PointerController : Node
{
    private protected PointerController(PictureId picture, float tipX, float tipY) =>
        Children = [Picture = new Picture(picture) { Pivot = new(tipX, tipY) }];

    protected Picture Picture { get; }
}

/// <summary>A hand that taps what it points at.</summary>
public sealed class FingerPointer : PointerController
{
    private const float UpTime = 0.5f;
    private const float PressedTime = 0.25f;

    private float _time;

    public FingerPointer()
        : base(Pictures.OverlayHand, 0.36f, 0.8f)
    {
    }

    /// <summary>Whether the hand taps. One that is still on its way would ask for a press where there is nothing to be done.</summary>
    public bool Taps { get; set; } = true;

    protected override void Update()
    {
        _time = Taps ? (_time + Engine.Loop.GameLoop.Current.Delta) % (UpTime + PressedTime) : 0;
        Picture.Id = _time < UpTime ? Pictures.OverlayHand : Pictures.OverlayHandPressed;
    }
}
