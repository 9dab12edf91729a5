/*
 * Runs the three care buttons of the pets' room. A click asks the controller to feed or train the
 * current pet, waits for the answer and then plays it out: food flies to the figure once that is
 * ready to eat, and experience flies to the bar in the header. Lessons that land while a new level
 * is being celebrated wait in a queue. Follow has to be called whenever the room turns to another
 * pet, as it resets that queue and points the training button and the description at the new pet.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Widgets;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>Lets the player feed and train the pet in the room, and shows what that brings.</summary>
internal sealed class PetCare : FadingPanel
{
    private const float ExperienceFlight = 1.2f;

    private readonly PetWindow _room;
    private readonly PetPodium _podium;
    private readonly PetHeader _header;
    private readonly PetDescription _description;
    private readonly PetFeedButtonController _feedFreeButton = new(feedFree: true) { Place = (397, 1570, 286, 210) };
    private readonly PetExpButtonController _addExpButton = new() { Place = (704, 1570, 286, 210) };
    private readonly Queue<PetLesson> _nextLessons = [];
    [Inject] private readonly IPetsModel _petsModel = null!;
    [Inject] private readonly IPetsController _petsController = null!;
    [Inject] private readonly IAnalyticsController _analytics = null!;
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly Log _log = null!;
    /// <summary>
    /// Set from the start of a level-up until its new progress is on screen. Meanwhile ShowLesson
    /// puts lessons in the queue.
    /// </summary>
    private bool _isRising;

    public PetCare(PetWindow room, PetPodium podium, PetHeader header, PetDescription description)
    {
        (_room, _podium, _header, _description) = (room, podium, header, description);
        Anchor = Anchor.Stretch;
        Children = [FeedButton, _feedFreeButton, _addExpButton];
    }

    public Button FeedButton { get; } = new PetFeedButtonController(feedFree: false) { Place = (90, 1570, 286, 210) };

    public Button AddExpButton => _addExpButton;

    /// <summary>Lies above everything else in the room.</summary>
    public FlyingIconContainerController FlyingIcons { get; } = new();

    public bool Interactable
    {
        set => FeedButton.Interactable = _feedFreeButton.Interactable = _addExpButton.Interactable = value;
    }

    /// <summary>Tells how far this pet has come, and what it learns from now on.</summary>
    public void Follow(IPet pet)
    {
        _addExpButton.Follow(pet);
        _description.SetBonusDescription(_petsModel, pet, pet.Level.CurrentValue);
        // A change of pet can cut a celebration off before its callback clears the flag. Left set,
        // it would send every later lesson into the queue for good.
        _isRising = false;
        _nextLessons.Clear();
    }

    protected override void Created()
    {
        FeedButton.Clicked += () => Feed(FeedButton, feedForFree: false).Forget();
        _feedFreeButton.Clicked += () => Feed(_feedFreeButton, feedForFree: true).Forget();
        _addExpButton.Clicked += () => Train().Forget();
    }

    private async Task Feed(Button button, bool feedForFree)
    {
        // The pattern also keeps the pet of this moment, because CurrentPet may be another one
        // after the await.
        if (_room is not { IsPetTransaction: false, CurrentPet: { } pet })
        {
            return;
        }

        bool isFed = await _petsController.FeedThePet(pet.ID, feedForFree);
        // While the answer was on its way the room may have closed or turned to another pet. The
        // meal has been dealt with by then, and only its display is dropped.
        if (!Exists || _room.CurrentPet != pet)
        {
            return;
        }

        if (!isFed)
        {
            Refuse(button);
            return;
        }

        _podium.LabelInCloud.IsShown = false;
        _podium.Figure.DoFeed(seconds =>
        {
            // The figure calls back at its own cue, some time after DoFeed, so the check is made
            // again. The cue also says how many seconds the food may fly.
            if (Exists && _room.CurrentPet == pet)
            {
                FlyingIcons.StartIconFly(
                    Pictures.ResourceFood, button.ToWindow(default), _podium.FeedPoint, seconds,
                    () => _audio.PlaySound(Sounds.PetEat));
            }
        });
    }

    private async Task Train()
    {
        if (_room is not { IsPetTransaction: false, CurrentPet: { } pet })
        {
            return;
        }

        _log.Info($"Training {pet.Name.Key}.");
        var lesson = await _petsController.AddExpFromPetWindowFor(pet.ID);
        // Logged before the check on Exists, so that a new level is counted even if the room has
        // gone in the meantime.
        if (lesson.LevelUp)
        {
            _analytics.LogAppEvent(AnalyticsAppEvent.PetLevelUp, ("pet_name", pet.Name.Key));
        }

        // Whether the pet is still the current one is left to ShowLesson, which runs after the
        // flight of 1.2 seconds.
        if (!Exists)
        {
            return;
        }

        if (!lesson.IsSuccessful)
        {
            Refuse(_addExpButton);
            return;
        }

        FlyingIcons.StartIconFly(
            Pictures.ResourceExperience, _addExpButton.ToWindow(default), _header.Exp.ToWindow(default), ExperienceFlight,
            () => ShowLesson(pet, lesson));
    }

    private void Refuse(Button button)
    {
        _audio.PlaySound(Sounds.Refuse);
        button.Refuse();
    }

    // The bar runs to the end of each level, also if more lessons arrive meanwhile.
    private void ShowLesson(IPet pet, PetLesson lesson)
    {
        if (_room.CurrentPet != pet)
        {
            return;
        }

        if (_isRising)
        {
            _nextLessons.Enqueue(lesson);
            return;
        }

        if (!lesson.LevelUp)
        {
            ShowProgress(pet, lesson.Progress, immediately: false);
            return;
        }

        _isRising = true;
        _audio.PlaySound(Sounds.PetLevel);
        // The bar first fills up, then the number swells, and at its largest the new progress is
        // set at once, so the full bar jumps to its place in the new level.
        _header.Exp.Fill(() => _header.CelebrateLevel(() =>
        {
            ShowProgress(pet, lesson.Progress, immediately: true);
            _isRising = false;
            // The flag has to be cleared before this loop, or it wouldn't start. With a plain
            // lesson, a level-up and another plain one waiting, the first is shown, the second
            // sets the flag and ends the loop, and the third waits for the second's own callback.
            while (!_isRising && _nextLessons.TryDequeue(out var next))
            {
                ShowLesson(pet, next);
            }
        }));
    }

    /// <summary>
    /// The level comes from the lesson, as pet.Level may already be further on than what the player
    /// has been shown.
    /// </summary>
    private void ShowProgress(IPet pet, PetProgress progress, bool immediately)
    {
        _description.SetBonusDescription(_petsModel, pet, progress.Level);
        _header.ShowProgress(pet, progress, immediately);
    }
}
