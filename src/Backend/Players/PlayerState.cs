using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.TutorialPages;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Players;

/// <summary>What the server remembers of a player, beside the balances in the document that the client sees.</summary>
internal sealed class PlayerState
{
    public string Name { get; set; } = "";

    /// <summary>The number of a built-in picture, or an address.</summary>
    public string Avatar { get; set; } = "0";

    public DateTimeOffset Began { get; set; }

    /// <summary>The player's last call, to the minute.</summary>
    public DateTimeOffset SeenAt { get; set; }

    public bool IsPayer { get; set; }

    public long Rating { get; set; }

    public int Shields { get; set; }

    public VillageState Village { get; set; } = VillageState.Empty(0);

    public CampaignState Campaign { get; set; } = new();

    public PetsState Pets { get; set; } = new();

    public CardsState Cards { get; set; } = new();

    public AdsState Ads { get; set; } = new();

    /// <summary>When the wheel turns for free again, in milliseconds since 1970.</summary>
    public long FreeWheelTurnAt { get; set; }

    /// <summary>When the calendar reaches its next day.</summary>
    public DateTimeOffset CalendarDayAt { get; set; }

    public SpinsState Spins { get; set; } = new();

    /// <summary>The visit to another village that is due, granted by an attack or raid on the reels.</summary>
    public VisitState? Visit { get; set; }

    /// <summary>A second visit that is due. There are two only if the player has the game open on two computers.</summary>
    public VisitState? EarlierVisit { get; set; }

    /// <summary>
    /// The kind of visit that the server made for the player when a game started. Another game that was open may still report it.
    /// </summary>
    public SlotType? MadeForAbsent { get; set; }

    public VictimsState Victims { get; set; } = new();

    /// <summary>The duel that the player has joined last.</summary>
    public DuelSeat? Duel { get; set; }

    public GiftsState Gifts { get; set; } = new();

    /// <summary>The coins that packs for a building were last offered with, by product.</summary>
    public Dictionary<string, long> CoinOffers { get; set; } = [];

    /// <summary>Rewards that are laid ready only after an earlier one with the same id has been claimed.</summary>
    public List<string> RewardsInTurn { get; set; } = [];

    /// <summary>Chests that the game has yet to open. Those left over when it is closed are laid ready again at its next start.</summary>
    public List<ClaimedChest> ClaimedChests { get; set; } = [];

    /// <summary>What others have done to the village and the player hasn't read yet.</summary>
    public IReadOnlyList<NewsState> News { get; set; } = [];

    /// <summary>When others have been in the village lately, whether or not the player has read of it.</summary>
    public IReadOnlyList<DateTimeOffset> VisitedAt { get; set; } = [];

    public PlayCounts Counts { get; set; } = new();

    public IReadOnlyList<OneSignalIdRecord> Devices { get; set; } = [];

    public IReadOnlyList<CompletedTutorialPagesDataRecord> TutorialPages { get; set; } = [];

    /// <summary>Marks that the game sets when a part of it has opened.</summary>
    public Dictionary<string, bool> Marks { get; set; } = [];
}

/// <summary>The player's cards, collections and unopened chests.</summary>
internal sealed class CardsState
{
    public Dictionary<int, int> Counts { get; set; } = [];

    /// <summary>Under the id of each open collection: whether it has paid its reward.</summary>
    public Dictionary<int, bool> Collections { get; set; } = [];

    /// <summary>Chests that the player has found, won or bought and not opened yet, under their ids.</summary>
    public Dictionary<string, int> Chests { get; set; } = [];

    /// <summary>Lets the player open a chest. Rules call <see cref="RewardBook.OweChest(Player, string)"/> instead.</summary>
    public void Owe(string chest) => Chests[chest] = Chests.GetValueOrDefault(chest) + 1;

    public void Open(string chest)
    {
        if (--Chests[chest] == 0)
        {
            Chests.Remove(chest);
        }
    }
}

/// <summary>A chest, and the id of the reward that consists of it.</summary>
internal sealed record ClaimedChest(string Reward, string Chest);

/// <summary>Spins made, and how often the guided steps have chosen each outcome.</summary>
internal sealed class SpinsState
{
    public long Count { get; set; }

    public Dictionary<SlotType, int> Chosen { get; set; } = [];
}

/// <summary>A visit that is due, with the bet that multiplies its coins.</summary>
internal sealed record VisitState(SlotType Kind, int Bet, string Victim)
{
    /// <summary>What each building or pit pays before the bet; fixed, as the victim is, once the village has been shown.</summary>
    public IReadOnlyList<long>? Offer { get; init; }

    /// <summary>What protects the village from this attack.</summary>
    public Guard Guard { get; init; }

    /// <summary>The attacker's pet strikes through the guard.</summary>
    public bool IsGuardBroken { get; init; }

    /// <summary>The chest that lies in one of a raid's pits.</summary>
    public BuriedChest? Chest { get; init; }

    /// <summary>
    /// The same visit after this chest has been taken out, so that a player who comes back to the raid doesn't find it again.
    /// </summary>
    public VisitState Without(string chest) => Chest?.Id == chest ? this with { Chest = null } : this;

    public bool IsBlocked() => Guard != Guard.None && !IsGuardBroken;
}

/// <summary>A chest, and the number of the pit that it fills.</summary>
internal sealed record BuriedChest(int Pit, string Id);

/// <summary>What protects a village from a single attack.</summary>
internal enum Guard
{
    None,
    Shield,
    Pet,
}

/// <summary>The victims of the next visits.</summary>
internal sealed class VictimsState
{
    public string Attack { get; set; } = "";

    public string Raid { get; set; } = "";

    /// <summary>The latest victims, the most recent one last.</summary>
    public IReadOnlyList<string> Visited { get; set; } = [];

    /// <summary>Whether the next raid's victim has changed, and the player's card still shows the former one.</summary>
    public bool RaidIsNew { get; set; }
}

/// <summary>
/// A player's place in a duel: what it has cost, whether the player has come and thrown, and how many turns in a row were missed.
/// </summary>
internal sealed record DuelSeat(string Room, int Tokens, bool HasArrived = false, bool HasThrown = false, int Missed = 0);

/// <summary>Gifts that a player gets once, and those that still wait.</summary>
internal sealed class GiftsState
{
    public bool StartAwardTaken { get; set; }

    /// <summary>The energy has been used up at least once, which earns a gift.</summary>
    public bool HasRunOutOfEnergy { get; set; }

    public bool ZeroEnergyTaken { get; set; }

    public bool ConnectRewardTaken { get; set; }

    public bool ReviewBonusTaken { get; set; }

    /// <summary>Somebody has been paid for having invited this player.</summary>
    public bool InviterIsPaid { get; set; }

    public bool FirstDuelTaken { get; set; }

    public bool GreatVillageIsDue { get; set; }

    /// <summary>Sieges that found no city, and whose gift waits.</summary>
    public int SiegesWithoutCity { get; set; }

    /// <summary>Energy given so far for guided spins.</summary>
    public long GuidedEnergy { get; set; }
}

/// <summary>What somebody did to the village, and whether the running game has been told.</summary>
internal sealed record NewsState(InteractionType Type, string Name, string Avatar, DateTimeOffset Time, bool IsTold = false);

/// <summary>How often the player has played, as the analytics count it.</summary>
internal sealed class PlayCounts
{
    public long Sessions { get; set; }

    public long Started { get; set; }

    public long Finished { get; set; }

    public long Duels { get; set; }

    public long Attacks { get; set; }

    public long Raids { get; set; }
}
