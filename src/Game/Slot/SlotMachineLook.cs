using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;

namespace HoardQuest.Game.Slot;

/// <summary>How a game event looks on the slot machine, and which windows tell of it.</summary>
public sealed record GameEventIconRecord(
    string EventName, PictureId ChipIcon, PictureId TargetIcon, string EventWindowId, string RewardWindowId, string GetChipsWindowId);

/// <summary>Which windows tell of a tournament.</summary>
public sealed record TournamentRecord(string TournamentId, string RewardWindowId, string StartWindowId);

/// <summary>How the reels move, and what events and tournaments show on the slot machine.</summary>
public sealed record SlotMachineLook
{
    private const string GetCoinsWindow = "GameEventGetCoinsWindow";

    /// <summary>The way of a stopping reel: from one turn of the strip above its symbol to the symbol, which it reaches with a thud.</summary>
    public Curve DefaultEffect { get; init; } = new(new CurvePoint(0, 1, 0, -1.15f), new CurvePoint(1, 0, -0.62f, 0));

    /// <summary>The length of that curve in time.</summary>
    public float DefaultEffectEnd { get; init; } = 1;

    /// <summary>Units a second.</summary>
    public float RollSpeedMax { get; init; } = 4400;

    /// <summary>Seconds that stretch the way of a stopping reel.</summary>
    public float RollTimeToZeroSpeed { get; init; } = 0.75f;

    public float RollTimeToMaxSpeed { get; init; } = 0.25f;

    public float AutoSpinRollTimeToZeroSpeed { get; init; } = 0.6f;

    public float AutoSpinRollTimeToMaxSpeed { get; init; } = 0.12f;

    /// <summary>The bonus symbol while no event puts its chip there.</summary>
    public PictureId DefaultChipIcon { get; init; } = Pictures.SymbolBonus;

    public IReadOnlyList<GameEventIconRecord> GameEventIcons { get; init; } =
    [
        new("BarbarianGameEvent", Pictures.EventBarbarianChip, Pictures.EventBarbarianTarget, "BarbarianGameEventWindow", "BarbarianGameEventRewardWindow", GetCoinsWindow),
        new("AncientGameEvent", Pictures.EventAncientChip, Pictures.EventAncientTarget, "AncientGameEventWindow", "AncientGameEventRewardWindow", GetCoinsWindow),
        new("TropicalGameEvent", Pictures.EventTropicalChip, Pictures.EventTropicalTarget, "TropicalGameEventWindow", "TropicalGameEventRewardWindow", GetCoinsWindow),
        new("PowerTournamentGameEvent", Pictures.EventTournamentChip, Pictures.EventTournamentTarget, "PowerTournamentWindow", "PowerTournamentStepRewardWindow", GetCoinsWindow),
        new("GreatVillageEvent", Pictures.EventGreatVillageChip, Pictures.EventGreatVillageTarget, "GreatVillageGameEventWindow", "GreatVillageGameEventRewardWindow", GetCoinsWindow),
    ];

    public IReadOnlyList<TournamentRecord> Tournaments { get; init; } =
        [new("PowerTournament", "PowerTournamentFullRewardWindow", "PowerTournamentStartWindow")];

    public PictureId? GetChipIconForGameEvent(string eventName) => Find(eventName)?.ChipIcon;

    public PictureId? GetTargetIconForGameEvent(string eventName) => Find(eventName)?.TargetIcon;

    public string? GetWindowIdForGameEvent(string eventName) => Find(eventName)?.EventWindowId;

    public string? GetWindowIdForGameEventReward(string eventName) => Find(eventName)?.RewardWindowId;

    public string? GetWindowIdForGetChips(string eventName) => Find(eventName)?.GetChipsWindowId;

    public string? GetWindowIdForTournamentReward(string tournamentId) => FindTournament(tournamentId)?.RewardWindowId;

    public string? GetWindowIdForTournamentStart(string tournamentId) => FindTournament(tournamentId)?.StartWindowId;

    private GameEventIconRecord? Find(string eventName) => GameEventIcons.FirstOrDefault(record => record.EventName == eventName);

    private TournamentRecord? FindTournament(string id) => Tournaments.FirstOrDefault(record => record.TournamentId == id);
}
