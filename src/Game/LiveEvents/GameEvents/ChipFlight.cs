using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.LiveEvents.GameEvents;

/// <summary>How chips fly.</summary>
/// <param name="Picture">What they look like.</param>
/// <param name="Count">How many there are.</param>
/// <param name="Apart">Seconds from one to the next.</param>
/// <param name="Size">How large they are when they set out.</param>
/// <param name="LandedSize">How large they are when they land.</param>
public sealed record Chips(PictureId Picture, int Count, float Apart, float Size, float LandedSize);

/// <summary>Chips that fly out of the middle of the screen into what shows their number, one after the other.</summary>
public sealed class ChipFlight : Node
{
    private const float BurstTime = 0.5f;
    private const int Sparks = 46;
    private const float FlightTime = 0.75f;
    private const float AppearTime = 0.1f;
    private const float Bow = 150;

    private static readonly ParticleStyle Glitter = new(Pictures.FxSpark, Pictures.FxMoteGold)
    {
        Speed = (260, 1100),
        Life = (0.5f, 1.1f),
        Size = (50, 130),
        Drag = 2.2f,
        Spin = (-120, 120),
        Light = 0.6f,
    };

    private readonly Emitter _burst = new(Glitter) { Width = 120, Height = 120 };
    [Inject] private readonly IAudioManager _audio = null!;

    public ChipFlight() => (Anchor, Children) = (Anchor.Stretch, [_burst]);

    /// <summary>Lets sparks burst out of the middle of the screen; done when chips may follow them.</summary>
    public async Task Burst()
    {
        _burst.Burst(Sparks);
        await Motions.Sequence().Wait(BurstTime).OwnedBy(this);
    }

    /// <summary>Lets chips fly to a node; done when the last one has landed.</summary>
    /// <param name="chips">How they fly.</param>
    /// <param name="target">Where they land.</param>
    /// <param name="landed">Called at each landing, with the share of the chips that have landed by then.</param>
    public async Task Fly(Chips chips, Node target, Action<double> landed)
    {
        if (!Exists)
        {
            return;
        }

        Motion last = Send(chips, 1, target, landed);
        for (int number = 2; number <= chips.Count; number++)
        {
            last = Send(chips, number, target, landed);
        }

        await last;
    }

    private Sequence Send(Chips chips, int number, Node target, Action<double> landed)
    {
        var picture = Insert(0, new Picture(chips.Picture) { Width = chips.Size, Height = chips.Size, Alpha = 0 });
        var (from, to) = (picture.Position, picture.PositionAt(target.ToWindow(target.Rectangle.Center)));
        Vector2 aside = new(-Bow, 0);
        var way = Paths.Bezier(new(from, 0), new(from + (aside * 2), 0), new(to + aside, 0), new(to, 0));
        return Motions.Sequence()
            .Wait((number - 1) * chips.Apart)
            .Call(() => _audio.PlaySound(Sounds.ChipFly))
            .Append(Motions.Along(way, FlightTime, at => picture.Position = new Vector2(at.X, at.Y)))
            .Join(picture.ScaleTo(chips.LandedSize / chips.Size, FlightTime, from: 1))
            .Join(picture.FadeTo(1, AppearTime, from: 0))
            .OwnedBy(picture)
            .OnComplete(() =>
            {
                picture.Destroy();
                _audio.PlaySound(Sounds.ChipLand);
                landed((double)number / chips.Count);
            });
    }
}
