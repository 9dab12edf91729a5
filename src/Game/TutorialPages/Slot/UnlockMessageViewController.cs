using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.TutorialPages.Slot;

/// <summary>Something new is in the game: it drops onto a lit stage, with a sentence about it.</summary>
public sealed class UnlockMessageViewController : PanelWindow<UnlockMessageViewController>
{
    private const float DropTime = 0.45f;
    private const float DropHeight = 440;

    private readonly Node _thing;
    [Inject] private readonly IAudioManager _audio = null!;

    /// <param name="title">What it is called.</param>
    /// <param name="text">What it does.</param>
    /// <param name="thing">What drops onto the stage. It is placed from the stage's middle.</param>
    public UnlockMessageViewController(TextKey title, TextKey text, Node thing)
        : base(title, canClose: false, heading: Pictures.WindowRibbon)
    {
        _thing = thing;
        _thing.Y += DropHeight;
        Panel.FadesAsOne = true;
        Content.Children =
        [
            new Node
            {
                Width = 840,
                Height = 440,
                Clips = true,
                Children = [new Picture(Pictures.TutorialStage) { Anchor = Anchor.Stretch }, thing],
            },
            new Label(text) { Font = Fonts.Body, FontSize = 38, Wraps = true, Width = 780 },
            new Button(Buttons.Green.Large(), Texts.CommonOk) { Width = 420, Height = 146, Pressed = () => Close() },
        ];
    }

    protected override (float Scale, float Seconds, Ease Ease) Entrance => (1, FadeTime, Ease.Linear);

    protected override (float Scale, float Seconds) Exit => (1, 0.3f);

    protected override float FadeTime => 0.75f;

    protected override bool IsOpenAtOnce => true;

    protected override void Started()
    {
        _audio.PlaySound(Sounds.NewUnlocked);
        float ground = _thing.Y - DropHeight;
        Motions.Sequence()
            .Append(Motions.To(_thing.Y, ground, DropTime, y => _thing.Y = y).SetEase(Ease.QuadIn))
            .Append(Motions.To(new Vector2(1.1f, 0.9f), Vector2.One, DropTime, size => _thing.Stretching = size).SetEase(Ease.BackOut))
            .OwnedBy(this);
    }

    // Only the button closes this window, not a click beside it.
    protected override void OnBlendClick()
    {
    }
}
