/*
 * Opens the duel's windows one at a time over the slot machine scene. Each derived scene overrides
 * Show, puts into the container whatever its window needs and then shows it. The duellists and
 * settings are shared, so the scenes tell of the same duel.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Gallery.Slot;
using HoardQuest.Game;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Duel;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Monetisation.Ads;
using HoardQuest.Protocol.Duel;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Gallery.Duel;

/// <summary>A window of the duel over the slot machine.</summary>
public abstract class DuelWindowScene : SlotScene
{
    protected static readonly Duellist Marina = new("0", "Marina");
    /// <summary>
    /// The id is the face's number as text, here "5"; Marina's "0" is likewise the number that Cast
    /// has for her.
    /// </summary>
    protected static readonly Duellist Mirabel = new(Cast.FaceOf("Mirabel"), "Mirabel");

    /// <summary>
    /// One static object serves DuelStart, DuelFirst and DuelSearch, so a change to it reaches all
    /// three.
    /// </summary>
    protected static readonly DuelSettings Settings = new()
    {
        duelCost = 1,
        FirstTimeEnergy = 50,
        FirstTimeMoney = 2_000_000,
        Rewards =
        [
            new() { reward = DuelReward.Energy, Count = 25 },
            new() { reward = DuelReward.Food, Count = 2 },
            new() { reward = DuelReward.PetExp, Count = 1500 },
            new() { reward = DuelReward.Chest1, Count = 1 },
            new() { reward = DuelReward.Chest2, Count = 1 },
            new() { reward = DuelReward.Chest3, Count = 1 },
        ],
    };

    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    protected Container Container { get; private set; } = null!;

    public override void Build(GameSystems systems)
    {
        // Set before the base builds, so that a Show called from there finds the container and not
        // null.
        Container = systems.Container;
        base.Build(systems);
    }
}

/// <summary>A press on the duel's button without a token.</summary>
public sealed class DuelHint : DuelWindowScene
{
    protected override void Show() => Windows.Show(new DuelHintWindow());
}

/// <summary>A press on the duel's button with a token.</summary>
public sealed class DuelStart : DuelWindowScene
{
    protected override void Show() => Windows.Show(new DuelWindow(Settings));
}

public sealed class DuelFirst : DuelWindowScene
{
    protected override void Show()
    {
        // DuelFirstWindow gets no settings as an argument, so they go into the state holder before
        // it is shown.
        Container.Resolve<FirstStartDuelStateHolder>().Settings = Settings;
        Windows.Show(new DuelFirstWindow());
    }
}

/// <summary>Faces and prizes roll by.</summary>
public sealed class DuelSearch : DuelWindowScene
{
    public override double At => 1.2;

    protected override void Show()
    {
        // Faces, profile and settings are all in place before the window is created.
        Cast.Introduce(Container);
        Player.Profile.Value = new ProfileModel("Marina", "1", Pictures.Avatar0, true);
        Container.Resolve<DuelData>().Settings = Settings;
        // The end lies one hour after the game loop's own clock, not the system's.
        Windows.Show(new DuelFindingWindow(Container.Resolve<GameLoop>().RealTime.GetUtcNow().AddHours(1), DuelReward.Energy));
    }
}

public sealed class DuelVictory : DuelWindowScene
{
    public override double At => 2;

    protected override void Show()
    {
        Container.Rebind(new AdsRewardParameters(new() { energyRewardOnEmptyEnergy = 30 }));
        // The prize matches the Energy entry of Settings, 25 pieces.
        Windows.Show(new DuelResultWindow(DuelGameResult.Win, [new RewardItem(ResourceType.Energy, 25)], Marina, Mirabel, "room"));
    }
}

/// <summary>The duel that teaches brings a prize only once.</summary>
public sealed class DuelVictoryWithoutPrize : DuelWindowScene
{
    public override double At => 2;

    /// <summary>
    /// An empty list stands for a victory without a prize, and the room is left out as well.
    /// </summary>
    protected override void Show() => Windows.Show(new DuelResultWindow(DuelGameResult.Win, [], Marina, Mirabel));
}

public sealed class DuelDefeat : DuelWindowScene
{
    public override double At => 2;

    /// <summary>
    /// The winner is passed first, so the names change places compared with a victory.
    /// </summary>
    protected override void Show() => Windows.Show(new DuelResultWindow(DuelGameResult.Lose, [], Mirabel, Marina));
}

public sealed class DuelWithoutWinner : DuelWindowScene
{
    /// <summary>
    /// Nobody wins here, so the order follows no result, and Marina simply comes first.
    /// </summary>
    protected override void Show() => Windows.Show(new DuelResultWindow(DuelGameResult.Draw, [], Marina, Mirabel));
}

/// <summary>The player didn't reach the arena in time, so there was no duel.</summary>
public sealed class DuelMissed : DuelWindowScene
{
    protected override void Show() => Windows.Show(new DuelMissedWindow());
}
