/*
 * Shows one pet at a time, free on its pillow or smaller behind its cage, and moves it in, out and
 * free. Show mirrors the figure that the render texture manager gives for the pet and puts it
 * between pillow and cage in _slide. Change shifts _slide and Sway tilts it, while the thought
 * cloud lies outside and does neither. For a new pet the calls come in this order: Rock(true),
 * Rock(false), ShowPetOpenEffect(true), Greet, ShowPetOpenEffect(false), EndGreeting.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>The place where a pet sits on its pillow, or in its cage.</summary>
public sealed class PetPodium : Node
{
    private const float FloatTime = 2;
    private const float FloatHeight = 15;
    private const float RockTime = 0.5f;
    private const float RockAngle = 3;
    private const float TrembleTime = 0.05f;
    private const float TrembleAngle = 1.2f;
    private const float HopTime = 0.4f;
    private const float CageTime = 0.45f;
    private const float CageRises = 620;
    private const float CageTurns = 14;

    private static readonly Place Free = (240, 600, 600, 600);

    private static readonly Color Gold = new(0xFF, 0xC8, 0x3C);

    // At 80 % of its size a pet's foot stands on the floor of the cage.
    private static readonly Place Caged = (300, 691, 480, 480);

    private readonly FadingPanel _petOpenEffect = new()
    {
        Place = (40, 420, 1000, 1000),
        Children =
        [
            new Spinner(Pictures.FxRaysWhite) { Anchor = Anchor.Stretch, DegreesPerSecond = 30, Color = Gold },
            new Picture(Pictures.SymbolGlow) { Anchor = Anchor.Stretch },
        ],
    };

    private readonly Node _slide;
    private readonly Picture _pillow = new(Pictures.PetPillow) { Place = Free };
    private readonly Picture _imageCage = new(Pictures.PetCage) { Place = Free };
    [Inject] private readonly PetCameraRenderTextureManager _manager = null!;
    private Mirror? _pet;
    private Motion? _changePetSequence;
    /// <summary>
    /// The rocking or the trembling, whichever runs; Rock is what stops it.
    /// </summary>
    private Motion? _rocking;
    /// <summary>
    /// The figure that Greet woke, kept so that EndGreeting puts this very one back to sleep. Null
    /// outside a greeting.
    /// </summary>
    private PetAnimatorController? _greeted;

    public PetPodium()
    {
        Anchor = Anchor.Stretch;
        LabelInCloud = new FadingPanel
        {
            Anchor = Anchor.Stretch,
            FadeIn = 0.5f,
            FadeOut = 0.25f,
            Children =
            [
                new Picture(Pictures.UiBubbleLeft) { Anchor = Anchor.Stretch },
                new Label(Texts.ScreenPetsHungryLabel) { Font = Fonts.Body, FontSize = 38, Wraps = true, Place = (34, 20, 312, 130) },
            ],
        };
        Children =
        [
            _petOpenEffect,
            _slide = new Node { Anchor = Anchor.Stretch, Children = [_pillow, _imageCage] },
            new Node { Place = (660, 500, 380, 220), Children = [LabelInCloud] },
        ];
    }

    /// <summary>What a hungry pet thinks.</summary>
    public FadingPanel LabelInCloud { get; }

    /// <summary>
    /// Needs a Show before it, as there is no mirror until then; FeedPoint depends on the same.
    /// </summary>
    public PetAnimatorController Figure => (PetAnimatorController)_pet!.Source;

    /// <summary>Where the pet's mouth is on the window.</summary>
    public Vector2 FeedPoint
    {
        get
        {
            var (figure, seen) = (Figure, _pet!.Rectangle);
            var mouth = figure.PointAt("mouth");
            // The figure and its mirror can differ in size, so the mouth is carried over as a
            // share of width and height. A mouth at (0.5, 0.25) of the figure lies 300 and 150
            // units from the lower left corner of a free pet's 600-unit mirror, and 240 and 120 in
            // a caged one of 480.
            var share = (mouth - new Vector2(figure.Rectangle.Left, figure.Rectangle.Bottom)) / figure.Size;
            return _pet.ToWindow(new Vector2(seen.Left, seen.Bottom) + share * _pet.Size);
        }
    }

    /// <summary>Sends the present pet off to one side, and lets the next one come in from the other.</summary>
    public void Change(Action change, bool right, float seconds, Action arrived)
    {
        // With right set, the old pet leaves to the left: _slide runs from 0 to -Width, then from
        // +Width to 0, in half the time each. The swap falls between the two, a full stage width
        // away, where it isn't seen.
        float way = right ? -Stage.Width : Stage.Width;
        // The new sequence starts at 0 again, and two at once would pull _slide to and fro.
        _changePetSequence?.Kill();
        _changePetSequence = Motions.Sequence()
            .Append(Motions.To(0, way, seconds / 2, x => _slide.X = x).SetEase(Ease.QuadIn))
            .Call(change)
            .Append(Motions.To(-way, 0, seconds / 2, x => _slide.X = x).SetEase(Ease.QuadOut))
            .OwnedBy(this)
            .OnComplete(arrived);
    }

    public void Show(IPet pet)
    {
        // The old mirror goes first, so that index 1 lies between pillow and cage again.
        _pet?.Destroy();
        _pet = _slide.Insert(1, new Mirror(_manager.GetAnimatorController(pet.ID))
        {
            Place = pet.IsOpen ? Free : Caged, Touchable = false,
        });
        (_pillow.Enabled, _imageCage.Enabled) = (pet.IsOpen, !pet.IsOpen);
        if (!pet.IsOpen)
        {
            Figure.Hope();
        }
    }

    /// <summary>The cage flies off, and the pet jumps out of it for joy. It stays awake until <see cref="EndGreeting"/>.</summary>
    public void Greet(IPet pet)
    {
        // Ends the trembling and takes out the tilt, or the free pet would go on shaking with
        // _slide.
        Rock(false);
        Show(pet);
        // An open pet now has its free size, so it grows from 480 / 600 = 0.8, the size it had in
        // the cage.
        _pet!.ScaleTo(1, HopTime, from: Caged.Width / Free.Width).SetEase(Ease.BackOut).OwnedBy(this);
        _greeted = Figure;
        _greeted.Sleep(false);
        _greeted.LevelUp();
        // Show has switched off the fixed cage for an open pet, so a second picture flies away and
        // is destroyed at the end.
        var cage = _slide.Add(new Picture(Pictures.PetCage) { Place = Free });
        float height = cage.Y;
        // At way = 0.5 the cage is 310 units up, turned by 7 and still 75 % opaque, since the
        // alpha falls with the square of the way.
        Motions.To(0, 1, CageTime, way =>
                (cage.Y, cage.Rotation, cage.Alpha) = (height + (way * CageRises), way * CageTurns, 1 - (way * way)))
            .SetEase(Ease.QuadIn).OwnedBy(cage).OnComplete(cage.Destroy);
    }

    /// <summary>The party is over, and the new pet falls asleep until it gets its first meal.</summary>
    public void EndGreeting()
    {
        _greeted?.Sleep(true);
        _greeted = null;
    }

    /// <summary>Shakes the cage from within.</summary>
    public void Rock(bool isRocking)
    {
        _rocking?.Kill();
        // A killed sway stops at whatever angle it had reached.
        _slide.Rotation = 0;
        if (isRocking)
        {
            Sway(RockAngle, RockTime);
        }
    }

    /// <summary>Light breaks out behind the cage, which trembles until the pet is free.</summary>
    public void ShowPetOpenEffect(bool isShown)
    {
        // Hiding the light leaves a sway alone; in the opening sequence Greet has ended it by
        // then.
        _petOpenEffect.IsShown = isShown;
        if (isShown)
        {
            Sway(TrembleAngle, TrembleTime);
        }
    }

    protected override void Created() =>
        Motions.To(0, FloatHeight, FloatTime, height => LabelInCloud.Y = height)
            .SetEase(Ease.Linear).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this);

    /// <summary>
    /// Puts the woken figure to sleep even if the podium goes in the middle of a greeting.
    /// </summary>
    protected override void Destroyed() => EndGreeting();

    /// <summary>
    /// Overwrites _rocking without stopping it, so an earlier sway has to be ended through Rock
    /// first.
    /// </summary>
    private void Sway(float angle, float seconds) =>
        _rocking = Motions.To(-angle, angle, seconds, now => _slide.Rotation = now)
            .SetEase(Ease.QuadInOut).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this);
}
