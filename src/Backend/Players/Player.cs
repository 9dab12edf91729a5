using HoardQuest.Backend.Calls;
using HoardQuest.Backend.LiveEvents;
using HoardQuest.Backend.Tuning;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Players;

/// <summary>A player as seen by one call: the balances, and all else that the server remembers.</summary>
internal sealed class Player
{
    private readonly VillageState? _publishedVillage;
    private readonly int _publishedShields;
    private readonly int _publishedNews;

    internal Player(Call call, string uid, PlayerState state, SyncPlayerModel balances, VillageState? publishedVillage)
    {
        Call = call;
        Uid = uid;
        State = state;
        Coins = balances.coins;
        Energy = balances.energy;
        DuelTokens = balances.duelTokens;
        EnergyRestoredAt = balances.gameSlotModel.lastEnergyAutoUpdatedAt;
        _publishedVillage = publishedVillage;
        _publishedShields = state.Shields;
        _publishedNews = UntoldNews;
    }

    public Call Call { get; }

    public string Uid { get; }

    public PlayerState State { get; }

    public long Coins { get; private set; }

    public long Energy { get; private set; }

    /// <summary>The energy, capped at what a 32-bit number holds.</summary>
    public int VisibleEnergy => (int)Math.Min(Energy, int.MaxValue);

    public long DuelTokens { get; private set; }

    /// <summary>The moment up to which energy has been restored, in milliseconds since 1970.</summary>
    public long EnergyRestoredAt { get; private set; }

    /// <summary>The number of the player's village, counted from 0.</summary>
    public int Level => State.Village.LevelAmong(Tuning.Villages);

    /// <summary>What the player's village multiplies coins by.</summary>
    public double CoinFactor => Tuning.Villages[Level].CoinFactor;

    /// <summary>Time brings no more energy than this; what is won or bought goes on top.</summary>
    public long MaxEnergy =>
        Settings<InitialSettings>().maxEnergy + (Tuning.Energy.MaxEnergyPerVillage * Level);

    public GameEventBook Events => field ??= new(this);

    private ServerTuning Tuning => Call.Tuning.Server;

    private int UntoldNews => State.News.Count(static visit => !visit.IsTold);

    /// <summary>The caller, who begins to play if they haven't yet.</summary>
    public static Player Of(Call call) => Find(call) ?? (call.Player = NewPlayer.Begin(call));

    /// <summary>The caller, if they have begun to play.</summary>
    public static Player? Find(Call call) => call.Player ??= Find(call, call.PlayerId);

    /// <summary>The player with this id, if they have begun to play.</summary>
    public static Player? Find(Call call, string uid)
    {
        string path = StatePath(uid);
        var state = call.Services.RecentPlayers.Take(uid, call.Documents.FindStored(path).Json) ?? call.Documents.Find<PlayerState>(path);
        state?.Campaign.ForgetBeyond(call.Tuning.Settings<CampaignSettings>().cities.Count);
        return state is null
            ? null
            : new Player(call, uid, state, call.Documents.Get<SyncPlayerModel>(SyncPlayerModel.PathOf(uid)), state.Village);
    }

    public static string StatePath(string uid) => $"players/{uid}";

    /// <summary>A part of the tuning that the game reads, too.</summary>
    public T Settings<T>()
        where T : class, ISettings => Call.Tuning.Settings<T>();

    public void AddCoins(long coins) => Coins += coins;

    public bool TakeCoins(long coins)
    {
        if (coins > Coins)
        {
            return false;
        }

        Coins -= coins;
        return true;
    }

    public void AddEnergy(long energy) => Energy += energy;

    public bool TakeEnergy(long energy)
    {
        if (energy > Energy)
        {
            return false;
        }

        // While the energy is full, no time counts towards the next step. That step begins when some energy is taken.
        if (Energy >= MaxEnergy)
        {
            EnergyRestoredAt = Call.NowMilliseconds;
        }

        Energy -= energy;
        State.Gifts.HasRunOutOfEnergy |= Energy == 0;
        return true;
    }

    public void AddDuelTokens(long tokens) => DuelTokens += tokens;

    public bool TakeDuelTokens(long tokens)
    {
        if (tokens > DuelTokens)
        {
            return false;
        }

        DuelTokens -= tokens;
        return true;
    }

    /// <summary>Adds the energy of all steps that have passed.</summary>
    /// <returns>Whether anything has changed.</returns>
    public bool RestoreEnergy()
    {
        long elapsed = Call.NowMilliseconds - EnergyRestoredAt;
        if (elapsed < 0)
        {
            // The clock was set back; waiting for the old time could take years.
            EnergyRestoredAt = Call.NowMilliseconds;
            return true;
        }

        long steps = elapsed / Tuning.Energy.StepMilliseconds;
        long restored = Energy + (steps * Settings<InitialSettings>().energyRecover);
        Energy = Math.Max(Energy, Math.Min(restored, MaxEnergy));
        EnergyRestoredAt += steps * Tuning.Energy.StepMilliseconds;
        return steps > 0;
    }

    /// <summary>When time alone will have filled the energy up, or has since the last call; null if it was full then.</summary>
    public DateTimeOffset? FullEnergyAt()
    {
        double steps = Math.Ceiling((MaxEnergy - Energy) / (double)Settings<InitialSettings>().energyRecover);
        return steps is > 0 and < int.MaxValue
            ? DateTimeOffset.FromUnixTimeMilliseconds(EnergyRestoredAt + ((long)steps * Tuning.Energy.StepMilliseconds))
            : null;
    }

    /// <summary>Writes what has changed.</summary>
    public void Save()
    {
        Call.Documents.Set(SyncPlayerModel.PathOf(Uid), new SyncPlayerModel
        {
            coins = Coins,
            energy = Energy,
            duelTokens = DuelTokens,
            food = State.Pets.ShownFood,
            experience = State.Pets.ShownExperience,
            gameSlotModel = new() { lastEnergyAutoUpdatedAt = EnergyRestoredAt },
        });
        Call.Documents.Set(StatePath(Uid), State);
        if (State.Village != _publishedVillage || State.Shields != _publishedShields || UntoldNews != _publishedNews)
        {
            PublishVillage();
        }
    }

    /// <summary>The village as the player's game shows it.</summary>
    public FirestoreVillageModel? FindPublishedVillage() => Call.Documents.Find<FirestoreVillageModel>(FirestoreVillageModel.PathOf(Uid));

    /// <summary>Brings the village's document up to date, also where only the tuning has changed since.</summary>
    public void PublishVillage() =>
        Call.Documents.Set(
            FirestoreVillageModel.PathOf(Uid),
            new VillageRecords(Call.Tuning).Publish(State.Village, State.Shields) with { news = UntoldNews });
}
