using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Raid;

/// <summary>Shows where to dig, at the beginning and whenever the player hesitates.</summary>
public sealed class DigHand : Node
{
    private const float Patience = 4;
    private const float TapTime = 0.9f;

    // Further right the hand would leave the screen.
    private const float LastPlaceFromLeft = 370;

    private static readonly Vector2 TipToMiddle = new(87, -79);

    private readonly Picture _hand = new(Pictures.OverlayHand) { Size = new Vector2(250, 250) };
    private float _waited;

    public DigHand()
    {
        Touchable = false;
        Children = [_hand];
    }

    /// <summary>The pit that it points at; none while there is nothing to be done.</summary>
    public Node? Pit { get; set; }

    /// <summary>Shows the hand immediately, because the player has just come.</summary>
    public void Begin() => _waited = Patience;

    /// <summary>Hides the hand until the player hesitates again.</summary>
    public void Wait() => _waited = 0;

    protected override void Update()
    {
        _waited += GameLoop.Current.Delta;
        _hand.Enabled = Pit is { Exists: true } && _waited >= Patience;
        if (_hand.Enabled)
        {
            float tap = MathF.Abs(MathF.Sin(_waited / TapTime * MathF.PI));
            Position = Parent!.FromRoot(Pit!.ToRoot(default));
            _hand.IsFlipped = Position.X > LastPlaceFromLeft;
            _hand.Position = (TipToMiddle + (new Vector2(22, -22) * tap)) * new Vector2(_hand.IsFlipped ? -1 : 1, 1);
        }
    }
}
