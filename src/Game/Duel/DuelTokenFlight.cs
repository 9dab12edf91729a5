using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel;

/// <summary>A won duel token: it tumbles into sight, lies still for a moment and flies to the duel's button.</summary>
public sealed class DuelTokenFlight : Node
{
    private const float GrowTime = 2;
    private const float ShowTime = 1.3f;
    private const float RestTime = 1;
    private const float FlightTime = 1.4f;
    private const float ShrinkTime = 0.84f;
    private const float FadeTime = 0.2f;
    private const float SmallScale = 0.45f;
    private const float Stray = 200;
    private const int WayPoints = 10;

    // The token appears between the two castles on the banner behind it.
    private readonly DuelTokenFXView _token = new() { Width = 330, Height = 330, Scale = 0, Y = 238 };
    private readonly Node _button;
    private readonly Action _arrived;
    [Inject] private readonly Random _random = null!;

    /// <param name="button">Where it flies.</param>
    /// <param name="arrived">Called when it has reached the button.</param>
    public DuelTokenFlight(Node button, Action arrived)
    {
        (_button, _arrived) = (button, arrived);
        Anchor = Anchor.Stretch;
        Children = [_token];
    }

    protected override void Created()
    {
        MeasuredPath? way = null;
        Motions.Sequence()
            .Append(_token.ScaleTo(1, GrowTime, from: 0).SetEase(Ease.BackOut))
            .Join(_token.FadeTo(1, ShowTime, from: 0).SetEase(Ease.QuadOut))
            .Call(Rest)
            .Wait(RestTime)
            .Append(_token.ScaleTo(SmallScale, ShrinkTime, from: 1))
            .Join(Motions.To(0, 1, FlightTime, share => Follow(way ??= WayToButton(), share)).SetEase(Ease.QuadInOut))
            .Call(_arrived)
            .Append(_token.FadeTo(0, FadeTime, from: 1))
            .OwnedBy(this)
            .OnComplete(Destroy);
    }

    private void Rest()
    {
        _token.Stop();
        Insert(0, new TokenTrail(_token));
    }

    private void Follow(MeasuredPath way, float share)
    {
        var place = way.At(share);
        _token.Position = new Vector2(place.X, place.Y);
    }

    // No two tokens take the same way.
    private MeasuredPath WayToButton()
    {
        var end = _token.PositionAt(_button.ToWindow(_button.Rectangle.Center));
        var (sin, cos) = MathF.SinCos(_random.NextSingle() * MathF.Tau);
        var bend = ((_token.Position + end) / 2) + (new Vector2(cos, sin) * (Stray * MathF.Sqrt(_random.NextSingle())));
        return Paths.CatmullRom(Paths.BezierPoints(new(_token.Position, 0), new(bend, 0), new(bend, 0), new(end, 0), WayPoints));
    }
}
