/*
 * Drives a long simulated life in the real game and checks that the village on screen matches the
 * one stored on the server. Play hands Live to the spin bot, which calls it with the running game.
 * Live brings the player back from an absence in some rounds, builds or repairs one building, and
 * returns the comparison to be made later. TryAgain is polled during the waits and clears away
 * windows that would otherwise block the game. Built and Repaired let a caller check that enough
 * has happened for the comparison to mean something.
 */
using System.Text.RegularExpressions;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Tests.Slot;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Tests.Village;

/// <summary>
/// A player who builds from the winnings, and repairs what others break during absences. After each round the game must show the village
/// and the shields that the server has booked.
/// </summary>
internal sealed partial class Villager
{
    private const int Absences = 10;
    /// <summary>
    /// Seconds of game time that the server may lag behind before a difference counts as an error.
    /// </summary>
    private const int Patience = 15;

    private int _rounds;

    /// <summary>How many steps the villager has built.</summary>
    public int Built { get; private set; }

    /// <summary>How many buildings the villager has repaired.</summary>
    public int Repaired { get; private set; }

    /// <summary>Lets a villager live for so many rounds.</summary>
    public static Villager Play(int rounds, bool hasTrouble, int seed = 1)
    {
        Villager villager = new();
        string tuning = CreateRoughTuning();
        // The tuning folder has to outlive the whole run, so it is deleted only afterwards.
        SpinBot.Play(rounds, hasTrouble, seed, tuning, villager.Live);
        Directory.Delete(tuning, recursive: true);
        return villager;
    }

    /// <summary>The usual amounts in a folder of their own, but beginners aren't left in peace.</summary>
    private static string CreateRoughTuning()
    {
        string folder = Directory.CreateTempSubdirectory("hoardquest-tuning-").FullName;
        foreach (string file in Directory.EnumerateFiles(Path.Combine(AppContext.BaseDirectory, "tuning")))
        {
            // The braces in the replacement keep the group number apart from the zero; without
            // them it would read as group 10. A fromLevel of 5 becomes 0, and the text before it
            // stays.
            File.WriteAllText(Path.Combine(folder, Path.GetFileName(file)), PeaceForBeginners().Replace(File.ReadAllText(file), "${1}0"));
        }

        return folder;
    }

    [GeneratedRegex("""("absence": \{"fromLevel": )\d+""")]
    private static partial Regex PeaceForBeginners();

    private Action Live(SpinBot spinner)
    {
        var village = spinner.Game.Container.Resolve<VillageModel>();
        // Counts before it tests, so absences fall on rounds 10, 20, 30 and so on.
        if (++_rounds % Absences == 0)
        {
            spinner.Game.ServerTime.Advance(TimeSpan.FromHours(9));
            // Comes before building, so that damage from the absence is known and can be repaired
            // in the same round.
            ComeBack(spinner.Game, village);
        }

        Build(spinner.Game, village);
        return () => Compare(spinner.Game, village);
    }

    // What the game has told the server may still be on its way.
    private void Compare(PlayedGame game, VillageModel village)
    {
        // Compares first and then lets one second pass, up to 15 times. If the sixteenth
        // comparison still finds a difference, it throws with the round and the facts that differ.
        for (int second = 0; Differences(game, village) is { Length: > 0 } differences; second++)
        {
            game.Run(second < Patience
                ? 1
                : throw new InvalidOperationException($"In round {_rounds} game and server see the village otherwise: {differences}."));
        }
    }

    private static void ComeBack(PlayedGame game, VillageModel village)
    {
        // The request isn't awaited here, because the game must keep running and windows may have
        // to be answered before it can complete.
        var loading = game.Container.Resolve<IRESTService>().Get(new GameModelMainRequest());
        game.Until(() => TryAgain(game) && loading.IsCompleted, 600, "he is back");
        // Without an answer the village stays as it is, and Compare has the last word.
        if (game.Await(loading) is { } answer)
        {
            var levels = game.Container.Resolve<ISettingsRepository>().GetSettings<VillageSettings>().levelSettings;
            // No building is named as answered, so one that waits for its own request keeps its
            // state.
            village.UpdateHouseModels(
                new VillageParametersToVillageModelAdapter(game.Container, levels).Convert(answer.villageResponse.village).HouseModels);
            game.Container.Resolve<IPlayerController>().SetGuardValue(answer.villageResponse.village.defenceLevel);
            game.Container.Resolve<ISyncDataManager>().Sync(coins: true, energy: true, energyRestoringTime: true, duelTokens: true);
        }
    }

    private void Build(PlayedGame game, VillageModel village)
    {
        long coins = game.Container.Resolve<IPlayerModel>().MoneyAmount.CurrentValue;
        // Picks the cheapest building that is unfinished and affordable. MinBy gives null if there
        // is none, and then nothing is built this round.
        var place = village.ContainerControllers
            .Where(place => !place.Model.IsComplete.CurrentValue && place.Model.Price <= coins)
            .MinBy(static place => place.Model.Price);
        if (place is null)
        {
            return;
        }

        // Status and stage are noted before the upgrade, since only the difference tells
        // afterwards whether it was a repair or a new stage.
        bool isRepair = place.Model.Status.CurrentValue == HouseStatus.Broken;
        int stage = place.Model.Stage.CurrentValue;
        place.Controller.Upgrade();
        // TryAgain stands first so that it runs on every check, even while the status is still
        // WaitOk.
        game.Until(() => TryAgain(game) && place.Model.Status.CurrentValue != HouseStatus.WaitOk, 600, "the builders are gone");
        game.Run(1);
        // Counts results and not attempts: an upgrade that was refused leaves the stage alone and
        // adds nothing.
        Built += place.Model.Stage.CurrentValue > stage ? 1 : 0;
        Repaired += isRepair && place.Model.Status.CurrentValue == HouseStatus.Ok ? 1 : 0;
    }

    // Presses whatever button leads on.
    private static bool TryAgain(PlayedGame game)
    {
        var windows = game.Container.Resolve<IWindowManager>().GetWindows();
        foreach (var window in windows.Where(static window => window.IsActive))
        {
            if (window is InternetDialogueWindow offer)
            {
                // Closing this window wouldn't lead on, so its button is pressed; the other
                // windows can simply be closed.
                offer.Find<Button>()!.Click();
            }
            else
            {
                window.Close();
            }
        }

        // Tells whether there were no windows before this call. After pressing something it
        // returns false, and the next call sees whether more has come up.
        return windows.Length == 0;
    }

    private static string Differences(PlayedGame game, VillageModel village)
    {
        string path = $"villages/{game.Container.Resolve<IRESTService>().UserId.CurrentValue}";
        var booked = game.Await(game.Container.Resolve<IFirestoreProvider>().DefaultInstance.Get<FirestoreVillageModel>(path))!;
        // The pairs are compared as boxed objects, so both sides need the same type: an int never
        // equals a long, even with the same number.
        Dictionary<string, (object Shown, object Booked)> facts = new()
        {
            ["shields"] = (game.Container.Resolve<IPlayerModel>().GuardAmount.CurrentValue, booked.defenceLevel),
            ["town hall"] = (Describe(village.HouseModels[HouseBonus.TownHall]), Describe(booked.townHall)),
            ["home"] = (Describe(village.HouseModels[HouseBonus.Home]), Describe(booked.home)),
            ["marketplace"] = (Describe(village.HouseModels[HouseBonus.Marketplace]), Describe(booked.marketPlace)),
            ["statue"] = (Describe(village.HouseModels[HouseBonus.Statue]), Describe(booked.statue)),
            ["wall"] = (Describe(village.HouseModels[HouseBonus.Wall]), Describe(booked.wall)),
        };
        // Empty if all agree; otherwise it reads like "shields: (3, 2)", with the shown value
        // before the booked one.
        return string.Join(", ", facts
            .Where(static fact => !fact.Value.Shown.Equals(fact.Value.Booked))
            .Select(static fact => $"{fact.Key}: {fact.Value}"));
    }

    /// <summary>
    /// Must give the same facts in the same order as the overload for the booked building, or equal
    /// buildings would count as different.
    /// </summary>
    private static (long, int, HouseStatus, long, long) Describe(HouseModel house) =>
        (house.Level.CurrentValue, house.Stage.CurrentValue, house.Status.CurrentValue,
            house.UpgradeValue.CurrentValue, house.FixValue.CurrentValue);

    private static (long, int, HouseStatus, long, long) Describe(BuildingModel house) =>
        (house.level, house.stage, house.status, house.upgradeCost, house.fixCost);
}
