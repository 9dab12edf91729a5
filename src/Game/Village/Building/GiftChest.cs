/*
 * Shows a chest that shakes when it lands and lets three drops rise when it opens. The same figure
 * is there twice with the drops in between: the rear copy is whole, the front one lacks its back
 * parts, so the drops seem to be inside. Play gives both copies the same clips, because the
 * illusion breaks if they move apart.
 */
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Building;

/// <summary>A chest out of which three drops of energy peep, between its front and its open lid.</summary>
internal sealed class GiftChest : Node
{
    private const float SquashTime = 0.12f;
    private const float PeepTime = 0.35f;
    private const float PeepsApart = 0.08f;
    private const float Depth = 190;

    /// <summary>
    /// Hidden in the front copy only; left visible there, they would cover the drops. The names
    /// must match parts of the figure.
    /// </summary>
    private static readonly string[] PartsBehind = ["shadow", "halo-on", "glow-on", "lid-open", "inside", "stars-1", "stars-2"];

    private readonly Figure _whole = new(Figures.Chest1) { Anchor = Anchor.Stretch, Clip = "idle" };
    private readonly Figure _front = new(Figures.Chest1) { Anchor = Anchor.Stretch, Clip = "idle" };
    private readonly Picture[] _drops =
    [
        new(Pictures.IconEnergy) { Place = (170, 240, 150, 150), Rotation = 16 },
        new(Pictures.IconEnergy) { Place = (440, 240, 150, 150), Rotation = -16 },
        new(Pictures.IconEnergy) { Place = (290, 180, 180, 180) },
    ];

    public GiftChest() => Children = [_whole, .. _drops, _front];

    /// <summary>Called when the chest has come down from the sky: it shakes, as if something in it wanted out.</summary>
    public void Land()
    {
        Play("shake", "idle");
        // Begins wide and flat, 1.1 by 0.88, and returns to its normal shape within 0.12 seconds.
        Motions.To(0, 1, SquashTime, share => Stretching = Vector2.Lerp(new(1.1f, 0.88f), Vector2.One, share)).OwnedBy(this);
    }

    /// <param name="opened">Called when the lid is open.</param>
    public void Open(Action opened)
    {
        // Only the rear copy is listened to, since both play the clip and the drops should rise
        // once. Each call to Open adds another handler.
        _whole.Player.Heard += (what, _) =>
        {
            if (what == "open")
            {
                Peep();
                opened();
            }
        };
        Play("open", "loop");
    }

    protected override void Created()
    {
        foreach (var drop in _drops)
        {
            drop.Alpha = 0;
        }
    }

    protected override void Started()
    {
        foreach (string part in PartsBehind)
        {
            _front.Player.Show(_front.Player.Part(part), false);
        }
    }

    private void Play(string clip, string next)
    {
        foreach (var player in (FigurePlayer[])[_whole.Player, _front.Player])
        {
            player.Play(clip);
            player.Queue(next);
        }
    }

    private void Peep()
    {
        for (int i = 0; i < _drops.Length; i++)
        {
            var drop = _drops[i];
            // The resting height is read before the motion starts. Y grows upward, so each drop
            // starts 190 lower and rises. The delays are 0, 0.08 and 0.16 seconds, so the last
            // drop settles after 0.51.
            float height = drop.Y;
            Motions.To(height - Depth, height, PeepTime, y => (drop.Y, drop.Alpha) = (y, 1))
                .SetEase(Ease.BackOut).SetDelay(i * PeepsApart).OwnedBy(this);
        }
    }
}
