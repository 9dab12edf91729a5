/*
 * Builds the picture behind the login as a stack of nodes and keeps it moving. The constructor
 * lays out the layers, and Created starts the streams of sparks and the endless motions, all owned
 * by this node. On a timer DropMeteor puts a short-lived Meteor into the stack, which removes
 * itself at the end of its flight. Places are given for a picture 1080 wide.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.App;

/// <summary>The night in which the moon's hoard falls to earth, with the game's name above it: what the player sees first.</summary>
public sealed class LoginBackdrop : Node
{
    /// <summary>
    /// Seconds between two meteors. It is longer than the 0.9 seconds of a flight, so one is gone
    /// before the next appears.
    /// </summary>
    private const float MeteorPause = 1.6f;

    /// <summary>
    /// The middle of the glow, which reaches 170 to each side: its place is (370, 676, 340, 340).
    /// Move it together with the background picture.
    /// </summary>
    private static readonly Vector2 KeyholeOfTheMoon = new(540, 846);

    private static readonly ParticleStyle Stars = new(Pictures.FxSpark)
    {
        Speed = 0, Life = (1.2f, 2.4f), Size = (10, 26), EndSize = 1, FadeIn = 0.5f, FadeOut = 0.5f, Light = 1,
    };

    private static readonly ParticleStyle Glimmer = new(Pictures.FxSpark)
    {
        Speed = (10, 40), Life = (0.5f, 0.8f), Size = (40, 70), EndSize = 0.4f, FadeIn = 0.3f, FadeOut = 0.6f, Spin = 60,
    };

    private static readonly ParticleStyle Glints = new(Pictures.FxSpark)
    {
        Speed = 0, Life = (0.6f, 1.1f), Size = (34, 78), EndSize = 0.5f, FadeIn = 0.4f, FadeOut = 0.5f, Spin = (-60, 60), Light = 0.5f,
    };

    private readonly Emitter _stars;
    private readonly Emitter _glints;
    private readonly Picture _logo;
    private readonly Picture _glow;
    private readonly Emitter _glimmer;
    /// <summary>
    /// The fixed seed gives the same row of meteors each time the backdrop is built.
    /// </summary>
    private readonly Random _random = new(3);

    public LoginBackdrop()
    {
        Anchor = Anchor.Stretch;
        // The order is the order of the layers, and DropMeteor counts on it: its index 2 is the
        // place right behind the background and the stars.
        Children =
        [
            new Picture(Pictures.LoginBackground) { Anchor = Anchor.Stretch },
            _stars = new Emitter(Stars) { Place = (0, 0, 1080, 760) },
            _glow = new Picture(Pictures.FxMoteGold)
            {
                Place = (KeyholeOfTheMoon.X - 170, KeyholeOfTheMoon.Y - 170, 340, 340),
                Light = 1,
                Alpha = 0.25f,
            },
            _glints = new Emitter(Glints) { Place = (0, 1450, 1080, 440) },
            new Company(),
            Wisp(30, 1348, 2.4f),
            _logo = new Picture(Pictures.LoginLogo) { Place = (60, 80, 960, 561) },
            _glimmer = new Emitter(Glimmer) { Place = (160, 150, 760, 360) },
        ];
    }

    protected override void Created()
    {
        _stars.Stream(7);
        _glints.Stream(6);
        // The resting height is read before the motion changes it, so the logo sways 4 either way
        // around its place.
        float rest = _logo.Y;
        Motions.To(rest - 4, rest + 4, 1.5f, y => _logo.Y = y).SetEase(Ease.QuadInOut).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this);
        _glow.FadeTo(0.5f, 1.8f, from: 0.2f)
            .SetEase(Ease.QuadInOut).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this);
        Motions.Sequence().Wait(3).Call(() => _glimmer.Burst(2)).SetLoops(-1).OwnedBy(this);
        Motions.Sequence().Wait(MeteorPause).Call(DropMeteor).SetLoops(-1).OwnedBy(this);
    }

    /// <summary>
    /// Takes the middle of the wisp and turns it into a place of 120 by 120: (30, 1348) becomes
    /// (-30, 1288), partly beyond the left edge.
    /// </summary>
    private static Wisp Wisp(float x, float y, float seconds) => new() { Place = (x - 60, y - 60, 120, 120), Seconds = seconds };

    // One more piece of the hoard comes down behind the hills.
    private void DropMeteor()
    {
        // The ranges are 150 to 1050 for x, -40 to 460 for y and 420 to 680 for the length. With
        // 600, 200 and 500 the meteor flies from (600, -200) to (240, -700): here a smaller y is
        // further down, so the start uses -y.
        float x = 150 + 900 * _random.NextSingle(), y = -40 + 500 * _random.NextSingle(), length = 420 + 260 * _random.NextSingle();
        var meteor = Insert(2, new Meteor { Anchor = Anchor.TopLeft });
        var from = new Vector2(x, -y);
        Motions.To(from, from + new Vector2(-length * 0.72f, -length), 0.9f, place => meteor.Position = place)
            .SetEase(Ease.QuadIn).OwnedBy(meteor).OnComplete(meteor.Destroy);
        // Fades over the same 0.9 seconds as the flight, so the meteor is invisible when it is
        // destroyed.
        meteor.FadeTo(0, 0.9f, from: 1).SetEase(Ease.QuadIn).OwnedBy(meteor);
    }

    private sealed class Meteor : Node
    {
        public Meteor() =>
            Children =
            [
                new Picture(Pictures.FxMoteGold)
                {
                    // The tail's tilt fits the path: 0.72 across for each 1 down is an angle of
                    // about 35.8 degrees. Whoever changes the 0.72 in DropMeteor must change the
                    // rotation too.
                    Width = 16,
                    Height = 150,
                    Rotation = -35.8f,
                    Pivot = new Vector2(0.5f, 0),
                    Light = 0.6f,
                    Alpha = 0.6f,
                },
                new Picture(Pictures.FxMoteGold) { Width = 30, Height = 30 },
            ];
    }
}
