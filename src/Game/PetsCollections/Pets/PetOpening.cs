/*
 * Stages the freeing of a new pet on the window's podium. OpenNewPet is one awaited sequence:
 * AwaitClick rocks the cage until the player taps the button, Tell repeats the report to the
 * server until it succeeds, and then the podium's greeting, the caller's callback and Celebrate
 * start together. The last step waits for a click on the caller's select button. The node may go
 * while this runs, so Exists is checked after the timed waits and after a failed report.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Storage;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.PetsCollections;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>The player lets a new pet out of its cage, and is congratulated.</summary>
public sealed class PetOpening : Node
{
    private const float PulseScale = 1.25f;
    private const float PulseTime = 1;
    private const float OpeningTime = 1;
    private const float EffectTime = 2;
    private const float PartyFalls = 0.9f;
    private const float PartyStays = 2.6f;
    private const int ConfettiCount = 60;

    private static readonly ParticleStyle Confetti = new(
        Pictures.FxConfetti1, Pictures.FxConfetti2, Pictures.FxConfetti3, Pictures.FxConfetti4, Pictures.FxConfetti5, Pictures.FxConfetti6)
    {
        Speed = (500, 1300), Direction = (30, 150), Life = (1.4f, 2.4f),
        Size = (30, 56), EndSize = 0.8f, Spin = (-360, 360), Gravity = new(0, -1100), Drag = 0.6f,
    };

    private readonly Emitter _confetti = new(Confetti) { Size = new Vector2(300, 60), Anchor = Anchor.Center, Y = 40 };
    private readonly Party _party = new() { Place = (0, 0, 1080, 1080) };
    private readonly Label _congrats = new(Texts.ScreenPetsNewTitle) { Font = Fonts.Spin, Place = (90, 476, 900, 130), Enabled = false };
    [Inject] private readonly IRESTService _restService = null!;
    [Inject] private readonly IInternetController _internetController = null!;
    [Inject] private readonly IPetsController _petsController = null!;
    [Inject] private readonly IPersistentManager _persistentManager = null!;
    [Inject] private readonly IAudioManager _audio = null!;

    public PetOpening()
    {
        Anchor = Anchor.Stretch;
        Children =
        [
            _party,
            _confetti,
            _congrats,
            PetOpenButton = new Button(Buttons.Green.Large(), Texts.ScreenPetsOpen) { Place = (240, 1614, 600, 150), Enabled = false },
        ];
    }

    public Button PetOpenButton { get; }

    /// <summary>Waits until the player has let the pet out and greeted it. Calls <paramref name="freed"/> when the cage opens.</summary>
    public async Task OpenNewPet(IPet pet, PetPodium podium, Button selectButton, Action freed)
    {
        await AwaitClick(podium);
        podium.ShowPetOpenEffect(true);
        // The second of trembling starts before the request, so the two run side by side: an
        // answer after 0.3 s still waits for the full second, and one after 3 s has nothing added
        // to it.
        var opening = Motions.Wait(OpeningTime).OwnedBy(this);
        // Stored before the server is asked, so the mark doesn't depend on how long the answer
        // takes.
        _persistentManager.Persist(new PetOpenEventPersistent { PetType = pet.Bonus }, asPlayerPrefs: true);
        bool isKnown = await Tell(pet);
        await opening;
        // Comes before the Exists check, so a report that got through is passed on even if the
        // window has gone meanwhile. It also has to precede freed, whose handler reads the pet's
        // opening state to choose the panels.
        if (isKnown)
        {
            _petsController.SetOpenAnimationIsPassed(pet.ID);
        }

        if (!Exists)
        {
            return;
        }

        TaskCompletionSource greeted = new();
        // A second click before the handler is removed would make SetResult throw; TrySetResult
        // ignores it.
        Action greet = () => greeted.TrySetResult();
        selectButton.Clicked += greet;
        // Locked for EffectTime, so a hasty tap can't end the party before the light goes out.
        selectButton.Interactable = false;
        podium.Greet(pet);
        _audio.PlaySound(Sounds.PetFree);
        freed();
        Celebrate();
        await Motions.Wait(EffectTime).OwnedBy(this);
        if (!Exists)
        {
            return;
        }

        podium.ShowPetOpenEffect(false);
        selectButton.Interactable = true;
        await greeted.Task;
        selectButton.Clicked -= greet;
        podium.EndGreeting();
        _congrats.Enabled = false;
    }

    /// <summary>
    /// Leaves the cage at rest: Rock(false) stops the rocking before ShowPetOpenEffect starts the
    /// trembling, which uses the same motion field and doesn't stop an earlier motion itself.
    /// </summary>
    private async Task AwaitClick(PetPodium podium)
    {
        TaskCompletionSource opened = new();
        Action open = () => opened.TrySetResult();
        PetOpenButton.Enabled = true;
        PetOpenButton.Clicked += open;
        // Loops without end, hence the Kill below. Each leg takes a second, from 1 to 1.25 or
        // back.
        var pulse = PetOpenButton.Caption!.ScaleTo(PulseScale, PulseTime, from: 1)
            .SetEase(Ease.QuadInOut).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(PetOpenButton);
        podium.Rock(true);
        await opened.Task;
        PetOpenButton.Clicked -= open;
        pulse.Kill();
        podium.Rock(false);
        PetOpenButton.Enabled = false;
    }

    // Returns whether the server knows that the pet is free. The player can't leave before.
    private async Task<bool> Tell(IPet pet)
    {
        PetsIsOpeningAnimationPassedRequest request = new(pet.ID);
        // A null answer fails the pattern just as an unsuccessful one does. After each failure the
        // loop waits a second, asks for a connection and gives up only if the node is gone, so
        // false means that nobody is left to greet the pet.
        while (await _restService.Get(request) is not { successful: true })
        {
            await Task.Delay(TimeSpan.FromSeconds(1), GameLoop.Current.RealTime);
            await _internetController.RequireInternetAvailable(false);
            if (!Exists)
            {
                return false;
            }
        }

        return true;
    }

    private void Celebrate()
    {
        _confetti.Burst(ConfettiCount);
        _party.Fall(PartyFalls, PartyStays);
        _congrats.Enabled = true;
        // Grows from nothing and overshoots its full size a little before it settles. OpenNewPet
        // hides it after the greeting click.
        _congrats.ScaleTo(1, 0.4f, from: 0).SetEase(Ease.BackOut).OwnedBy(_congrats);
    }
}
