using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Slot.Effects;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Outcomes;

// A duel token tumbles in the middle of the machine, and then flies to the button that spends it.
public sealed partial class OutcomeHandlers
{
    private const string DuelPage = "spin_until_duel";
    private const float Stray = 200;

    [Inject] private readonly Random _random = null!;

    private void BringDuelTokens()
    {
        HoldNextSpin();
        Announce(Texts.SlotDuel);
        DuelTokenFXView token = new() { Width = 420, Height = 420, Scale = 0, Alpha = 0, Y = 114 };
        View.Add(token);
        TokenTrail? trail = null;
        Motions.Sequence()
            .Append(Motions.To(0, 1, 2, scale => token.Scale = scale).SetEase(Ease.BackOut))
            .Join(Motions.To(0, 1, 1.3f, alpha => token.Alpha = alpha))
            .Call(() =>
            {
                token.Stop();
                trail = View.Insert(View.Children.Count - 1, new TokenTrail(token));
            })
            .Wait(1)
            .Append(Motions.To(1, 0.45f, 0.84f, scale => token.Scale = scale))
            .Join(FlyToButton(token).SetEase(Ease.QuadInOut))
            .Call(Arrive)
            .Append(Motions.To(1, 0, 0.2f, alpha => token.Alpha = alpha))
            .OwnedBy(View)
            .OnComplete(() =>
            {
                token.Destroy();
                trail?.Destroy();
            });
    }

    private void Arrive()
    {
        SyncBalances();
        if (_tutorials.CurrentPageId != DuelPage)
        {
            View.JoinDuel.StartAnimation();
        }

        ReleaseNextSpin();
    }

    private Tween FlyToButton(Node token)
    {
        Vector2 from = token.Position, to = token.PositionAt(View.JoinDuel.ToWindow(Vector2.Zero));
        var (sin, cos) = MathF.SinCos(_random.NextSingle() * MathF.Tau);
        var bend = ((from + to) / 2) + (new Vector2(cos, sin) * (Stray * MathF.Sqrt(_random.NextSingle())));
        var path = Paths.Bezier(new Vector3(from, 0), new Vector3(bend, 0), new Vector3(bend, 0), new Vector3(to, 0));
        return Motions.Along(path, 1.4f, place => token.Position = new Vector2(place.X, place.Y));
    }
}
