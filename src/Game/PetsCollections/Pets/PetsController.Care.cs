/*
 * Feeds and teaches pets through server requests, and counts down the time for which they stay
 * awake. FeedThePet and AddExpFromPetWindowFor first check locally whether a request makes sense,
 * then change the pet only from the response. Responses, ticks and the return from a minimised
 * window all lead to RemainingActivationTimeDecrement, which settles each pet's status and copies
 * the selected pet's time and status to the model. Ticks are dropped while the window is
 * minimised, and RegainFocus takes the time away off in one step.
 */
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.PetsCollections;
using R3;

namespace HoardQuest.Game.PetsCollections.Pets;

// Meals, lessons, and the time that a pet stays awake.
public sealed partial class PetsController
{
    private static readonly TimeSpan MillisecondDecrement = TimeSpan.FromSeconds(1);

    private bool _isFocused = true;
    /// <summary>
    /// A timestamp of loop.RealTime, not a date; it has a meaning only while _isFocused is false.
    /// </summary>
    private long _dateTimeOutFocus;

    /// <summary>
    /// The stock isn't reduced here, since the new count comes with the player's document.
    /// </summary>
    public async Task<bool> FeedThePet(string id, bool feedForFree)
    {
        // With the last free meal at 10:00 and a delay of 4 hours, a request at 13:59 stops here
        // and one at 14:00 goes on.
        if (feedForFree && syncDataManager.GetServerTime() < player.Model.FreeFeedTime.CurrentValue + model.FreeFeedDelayTime)
        {
            log.Warning("Free feed timeout is not finished yet.");
            return false;
        }

        if (!feedForFree && model.CountFeed.CurrentValue <= 0)
        {
            shop.Open(TypeProduct.Pet);
            return false;
        }

        var response = await restService.Get(new PetFeedingRequest(id, feedForFree));
        if (response is { awakenAt: > 0 })
        {
            // Has to come before the check of petIsFed, which returns on a refusal.
            TakeOver(model.Pets.First(pet => pet.ID == id), response, feedForFree);
        }

        if (response is null || !response.petIsFed)
        {
            LogRefusal(id, response is null);
            return false;
        }

        if (feedForFree)
        {
            AnalyticsHelper.LogReceiveRewardGoodEvent(
                analyticsController, 1, ZAnalyticsGoodsType.PetFood, ZAnalyticsMovementReasonType.DailyFood);
        }
        else
        {
            AnalyticsHelper.LogSpentGoodEvent(analyticsController, 1, ZAnalyticsGoodsType.PetFood, ZAnalyticsMovementReasonType.PetRoom);
        }

        analyticsController.LogAppEvent(AnalyticsAppEvent.PetActivated, ("pet_name", model.SelectedPet?.Name.Key));
        return true;
    }

    public async Task<PetLesson> AddExpFromPetWindowFor(string id)
    {
        if (model.CountBoosters.CurrentValue <= 0)
        {
            shop.Open(TypeProduct.Pet);
            return default;
        }

        // Read before the wait, during which the player's document can change the count. With 5
        // here and an expBooster of 3 in the response, 2 are logged as spent.
        int stock = model.CountBoosters.CurrentValue;
        var response = await restService.Get(new PetFeedingExperienceRequest(id));
        if (response is null || !response.petIsFed)
        {
            LogRefusal(id, response is null);
            return default;
        }

        var pet = model.Pets.First(pet => pet.ID == id);
        AnalyticsHelper.LogSpentGoodEvent(
            analyticsController, stock - response.expBooster, ZAnalyticsGoodsType.PetExp, ZAnalyticsMovementReasonType.PetRoom);
        // The pet may have moved on while this response was under way, so older figures are
        // dropped, yet the lesson counts as given.
        if (pet.IsFurtherThan(response.level, response.experience))
        {
            return new PetLesson(true, LevelUp: false, pet.Progress);
        }

        // Compared before the next statement overwrites the old level.
        bool levelUp = pet.Level.Value < response.level;
        (pet.Experience.Value, pet.NeedExperience.Value, pet.Level.Value) = (response.experience, response.needExperience, response.level);
        if (pet == model.SelectedPet)
        {
            model.ShowExperience(response.level, response.experience, response.needExperience);
        }

        return new PetLesson(true, levelUp, pet.Progress);
    }

    /// <summary>Shortens the time for which each pet stays awake. Pets with time left are awake, all others sleep.</summary>
    internal void RemainingActivationTimeDecrement(long millisecondDecrement)
    {
        foreach (var pet in model.Pets)
        {
            // The time before the subtraction decides: 800 ms less a tick of 1000 gives 0 with the
            // pet still Active, and the next call makes it Inactive.
            long remaining = pet.RemainingActivationTime.Value;
            if (remaining > 0)
            {
                pet.RemainingActivationTime.Value = Math.Max(0, remaining - millisecondDecrement);
                ChangeStatus(pet, PetStatus.Inactive, PetStatus.Active);
            }
            else
            {
                ChangeStatus(pet, PetStatus.Active, PetStatus.Inactive);
            }

            if (pet == model.SelectedPet)
            {
                ShowState(pet);
            }
        }
    }

    // Also a refusal may tell when the free meal was given.
    private void TakeOver(Pet pet, PetFeedingResponse meal, bool isFree)
    {
        pet.TimeCredit = meal.timeCredit;
        StayAwake(pet, meal.awakenAt, meal.remainingActivationTime);
        // Takes nothing off, but brings the status and the model's copies in line with the new
        // time.
        RemainingActivationTimeDecrement(0);
        if (isFree)
        {
            player.SetFreeFeedTime(DateTimeOffset.FromUnixTimeMilliseconds(meal.awakenAt).UtcDateTime);
        }
    }

    // A repeated request can get the stored response of the first, so the time left is counted from the response's own timestamp.
    private void StayAwake(Pet pet, long since, long milliseconds)
    {
        // A meal at 12:00:00 for 60 s, handled at a server time of 12:00:10, leaves 50 s.
        // Subtracting DateTimes ignores their kind, so GetServerTime has to be UTC too.
        var until = DateTimeOffset.FromUnixTimeMilliseconds(since + milliseconds).UtcDateTime;
        pet.StayAwake((long)(until - syncDataManager.GetServerTime()).TotalMilliseconds);
    }

    /// <summary>
    /// Moves a pet only out of the expected state, so one with PetStatus.None stays as it is
    /// however its time runs.
    /// </summary>
    private static void ChangeStatus(Pet pet, PetStatus from, PetStatus to)
    {
        if (pet.PetStatus.Value == from)
        {
            pet.PetStatus.Value = to;
        }
    }

    private void ShowState(Pet pet)
    {
        var remaining = TimeSpan.FromMilliseconds(pet.RemainingActivationTime.Value);
        if (model.SelectedPetRemainingActivationTime.Value != remaining)
        {
            model.SelectedPetRemainingActivationTime.Value = remaining;
        }

        if (model.SelectedPetStatus.Value != pet.PetStatus.Value)
        {
            model.SelectedPetStatus.Value = pet.PetStatus.Value;
        }
    }

    /// <summary>
    /// Initialization calls this once; a second call would take each second off twice.
    /// </summary>
    private void CountDown()
    {
        windowEvents.Minimised += LoseFocus;
        windowEvents.Restored += RegainFocus;
        Disposable.Create(() =>
        {
            windowEvents.Minimised -= LoseFocus;
            windowEvents.Restored -= RegainFocus;
        }).AddTo(_disposables);
        Clockwork.Every(MillisecondDecrement)
            .Where(_ => _isFocused)
            .Subscribe(passed => RemainingActivationTimeDecrement((long)passed.TotalMilliseconds))
            .AddTo(_disposables);
    }

    private void LoseFocus() => (_isFocused, _dateTimeOutFocus) = (false, loop.RealTime.GetTimestamp());

    private void RegainFocus()
    {
        // Without a LoseFocus before it, _dateTimeOutFocus would be 0 or left from an earlier
        // absence.
        if (!_isFocused)
        {
            _isFocused = true;
            // After 10 s away, 9 s are taken off; less than one second away gives a negative span,
            // which becomes 0 below.
            var away = loop.RealTime.GetElapsedTime(_dateTimeOutFocus) - MillisecondDecrement;
            RemainingActivationTimeDecrement(Math.Max(0, (long)away.TotalMilliseconds));
        }
    }

    private void LogRefusal(string id, bool isLost)
    {
        if (isLost)
        {
            log.Error("PetController: Unknown error");
        }
        else
        {
            log.Warning("The amount of food on the server and client is probably not identical for " + id);
        }
    }
}
