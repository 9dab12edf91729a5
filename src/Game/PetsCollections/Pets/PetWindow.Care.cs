/*
 * Handles what the player does with the pet on show: swiping or tapping to another, greeting a new
 * one, choosing, feeding and training it. ChangePet raises _isPetTransaction, the podium calls
 * Show between the halves of its slide and Arrive at the end, and Arrive lowers the flag, after
 * the greeting if there is one. Feed and Train await the controller, so the window and the pet are
 * checked again before a result is shown. Lessons that arrive during a level-up wait in
 * _nextLessons.
 */
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Protocol.PetsCollections;
using R3;

namespace HoardQuest.Game.PetsCollections.Pets;

// What the player does in the room.
public sealed partial class PetWindow
{
    private const float ExperienceFlight = 1.2f;

    /// <summary>In inches; the speed below is in inches a second.</summary>
    private const float LeastSwipe = 0.5f;

    private const float LeastSwipeSpeed = 6;

    /// <summary>A finger that has rested for more seconds than this before it comes up doesn't swipe.</summary>
    private const float LongestRest = 0.04f;

    /// <summary>Seconds. In a longer frame the finger may have moved for only a part of it, so no more than this is counted.</summary>
    private const float LongestFrame = 0.1f;

    /// <summary>
    /// Lessons for the present pet that came in during a level-up. Show empties it, so none reaches
    /// another pet.
    /// </summary>
    private readonly Queue<PetLesson> _nextLessons = [];
    /// <summary>
    /// Inches a second, judged when the finger comes up.
    /// </summary>
    private float _swipeSpeed;
    private float _lastSpeed;
    /// <summary>
    /// Timestamp on the real-time clock, from which HasRested measures.
    /// </summary>
    private long _lastMove;
    private bool _isGreeting;
    /// <summary>
    /// True from the start of a level-up until its celebration ends; ShowLesson queues meanwhile.
    /// </summary>
    private bool _isRising;

    protected override void Touched(in TouchEvent touch)
    {
        if (touch.Phase == TouchPhase.Moved)
        {
            // The finger comes up in the middle of a frame, which then holds only a part of its last movement.
            float speed = Math.Abs(touch.Delta.X) / Touches.Inch / Math.Clamp(GameLoop.Current.RealDelta, 0.001f, LongestFrame);
            // The better of the last two movements counts: 8 and then 3 inches a second give 8.
            // After a rest the older speed is dropped.
            _swipeSpeed = HasRested() ? speed : Math.Max(speed, _lastSpeed);
            (_lastSpeed, _lastMove) = (speed, GameLoop.Current.RealTime.GetTimestamp());
        }
        else if (touch.Phase == TouchPhase.Released)
        {
            float travel = touch.Travel.X / Touches.Inch;
            // A travel of -0.8 inch that ends at 7 inches a second passes both limits and brings
            // the next pet. At 5 inches a second, or after a rest, nothing happens.
            if (!HasRested() && _swipeSpeed >= LeastSwipeSpeed && Math.Abs(travel) >= LeastSwipe)
            {
                Press(travel < 0 ? _nextPet : _previousPet);
            }
        }
    }

    // A swipe counts as a tap on the arrow that shows the same pet.
    private void Press(Button arrow)
    {
        if (arrow.Enabled && !_isPetTransaction)
        {
            arrow.Click();
        }
    }

    /// <summary>
    /// The present frame is taken off, since the finger may have come up early in it. With the last
    /// move 0.05 s ago and a frame of 0.016 s, 0.034 s remain and the swipe counts; a move 0.06 s
    /// ago leaves 0.044 s, which is a rest.
    /// </summary>
    private bool HasRested() => GameLoop.Current.RealTime.GetElapsedTime(_lastMove).TotalSeconds - GameLoop.Current.RealDelta > LongestRest;

    private void Browse(int step)
    {
        var pets = _petsModel.Pets;
        // Without a current pet FirstOrDefault yields index 0. The check below stops at both ends
        // of the row: of 5 pets, index 4 plus 1 gives 5, and nothing moves.
        int next = pets.Index().FirstOrDefault(pet => pet.Item == _currentPet).Index + step;
        if (IsUnlocked && next >= 0 && next < pets.Count)
        {
            ChangePet(pets[next], right: step > 0);
        }
    }

    private void ChangePet(IPet pet, bool right)
    {
        if (_isPetTransaction)
        {
            return;
        }

        // Raised before the slide starts, so a second tap can't begin another change before Arrive
        // lowers it.
        _isPetTransaction = true;
        _podium.LabelInCloud.Show(false);
        _podium.Change(() => Show(pet), right, TimeChangePetAnimation, () => Arrive(pet).Forget());
    }

    private async Task Arrive(IPet pet)
    {
        if (IsUnlocked && !pet.OpeningAnimationPassed && pet.PetStatus.CurrentValue != PetStatus.None)
        {
            // Raised before OpenNewPet, whose callback runs ShowPanels: the select button needs
            // this flag to appear for a pet that is already the chosen one.
            _isGreeting = true;
            LetCare(false);
            await _opening.OpenNewPet(pet, _podium, SelectButton, () => ShowPanels(pet));
            _isGreeting = false;
            LetCare(true);
        }

        // Lowered before ShowHunger, which keeps the cloud hidden while the flag is up.
        _isPetTransaction = false;
        if (Exists)
        {
            ShowHunger(pet);
        }
    }

    private void LetCare(bool isPossible)
    {
        _feedButton.Interactable = _feedFreeButton.Interactable = _addExpButton.Interactable = isPossible;

        // The player can't leave a new pet before greeting it, either.
        foreach (var way in (Button[])[_previousPet, _nextPet, CloseButton])
        {
            way.FadeTo(isPossible ? 1 : 0, 0.3f).OwnedBy(this);
        }
    }

    private void Show(IPet pet)
    {
        _currentPet = pet;
        _log.Info("Current pet: " + pet.Name.Key);
        int index = _petsModel.Pets.Index().First(other => other.Item == pet).Index;
        _previousPet.Enabled = IsUnlocked && index > 0;
        _nextPet.Enabled = IsUnlocked && index < _petsModel.Pets.Count - 1;
        _podium.Show(pet);
        _addExpButton.Follow(pet);
        _description.SetBonusDescription(_petsModel, pet, pet.Level.CurrentValue);
        // A level-up or lessons left over from the pet before would otherwise hold back this one's
        // bar or be shown on it.
        _isRising = false;
        _nextLessons.Clear();
        // Putting in a new value disposes the old subscriptions, so the status of the pet before
        // no longer moves this one's cloud.
        _watchers.Disposable = new CompositeDisposable(_header.Show(pet), pet.PetStatus.Subscribe(_ => ShowHunger(pet)));
        ShowPanels(pet);
    }

    private void ShowPanels(IPet pet)
    {
        _header.Show(true);
        _header.PanelLevelAndExp.Enabled = IsUnlocked && pet.OpeningAnimationPassed;
        ShowSelectButton();
        bool isLocked = pet.PetStatus.CurrentValue == PetStatus.None;
        _cagedCard.Enabled = isLocked || !IsUnlocked;
        _description.Enabled = !_cagedCard.Enabled;

        // The card lies where the buttons were, and they would stick out below it while they fade.
        _panelBottom.Show(pet.OpeningAnimationPassed && IsUnlocked, immediately: _cagedCard.Enabled);
        if (!IsUnlocked)
        {
            // Players count villages from one, hence the additions: level 2 with level 4 needed
            // reads as villages 3 and 5.
            _cagedCard.Show(pet, _villageModel.Level + 1, NecessaryLevel + 1);
        }
        else if (isLocked && AlbumOf(pet) is { } album)
        {
            _cagedCard.Show(
                pet,
                album,
                album.CanBeCollected ? Texts.ScreenPetsUnlockFull : Texts.ScreenPetsUnlockWith,
                new Translated(_texts, album.Title));
        }
    }

    private CombinedCollectionModel? AlbumOf(IPet pet) => _collectionsModel.Collections.Values.FirstOrDefault(collection =>
        collection.Rewards.Any(reward => reward.type == CollectionDataRewardType.UnlockPet && reward.value == pet.ID));

    // A new pet is greeted with this button, even if it has been the chosen one all along.
    private void ShowSelectButton() =>
        _select.Show(IsUnlocked && _currentPet is { OpeningAnimationPassed: true } pet && (_isGreeting || !pet.IsSelected));

    private void ShowHunger(IPet pet) =>
        _podium.LabelInCloud.Show(!_isPetTransaction && pet.IsOpen && pet.RemainingActivationTime.CurrentValue <= 0);

    private void OnSelectButton()
    {
        if (_currentPet is { } pet)
        {
            _petsController.Select(pet.ID);
            _select.Show(false);
        }
    }

    private async Task Feed(Button button, bool feedForFree)
    {
        if (_isPetTransaction || _currentPet is not { } pet)
        {
            return;
        }

        _header.AwaitsMeal = true;
        // A free meal whose button looks disabled is refused without asking the controller; any
        // other is put to the controller, whatever its button looks like.
        bool isFed = !(feedForFree && button.LooksDisabled) && await _petsController.FeedThePet(pet.ID, feedForFree);
        if (!Exists || _currentPet != pet)
        {
            return;
        }

        if (!isFed)
        {
            _header.AwaitsMeal = false;
            _audioManager.PlaySound(Sounds.Refuse);
            button.Refuse();
            return;
        }

        _podium.LabelInCloud.Show(false);
        // The figure decides through the callback when the food sets off and how long it flies.
        // Another pet may be on show by then, so both checks are repeated. AwaitsMeal stays up
        // until the food lands.
        _podium.Figure.DoFeed(seconds =>
        {
            if (Exists && _currentPet == pet)
            {
                _flyingIconsContainer.StartIconFly(Pictures.ResourceFood, button.ToWindow(default), _podium.FeedPoint, seconds, () =>
                {
                    _audioManager.PlaySound(Sounds.PetEat);
                    _header.AwaitsMeal = false;
                });
            }
        });
    }

    private async Task Train()
    {
        if (_isPetTransaction || _currentPet is not { } pet)
        {
            return;
        }

        _log.Info($"Training {pet.Name.Key}.");
        // Kept in a local, so that AwaitsLesson is lowered on the same figure even if another pet
        // is on show after the wait.
        var figure = _podium.Figure;
        figure.AwaitsLesson = true;
        // If the button looks disabled while there are boosters, no lesson is asked for. With a
        // stock of 0 the controller is asked even then.
        var lesson = _addExpButton.LooksDisabled && _petsModel.CountBoosters.CurrentValue > 0
            ? default
            : await _petsController.AddExpFromPetWindowFor(pet.ID);
        figure.AwaitsLesson = false;
        // Logged before the Exists check, so a level gained is counted even if the window has
        // gone.
        if (lesson.LevelUp)
        {
            _analytics.LogAppEvent(AnalyticsAppEvent.PetLevelUp, ("pet_name", pet.Name.Key));
        }

        if (!Exists)
        {
            return;
        }

        if (!lesson.IsSuccessful)
        {
            _audioManager.PlaySound(Sounds.Refuse);
            _addExpButton.Refuse();
            return;
        }

        _flyingIconsContainer.StartIconFly(
            Pictures.ResourceExperience, _addExpButton.ToWindow(default), _header.Exp.ToWindow(default), ExperienceFlight,
            () => ShowLesson(pet, lesson));
    }

    // The bar runs to the end of each level, also if more lessons arrive meanwhile.
    private void ShowLesson(IPet pet, PetLesson lesson)
    {
        // The icon flies for 1.2 s, time enough for another pet to come in.
        if (_currentPet != pet)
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
        _audioManager.PlaySound(Sounds.PetLevel);
        _header.Exp.Fill(() =>
        {
            _podium.Figure.LevelUp();
            _header.CelebrateLevel(() =>
            {
                ShowProgress(pet, lesson.Progress, immediately: true);
                _isRising = false;
                // Stops at a lesson that brings another level, because the end of that celebration
                // takes up the queue again. With A, B and C waiting and a level-up in B, this loop
                // starts A and B, and C follows when B is done.
                while (!_isRising && _nextLessons.TryDequeue(out var next))
                {
                    ShowLesson(pet, next);
                }
            });
        });
    }

    private void ShowProgress(IPet pet, PetProgress progress, bool immediately)
    {
        // Takes the level from the lesson and not from the pet, which may be further on while
        // lessons wait their turn.
        _description.SetBonusDescription(_petsModel, pet, progress.Level);
        _header.ShowProgress(pet, progress, immediately);
    }
}
