using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Rewards;

/// <summary>The coins of a great win, and the corgi in them, who is as glad as the player.</summary>
public sealed class CoinMountain : Node
{
    private const float Hidden = -360;

    private static readonly Spot Middle = new(0, 340, 10, 1.2f);
    private static readonly Spot Aside = new(384, 116, -64, 0.82f);

    private static readonly ParticleStyle Thrown = new(Pictures.FxCoin1, Pictures.FxCoin2, Pictures.FxCoin3)
    {
        Speed = (1100, 1900),
        Direction = (55, 125),
        Gravity = new Vector2(0, -3600),
        Life = (1.2f, 1.3f),
        Size = (64, 100),
        EndSize = 1,
        Spin = (-300, 300),
        FadeIn = 0,
        FadeOut = 0.1f,
    };

    private readonly Figure _corgi = new(Figures.CompanyCorgi) { Anchor = Anchor.Top, Pivot = new Vector2(0.5f, 1), Enabled = false };
    private readonly Emitter _coins = new(Thrown) { Anchor = Anchor.Top, Width = 180, Height = 20 };
    private Motion? _visit;

    public CoinMountain()
    {
        Place = (0, 1440, 1080, 480);
        Children = [_coins, _corgi, new Picture(Pictures.FxHoard) { Anchor = Anchor.Stretch }];
    }

    /// <summary>The corgi peeps out, jumps up, throws coins into the air and disappears again.</summary>
    /// <param name="isAside">Whether the corgi comes out at the side, and leaves the middle free.</param>
    public void Cheer(bool isAside)
    {
        var spot = isAside ? Aside : Middle;
        _visit?.Kill();
        _coins.Stop(atOnce: true);
        (_corgi.Enabled, _corgi.X, _corgi.Scale) = (true, spot.X, spot.Scale);
        _coins.Position = new Vector2(spot.X, spot.Height - 260);
        _corgi.Player.Play("cheer", blend: 0);
        _visit = Motions.Sequence()
            .Append(Rise(Hidden, spot.Peep, 0.2f, Ease.QuadOut))
            .Append(Rise(spot.Peep, spot.Peep - 40, 0.12f, Ease.QuadInOut))
            .Append(Rise(spot.Peep - 40, spot.Height, 0.26f, Ease.BackOut))
            .Wait(0.68f)
            .Append(Rise(spot.Height, spot.Height + 24, 0.1f, Ease.QuadOut))
            .Append(Rise(spot.Height + 24, Hidden, 0.22f, Ease.QuadIn))
            .Call(() => _corgi.Enabled = false)
            .Wait(0.4f)
            .Call(() => _coins.Stop(atOnce: true))
            .OwnedBy(this);
    }

    protected override void Created() => _corgi.Player.Heard += (what, _) =>
    {
        if (what == "throw")
        {
            _coins.Burst(18);
        }
    };

    private Tween Rise(float from, float to, float seconds, Ease ease) =>
        Motions.To(from, to, seconds, height => _corgi.Y = height).SetEase(ease);

    /// <summary>Where the corgi comes out. Both heights are those of his ears above the upper edge of the mountain's box.</summary>
    private readonly record struct Spot(float X, float Height, float Peep, float Scale);
}
