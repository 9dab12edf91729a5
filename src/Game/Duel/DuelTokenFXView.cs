using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Duel;

/// <summary>A duel token that tumbles until it is told to lie still.</summary>
public sealed class DuelTokenFXView : Picture
{
    private const float PictureTime = 0.09f;

    private static readonly PictureId[] Turning = [Pictures.DuelToken1, Pictures.DuelToken2, Pictures.DuelToken3, Pictures.DuelToken2];

    private float _time;

    public DuelTokenFXView()
        : base(Turning[0])
    {
    }

    public bool IsActive { get; private set; } = true;

    /// <summary>Lies still from now on.</summary>
    public void Stop()
    {
        IsActive = false;
        Id = Turning[0];
    }

    protected override void Update()
    {
        if (IsActive)
        {
            _time += GameLoop.Current.Delta;
            Id = Turning[(int)(_time / PictureTime) % Turning.Length];
        }
    }
}
