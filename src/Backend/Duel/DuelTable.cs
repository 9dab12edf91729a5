using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Storage;
using HoardQuest.Protocol.Duel;

namespace HoardQuest.Backend.Duel;

/// <summary>The room of a duel, as a call of one of its two players sees and changes it.</summary>
internal sealed class DuelTable(Player player, DuelRoom room)
{
    private readonly DuelRoom _stored = room;
    private Player? _rival;
    private bool _isDeleted;

    /// <summary>The player who calls.</summary>
    public Player Player => player;

    public DuelRoom Room { get; set; } = room;

    public DuelSettings Rules => RulesOf(Call);

    public Call Call => player.Call;

    public bool IsRunning => Room is { round: > 0, sessionEnd: false };

    /// <summary>A game of the caller shows this room.</summary>
    public bool IsFollowed => Call.Services.Streams.IsFollowed(player.Uid, DuelRoom.PathOf(Room.id));

    /// <summary>The caller's side.</summary>
    public DuelPlayer Self => Room.players.First(side => side.userId == player.Uid);

    /// <summary>The side whose turn it is.</summary>
    public DuelPlayer Active => Room.players.First(side => side.userId == Room.activePlayerUid);

    public static DuelSettings RulesOf(Call call) => call.Tuning.Settings<DuelSettings>();

    /// <summary>The duel that the player has joined last, if it is still known.</summary>
    public static DuelTable? Find(Player player) =>
        player.State.Duel is { } seat && FindRoom(player.Call, seat.Room) is { } room ? new DuelTable(player, room) : null;

    public static DuelRoom? FindRoom(Call call, string room) => call.Documents.Find<DuelRoom>(DuelRoom.PathOf(room));

    /// <summary>Forgets some of the rooms that were deleted before a revision. None is ever opened again.</summary>
    /// <returns>How many were forgotten.</returns>
    public static int ForgetDeleted(DocumentSet documents, long revision) => documents.ForgetDeleted(DuelRoom.Collection, revision);

    public DuelPlayer Other(DuelPlayer side) => Room.players.First(other => other.userId != side.userId);

    /// <summary>Puts a side back that has changed.</summary>
    public void Change(DuelPlayer changed) =>
        Room = Room with { players = [.. Room.players.Select(side => side.userId == changed.userId ? changed : side)] };

    /// <summary>The player of a side; null if the server plays it, or if the player has left the duel.</summary>
    public Player? PlayerOf(DuelPlayer side)
    {
        if (side.userId == player.Uid)
        {
            return player;
        }

        _rival ??= side.isBot ? null : Player.Find(Call, side.userId);
        return _rival?.State.Duel?.Room == Room.id ? _rival : null;
    }

    public void Delete()
    {
        _isDeleted = true;
        Call.Documents.Delete(DuelRoom.PathOf(Room.id));
    }

    /// <summary>Keeps what has changed in the room and about the other player; the caller's own state is kept when the call ends.</summary>
    public void Save()
    {
        _rival?.Save();
        if (_isDeleted)
        {
            return;
        }

        if (Room.players.FirstOrDefault(side => side.userId == player.Uid) is { isBot: false } self && self.coins != player.Coins)
        {
            Change(self with { coins = player.Coins });
        }

        if (Room != _stored)
        {
            Call.Documents.Set(DuelRoom.PathOf(Room.id), Room with { serverTime = Call.NowMilliseconds });
        }
    }
}
