/*
 * Starts at scale zero and deaf to touch, grows and listens once shown, sways while its content is
 * awaited, and shrinks away when hidden.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Touch;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Map;

/// <summary>A chest that lies on the map until somebody opens it.</summary>
public sealed class CampaignChest : ClickListener
{
    private const float GrowTime = 1;
    private const float Wobble = 15;

    // Longer than anybody waits.
    private const float ShakeTime = 5000;

    [Inject] private readonly Random _random = null!;
    private Motion? _motion;
    /// <summary>
    /// Kept apart from the scaling motion, so that the chest can sway while it still grows.
    /// </summary>
    private Motion? _shake;

    public CampaignChest(int quad, Vector2 position)
    {
        (Quad, Position, Size, Scale, Touchable) = (quad, position, new Vector2(1.9f, 1.9f) * CampaignMap.Unit, 0, false);
        Children = [new Picture(Pictures.CampaignChest) { Anchor = Anchor.Stretch }];
    }

    public int Quad { get; }

    public void Show()
    {
        Touchable = true;
        // Showing and hiding both drive the scale, so the earlier motion ends before the next
        // begins.
        _motion?.Kill();
        _motion = this.ScaleTo(1, GrowTime).OwnedBy(this);
    }

    /// <summary>Sways while nobody knows yet what is in it.</summary>
    public void Shake()
    {
        Touchable = false;
        _shake = Motions.Shake(ShakeTime, new Vector3(0, 0, Wobble), turn => Rotation = turn.Z, _random, vibrato: 1, randomness: 45)
            .OwnedBy(this);
    }

    public void Hide()
    {
        // The sway has to end before the chest is set upright, or its next step would tilt it
        // again.
        _shake?.Kill();
        Rotation = 0;
        _motion?.Kill();
        _motion = this.ScaleTo(0, GrowTime).OwnedBy(this);
    }
}
