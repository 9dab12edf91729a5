/*
 * Dims the arena when the node is created, shows the last seconds as digits with a sound each, and
 * brightens it again on request. Count leaves the darkness as it is, so its end alone doesn't
 * bring the light back; End does, and then destroys the node.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Arena;

/// <summary>Counts down to the duel while the arena lies in half darkness.</summary>
public sealed class StartCounterController : Node
{
    private const float Night = 0.45f;
    private const float DuskTime = 0.3f;

    /// <summary>
    /// Ordered by the second shown, since Count looks up seconds - 1; the length also decides from
    /// which second on digits appear.
    /// </summary>
    private static readonly (PictureId Digit, Sounds Sound)[] Steps =
    [
        (Pictures.DuelCount1, Sounds.DuelCount1),
        (Pictures.DuelCount2, Sounds.DuelCount2),
        (Pictures.DuelCount3, Sounds.DuelCount3),
        (Pictures.DuelCount4, Sounds.DuelCount4),
    ];

    private readonly ColorRect _night = new(new Color(Inks.Dim, 1f)) { Anchor = Anchor.Stretch, Alpha = 0 };
    private readonly Picture _digit = new(Steps[0].Digit) { Place = (330, 1080, 420, 420), Scale = 0 };
    [Inject] private readonly IAudioManager _audio = null!;

    public StartCounterController()
    {
        Anchor = Anchor.Stretch;
        Children = [_night, _digit];
    }

    /// <summary>Counts from so many seconds; above 4 it only waits.</summary>
    public async Task Count(int seconds)
    {
        // Count(6) waits through 6 and 5, then shows 4 to 1; zero or less ends at once. Exists
        // ends the count early when the node is gone.
        for (; seconds > 0 && Exists; seconds--)
        {
            if (seconds <= Steps.Length)
            {
                await Show(Steps[seconds - 1]);
            }
            else
            {
                await Motions.Wait(1).SetRealTime().OwnedBy(this);
            }
        }
    }

    /// <summary>Gives the arena its light back.</summary>
    public void End() => _night.FadeTo(0, DuskTime).OwnedBy(this).OnComplete(Destroy);

    protected override void Created() => _night.FadeTo(Night, DuskTime).OwnedBy(this);

    private async Task Show((PictureId Digit, Sounds Sound) step)
    {
        _digit.Id = step.Digit;
        _audio.PlaySound(step.Sound);
        // Growing for 0.75 s and standing for 0.25 s make one second, as long as Count's plain
        // wait, so both kinds of step keep the same pace.
        await Motions.Sequence()
            .Append(Motions.To(0, 1, 0.75f, share => (_digit.Scale, _digit.Rotation) = (share, 14 * (1 - share))).SetEase(Ease.BackOut))
            .Join(_digit.FadeTo(1, 0.25f, from: 0).SetEase(Ease.Linear))
            .Wait(0.25f)
            .SetRealTime().OwnedBy(this);
        _digit.Scale = 0;
    }
}
