using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Slot;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.LiveEvents.Icons;

/// <summary>The icon of an event or an offer. A click opens its window.</summary>
public abstract class LiveIcon : Node
{
    public const float Side = 132;

    private const float PopTime = 0.3f;
    private const float NodTime = 0.7f;
    private const float NodAngle = 6;

    private readonly Func<IWindow> _createWindow;
    private readonly Label _time = new("") { Font = Fonts.Caption, FontSize = 38, Place = (13, 2, 158, 44) };
    [Inject] private readonly Live<ISlotGameController> _machine = null!;
    [Inject] private readonly IWindowManager _windows = null!;
    private IWindow? _window;

    /// <param name="picture">What it looks like.</param>
    /// <param name="createWindow">Makes the window that a click opens.</param>
    /// <param name="timeLeft">The time that counts down below the picture; null for none.</param>
    protected LiveIcon(PictureId picture, Func<IWindow> createWindow, Observable<TimeSpan>? timeLeft = null)
    {
        _createWindow = createWindow;
        Size = new Vector2(Side, Side);
        Children =
        [
            new Button(new ButtonStyle(picture, picture, picture).Heard()) { Anchor = Anchor.Stretch, Pressed = Open },
            new Picture(Pictures.EventCountdown)
            {
                Place = (-26, 110, 184, 48), Unit = 0.92f, Enabled = timeLeft is not null, Children = [_time],
            },
        ];
        timeLeft?.Subscribe(left => _time.Text = StringFormatHelper.ConvertTimeToCountdown(left)).AddTo(Lifetime);
    }

    /// <summary>Decides the icon's place among its neighbours: lower ranks come first.</summary>
    public int Rank { get; init; }

    /// <summary>Rocks once to each side, to be noticed.</summary>
    public void Nod() => Motions.To(0, 1, NodTime, share => Rotation = NodAngle * MathF.Sin(share * MathF.Tau))
        .SetEase(Ease.Linear).OwnedBy(this);

    protected override void Created() => this.ScaleTo(1, PopTime, from: 0.3f).SetEase(Ease.BackOut).OwnedBy(this);

    private void Open()
    {
        if (_window is not { Canvas.Exists: true, ActivatableState: not ActivatableState.ToInactive } && _machine.Value.DisableAutospin())
        {
            _window = _windows.Show(_createWindow());
        }
    }
}
