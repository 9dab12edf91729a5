using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.LiveEvents.GameEvents;

/// <summary>Chips that pop up in front of the reels and fly into the event's bar, one after the other.</summary>
public sealed class ChipFlight : Node
{
    private const float Diameter = 260;
    private const float GrowTime = 0.18f;
    private const float FlightTime = 0.5f;
    private const float Apart = 0.1f;
    private const float Bow = 150;

    [Inject] private readonly IAudioManager _audio = null!;

    public ChipFlight() => Anchor = Anchor.Stretch;

    /// <summary>Lets chips fly to a node; done when the last one has landed.</summary>
    /// <param name="chip">What they look like.</param>
    /// <param name="count">How many there are.</param>
    /// <param name="target">Where they land.</param>
    /// <param name="landed">Called at each landing, with the number of chips that have landed by then.</param>
    public async Task Fly(PictureId chip, int count, Node target, Action<int> landed)
    {
        Motion last = Send(chip, 0, target, landed);
        for (int i = 1; i < count; i++)
        {
            last = Send(chip, i, target, landed);
        }

        await last;
    }

    private Sequence Send(PictureId chip, int number, Node target, Action<int> landed)
    {
        var picture = Insert(0, new Picture(chip) { Y = 120, Width = Diameter, Height = Diameter, Scale = 0 });
        var (from, to) = (picture.Position, picture.PositionAt(target.ToWindow(target.Rectangle.Center)));
        Vector2 aside = new(-Bow, 0);
        var way = Paths.Bezier(new(from, 0), new(from + (aside * 2), 0), new(to + aside, 0), new(to, 0));
        return Motions.Sequence()
            .Wait(number * Apart)
            .Call(() => _audio.PlaySound(Sounds.ChipFly))
            .Append(picture.ScaleTo(1, GrowTime, from: 0.3f).SetEase(Ease.BackOut))
            .Append(Motions.Along(way, FlightTime, at => picture.Position = new Vector2(at.X, at.Y)).SetEase(Ease.QuadIn))
            .Join(picture.ScaleTo(target.Width / Diameter, FlightTime, from: 1).SetEase(Ease.QuadIn))
            .OwnedBy(picture)
            .OnComplete(() =>
            {
                picture.Destroy();
                _audio.PlaySound(Sounds.ChipLand);
                landed(number + 1);
            });
    }
}
