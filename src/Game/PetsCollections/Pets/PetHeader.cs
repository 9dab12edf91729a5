/*
 * Shows the name, level, experience and remaining waking time of one pet. Show switches to a pet
 * and subscribes to its time, so the countdown then redraws itself, while level and experience
 * wait for a call of ShowProgress. CelebrateLevel only animates the number and leaves the new
 * values to its callback. The two running animations are kept in fields so that they can be
 * stopped or replaced.
 */
using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using R3;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>A pet's name, how far it has come and for how long it stays awake.</summary>
public sealed class PetHeader : FadingPanel
{
    private const float PulseScale = 1.3f;
    private const float PulseTime = 0.35f;
    private const float BlinkTime = 0.6f;
    private const float Dim = 0.35f;

    private readonly Label _name = new("")
    {
        Font = Fonts.Heading with { Size = 54, Capitals = true, Color = new(0x7A, 0x34, 0x10) },
        Place = (305, 208, 470, 90),
    };

    private readonly Label _level = new("") { Font = Fonts.Counter, FontSize = 56, Anchor = Anchor.Center, Y = -4 };
    private readonly Picture _treat = new(Pictures.ResourceFood) { Place = (0, 0, 112, 112) };
    private readonly Label _timeLeftActivate = new("") { Font = Fonts.Counter, FontSize = 50, Place = (112, 24, 240, 66) };
    [Inject] private readonly IPetsModel _petsModel = null!;
    /// <summary>
    /// Holds the subscription to one pet's time. Assigning the next one disposes the last, so a pet
    /// shown earlier can't write into the label any more.
    /// </summary>
    private readonly SerialDisposable _time = new();
    private Motion? _levelUpTween;
    private Motion? _blink;

    public PetHeader()
    {
        Anchor = Anchor.Stretch;
        Children =
        [
            new Picture(Pictures.PetName) { Place = (160, 150, 760, 186) },
            _name,
            PanelLevelAndExp = new Node
            {
                Anchor = Anchor.Stretch,
                Children =
                [
                    Exp,
                    new Picture(Pictures.IconStar) { Place = (190, 348, 136, 136), Children = [_level] },
                    new Node
                    {
                        Place = (350, 1180, 380, 112),
                        Children =
                        [
                            new Picture(Pictures.HudCounter) { Place = (50, 16, 330, 84), Unit = 0.875f },
                            _treat,
                            _timeLeftActivate,
                        ],
                    },
                ],
            },
        ];
    }

    public ProgressBarController Exp { get; } = new() { Place = (250, 376, 600, 84) };

    public Node PanelLevelAndExp { get; }

    /// <summary>Shows this pet from now on.</summary>
    public void Show(IPet pet)
    {
        // A celebration for the previous pet may still be running. Killing it also drops its
        // callback if that is still due, and the number may have stopped at any size up to 1.3, so
        // its scale is reset.
        _levelUpTween?.Kill();
        _level.Scale = 1;
        _name.SetKey(pet.Name);
        ShowProgress(pet, pet.Progress, immediately: true);
        _time.Disposable = pet.RemainingActivationTime.Subscribe(ShowTime);
    }

    /// <summary>Shows the level, and how far it is to the next one, if there is one.</summary>
    public void ShowProgress(IPet pet, PetProgress progress, bool immediately)
    {
        _level.SetText($"{progress.Level}");
        // Without settings for the next level the pet is on its highest, and the bar gets a fixed
        // text instead of figures.
        if (_petsModel.GetPet(pet.Bonus, progress.Level + 1) is null)
        {
            Exp.Complete(Texts.ScreenPetsMasterLabel);
        }
        else
        {
            Exp.SetValue(progress.Experience, progress.NeedExperience, immediately);
        }
    }

    /// <summary>Makes the level's number swell, and calls back when it is largest, to change it.</summary>
    public void CelebrateLevel(Action change)
    {
        _levelUpTween?.Kill();
        // The number grows for 0.35 seconds, change runs, and it shrinks for another 0.35. If a
        // second call comes before the first has reached its peak, the first one's change never
        // runs.
        _levelUpTween = Motions.Sequence()
            .Append(_level.ScaleTo(PulseScale, PulseTime, from: 1).SetEase(Ease.QuadIn))
            .Call(change)
            .Append(_level.ScaleTo(1, PulseTime, from: PulseScale).SetEase(Ease.QuadOut))
            .OwnedBy(this);
    }

    /// <summary>
    /// Ties the last subscription to the header's lifetime, as no later Show would replace it.
    /// </summary>
    protected override void Created() => _time.AddTo(Lifetime);

    private void ShowTime(long milliseconds)
    {
        // A time below zero counts as zero, so the comparison for the blinking holds for it too.
        var remaining = TimeSpan.FromMilliseconds(Math.Max(0, milliseconds));
        // Whole hours are counted across days: 93,784,000 milliseconds give 26:03:04, where the
        // hours part of the TimeSpan alone would give 02.
        _timeLeftActivate.Text = string.Create(CultureInfo.InvariantCulture, $"{(long)remaining.TotalHours:00}:{remaining:mm\\:ss}");
        Blink(remaining == TimeSpan.Zero);
    }

    // The digits of a pet that sleeps blink, like those of any timer that has run out.
    private void Blink(bool blinks)
    {
        // The pattern is evaluated before the comparison, so this asks whether the blinking
        // already is as wanted. Without it each new time of zero would start the blinking afresh.
        if (blinks == _blink is { IsOver: false })
        {
            return;
        }

        // The killed blinking can leave the digits at any alpha, so they are set back to 1
        // afterwards. The food picture doesn't blink; it stays dim while the pet sleeps.
        _blink?.Kill();
        (_treat.Alpha, _timeLeftActivate.Alpha) = (blinks ? Dim : 1, 1);
        if (blinks)
        {
            _blink = _timeLeftActivate.FadeTo(Dim, BlinkTime, from: 1).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this);
        }
    }
}
