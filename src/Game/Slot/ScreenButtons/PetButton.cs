/*
 * Keeps a round button in step with the selected pet. Created subscribes to the pets model, and
 * each change runs Show, which swaps the pet's picture with a fixed icon and decides about the
 * food bubble. A click runs Open, which needs the slot machine's consent before the pet window
 * appears. Model and controller of the pets are optional; without the model the button keeps the
 * look it was built with.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Screens;
using R3;

namespace HoardQuest.Game.Slot.ScreenButtons;

/// <summary>Shows the pet that comes along, says when it is hungry, and leads to all pets.</summary>
public sealed class PetButton : RoundButton
{
    private const float FloatHeight = 15;
    private const float FloatTime = 2;

    /// <summary>
    /// Starts disabled, so the fixed icon stands here until Show finds an open pet.
    /// </summary>
    private readonly Node _rawImage = new() { Place = (-20, -26, 196, 196), Enabled = false };
    private readonly Picture _prison = Icon(Pictures.IconPet, RoundStyle.OnFoot);
    private readonly FadingPanel _labelInCloud;
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly IWindowManager _windows = null!;
    [Inject] private readonly Live<ISlotGameController> _slotGameController = null!;
    [Inject] private readonly Live<ICameraMovementController> _cameraMovementController = null!;
    [Inject] private readonly PetCameraRenderTextureManager _manager = null!;
    [Inject(Optional = true)] private readonly IPetsModel? _petsModel;
    [Inject(Optional = true)] private readonly IPetsController? _petsController;

    public PetButton()
        : base(RoundStyle.OnFoot.Silent, new(596, 1692), Texts.NavPetsCaption)
    {
        Icons.Children = [_rawImage, _prison];
        Add(_labelInCloud = new FadingPanel
        {
            Place = (92, -62, 118, 92),
            FadeIn = 0.5f,
            FadeOut = 0.25f,
            Children =
            [
                new Picture(Pictures.UiBubbleLeft) { Place = (0, 0, 118, 92) },
                new Picture(Pictures.ResourceFood) { Place = (31, 6, 56, 56) },
            ],
        });
        Button.Clicked += Open;
    }

    protected override void Created()
    {
        // The bubble drifts 15 units from its place and back, 4 seconds for both ways. It does so
        // even while hidden.
        Motions.To(_labelInCloud.Y, _labelInCloud.Y + FloatHeight, FloatTime, height => _labelInCloud.Y = height)
            .SetEase(Ease.Linear).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this);
        if (_petsModel is { } pets)
        {
            // The two values only signal a change, of the pet or of its status; Show gets the pet
            // itself from the model.
            pets.SelectedPetID.CombineLatest(pets.SelectedPetStatus, static (_, _) => Unit.Default)
                .Subscribe(_ => Show(pets.SelectedPet)).AddTo(Lifetime);
        }
    }

    protected override void Started()
    {
        if (Container!.IsBound<ICameraMovementController>())
        {
            _petsController?.SetCameraMovementController(_cameraMovementController.Value);
        }
    }

    private void Show(IPet? pet)
    {
        // No pet counts as neither open nor awake, since a comparison of null with 0 is false.
        bool isOpen = pet is { IsOpen: true }, isAwake = pet?.RemainingActivationTime.CurrentValue > 0;
        (_rawImage.Enabled, _prison.Enabled) = (isOpen, !isOpen);
        // Show runs at every change, so without this the mirrors would pile up on one another.
        _rawImage.DestroyChildren();
        if (isOpen)
        {
            _rawImage.Add(new Mirror(_manager.GetAnimatorController(pet!.ID)) { Anchor = Anchor.Stretch, Touchable = false });
        }

        // An open pet with no activation time left is hungry; one that isn't open never shows the
        // bubble.
        _labelInCloud.IsShown = isOpen && !isAwake;
    }

    private void Open()
    {
        // Comes first, so that a click while the window exists doesn't touch autospin.
        if (_windows.GetWindow(typeof(PetWindow)) is not null)
        {
            return;
        }

        // This call both acts and answers: on false there is neither sound nor window. The click
        // is heard only from here, as the button's style is Silent.
        if (_slotGameController.Value.DisableAutospin())
        {
            _audio.PlaySound(Sounds.ButtonOnclick);
            _windows.Show(new PetWindow(_cameraMovementController.Value));
        }
    }
}
