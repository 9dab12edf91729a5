/*
 * Handles the calls for a single pet, which the call names in its text "pet". Find looks it up
 * among the pets the player has found, and each method refuses an unknown one before it spends
 * food or experience. A PetRecord is replaced, not altered: the methods make a changed copy and
 * write it back to Found under the same name. Both ways of feeding end in Wake, which lengthens
 * the waking time, while Train turns stored experience into levels.
 */
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Backend.PetsCollections;

/// <summary>Feeds and trains the player's pets, and remembers which one comes along.</summary>
internal static class PetCalls
{
    public static void Add(CallMap calls)
    {
        calls.Play("guest/pets/select/{pet}", Select);
        calls.Play("guest/pets/feeding/{pet}", Feed);
        calls.Play("guest/pets/free_feeding/{pet}", FeedForFree);
        calls.Play("guest/pets/feeding_exp/{pet}", Train);
        calls.Play("guest/setPetsIsOpeningAnimationPassed/{pet}", Introduce);
    }

    private static PetSelectResponse Select(Player player)
    {
        if (Find(player) is not { } pet)
        {
            return new();
        }

        player.State.Pets.Selected = player.Call.Text("pet");
        // Selecting doesn't wake the pet; the time left is 0 if it sleeps.
        return new() { successful = true, awakenAt = player.Call.NowMilliseconds, remainingActivationTime = AwakeFor(pet, player.Call) };
    }

    private static PetFeedingResponse Feed(Player player)
    {
        var pets = player.State.Pets;
        if (pets.Food < 1 || Find(player) is not { } pet)
        {
            return new() { food = pets.ShownFood };
        }

        // The meal is taken off before Wake runs, because Wake puts the remaining food into its
        // answer.
        pets.Food--;
        return Wake(player, pet);
    }

    private static PetFeedingResponse FeedForFree(Player player)
    {
        var pets = player.State.Pets;
        var pause = TimeSpan.FromHours(player.Call.Tuning.Server.Pets.FreeFeedHours);
        if (Find(player) is not { } pet)
        {
            return new() { food = pets.ShownFood };
        }

        // The time of the last free meal is kept for the player and not for each pet, so feeding
        // one makes the others wait as well. A call at the very end of the pause is accepted.
        if (player.Call.Now < pets.FedForFreeAt + pause)
        {
            // The player has given the meal on another computer, and this one hasn't heard of it.
            long fedAt = pets.FedForFreeAt.ToUnixTimeMilliseconds();
            // The remaining time is counted from the meal and not from now, to go with awakenAt:
            // fed at 1000 and awake until 5000 gives 4000, and the two add up to the true end.
            return new() { food = pets.ShownFood, awakenAt = fedAt, remainingActivationTime = Math.Max(0, pet.AwakeUntil - fedAt) };
        }

        pets.FedForFreeAt = player.Call.Now;
        return Wake(player, pet);
    }

    // A pet that is fed while awake stays awake for longer.
    private static PetFeedingResponse Wake(Player player, PetRecord pet)
    {
        var call = player.Call;
        // New hours are added to the end of the current ones, or to now if the pet sleeps. With
        // AwakeHours at 4, a pet with 2 hours left gets 6, a sleeping one 4.
        long from = Math.Max(pet.AwakeUntil, call.NowMilliseconds);
        var fed = pet with { AwakeUntil = from + (long)TimeSpan.FromHours(call.Tuning.Server.Pets.AwakeHours).TotalMilliseconds };
        player.State.Pets.Found[call.Text("pet")] = fed;
        return new()
        {
            petIsFed = true,
            awakenAt = call.NowMilliseconds,
            food = player.State.Pets.ShownFood,
            remainingActivationTime = AwakeFor(fed, call),
        };
    }

    private static PetFeedingExperienceResponse Train(Player player)
    {
        var pets = player.State.Pets;
        var tuning = player.Call.Tuning.Server.Pets;
        if (pets.Experience < 1 || Find(player) is not { } pet || pet.Level >= tuning.Levels.Count)
        {
            return new() { expBooster = pets.ShownExperience };
        }

        // A lesson is the smallest of what one press gives, what the player has and what the level
        // still needs. With 50 a press, 30 in store and 80 of 100 reached, it is 20, and 10 stay
        // in store.
        int lesson = (int)Math.Min(Math.Min(tuning.ExperiencePerPress, pets.Experience), pet.NeedOf(tuning) - pet.Experience);
        pets.Experience -= lesson;
        var taught = pet with { Experience = pet.Experience + lesson };
        if (taught.Experience >= taught.NeedOf(tuning))
        {
            // Experience can start again at 0 without loss, since the lesson never goes beyond the
            // need. One press therefore raises the pet by one level at most.
            taught = taught with { Level = taught.Level + 1, Experience = 0 };
        }

        pets.Found[player.Call.Text("pet")] = taught;
        return new()
        {
            petIsFed = true,
            experience = taught.Experience,
            needExperience = taught.NeedOf(tuning),
            level = taught.Level,
            expBooster = pets.ShownExperience,
            remainingActivationTime = AwakeFor(taught, player.Call),
        };
    }

    // The game asks until it hears yes, so a pet that was introduced before is no reason to refuse.
    private static PetsIsOpeningAnimationPassedResponse Introduce(Player player)
    {
        if (Find(player) is not { } pet)
        {
            return new();
        }

        player.State.Pets.Found[player.Call.Text("pet")] = pet with { IsIntroduced = true };
        return new() { successful = true };
    }

    private static PetRecord? Find(Player player) => player.State.Pets.Found.GetValueOrDefault(player.Call.Text("pet"));

    private static long AwakeFor(PetRecord pet, Call call) => Math.Max(0, pet.AwakeUntil - call.NowMilliseconds);
}
