/*
 * Sends a wave of glints round the button's rim by driving one linear motion from 0 to 1 and
 * working out each glint's state from it in Show. A call to OnePlay during a run is ignored.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.SpinButton;

/// <summary>A light that runs once round the studs on the spin button's rim.</summary>
public sealed class SpinButtonSpineController : Node
{
    private const float PlayTime = 0.9f;
    private const float Shine = 0.3f;
    private const float GlintSize = 64;

    // Clockwise from the left, measured from the middle of the button.
    private static readonly Vector2[] Studs =
    [
        new(-220, 0), new(-120, 107), new(0, 110), new(120, 107), new(220, 0), new(120, -108), new(0, -111), new(-120, -108),
    ];

    private readonly Picture[] _glints = [.. Studs.Select(stud => new Picture(Pictures.FxSpark)
    {
        Position = stud, Size = new(GlintSize, GlintSize), Light = 1, Enabled = false,
    })];

    private Motion? _play;

    public SpinButtonSpineController() => Children = _glints;

    public void OnePlay()
    {
        if (_play is { IsOver: false })
        {
            return;
        }

        _play = Motions.To(0, 1, PlayTime, Show).SetEase(Ease.Linear).OwnedBy(this);
    }

    private void Show(float share)
    {
        for (int i = 0; i < _glints.Length; i++)
        {
            // Starts are spread over the first 0.7 of the run: 0.1 apart for eight glints, each
            // lasting 0.3. At share 0.25 glint 1 is halfway and at full size, while glints 0 and 2
            // are smaller.
            float begin = i * (1 - Shine) / (_glints.Length - 1);
            float age = (share - begin) / Shine;
            _glints[i].Enabled = age is > 0 and < 1;
            _glints[i].Scale = MathF.Sin(MathF.PI * Math.Clamp(age, 0, 1));
            _glints[i].Rotation = age * 90;
        }
    }
}
