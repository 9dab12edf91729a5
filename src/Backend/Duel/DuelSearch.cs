using System.Globalization;
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tuning;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Duel;

namespace HoardQuest.Backend.Duel;

/// <summary>
/// Brings together players who search at the same time. A player who is still alone when the duel begins gets a rival that the server
/// plays.
/// </summary>
internal static class DuelSearch
{
    // Everybody who searches joins the room that waits, so it is enough to know one.
    private const string WaitingPath = "duelSearch/waiting";
    private const int Arenas = 3;

    /// <summary>Takes the tokens and gives the player a side of a room; null if the player has too few tokens.</summary>
    public static JoinToDuelQueueResponse? Join(Player player, bool isGuided)
    {
        if (isGuided && DuelTable.Find(player) is { Room: { isTutorial: true, sessionEnd: false } } begun)
        {
            return GoOn(begun);
        }

        DuelEnd.Leave(player);
        Clear(player);
        var rules = DuelTable.RulesOf(player.Call);
        int price = isGuided ? 0 : rules.duelCost;
        if (!player.TakeDuelTokens(price))
        {
            return null;
        }

        DuelTable table = new(player, (isGuided ? null : FindWaiting(player.Call)) ?? Open(player, rules, isGuided));
        table.Room = table.Room with { players = [.. table.Room.players, SideOf(player, rules)] };
        table.Save();
        if (!isGuided && table.Room.players.Count == 1)
        {
            Wait(table);
        }

        player.State.Duel = new DuelSeat(table.Room.id, price);
        player.Call.SynchroniseBalances();
        return Describe(table);
    }

    /// <summary>Takes a player who hasn't thrown yet out of the room, and gives the tokens back.</summary>
    public static void Leave(DuelTable table, Player player)
    {
        player.AddDuelTokens(player.State.Duel!.Tokens);
        player.State.Duel = null;
        table.Call.SynchroniseBalances();
        DuelPlayer side = table.Room.players.First(side => side.userId == player.Uid);
        var rival = table.Room.players.Where(other => other != side).Select(table.PlayerOf).FirstOrDefault();
        if (rival is null)
        {
            table.Delete();
        }
        else if (table.Room.round == 0 && table.Room.beginDuelTimestamp > table.Call.Now && !rival.State.Duel!.HasArrived)
        {
            table.Room = table.Room with { players = [.. table.Room.players.Where(other => other != side)] };
            Wait(table);
        }
        else
        {
            // The rival has already seen this player, so the server plays on under the same name.
            table.Change(side with { isBot = true });
        }
    }

    /// <summary>Ends the search. A player who is still alone gets a rival that the server plays.</summary>
    public static void Close(DuelTable table)
    {
        if (table.Room.players.Count > 1)
        {
            return;
        }

        // The two are shown face to face, so their pictures should differ if possible.
        var all = table.Call.Tuning.Server.Bots;
        BotTuning[] others = [.. all.Where(bot => bot.Avatar.ToString(CultureInfo.InvariantCulture) != table.Self.avatarUrl)];
        var bots = others.Length > 0 ? others : all;
        var bot = bots[table.Call.Random.Next(bots.Count)];
        table.Room = table.Room with
        {
            players =
            [
                table.Self,
                new()
                {
                    userId = bot.Uid,
                    playerName = bot.Name,
                    avatarUrl = bot.Avatar.ToString(CultureInfo.InvariantCulture),
                    isBot = true,
                    coins = (long)Math.Round(table.Self.townHallCost * bot.Wealth),
                    hp = table.Self.hp,
                    townHallCost = table.Self.townHallCost,
                },
            ],
        };
    }

    // The lesson was interrupted. Its clocks begin anew, after another countdown.
    private static JoinToDuelQueueResponse GoOn(DuelTable table)
    {
        if (table.IsRunning)
        {
            var rules = table.Rules;
            var begins = table.Call.Now.AddMilliseconds(rules.StartCountdownTime);
            table.Room = table.Room with
            {
                roundEndTimestamp = begins.AddMilliseconds(rules.roundTime),
                closeRoomTime = begins.AddMilliseconds(rules.sessionTime),
            };
            table.Save();
        }

        return Describe(table);
    }

    private static JoinToDuelQueueResponse Describe(DuelTable table) => new()
    {
        roomID = table.Room.id,
        startTime = table.Room.beginDuelTimestamp,
        settings = table.Rules,
        guaranteedReward = table.Room.duelGameRewards is [var prize, ..] ? prize : default,
        IsTutorial = table.Room.isTutorial,
    };

    private static DuelRoom Open(Player player, DuelSettings rules, bool isGuided)
    {
        var call = player.Call;
        return new()
        {
            id = Guid.NewGuid().ToString("N"),
            ownerUid = player.Uid,
            beginDuelTimestamp = call.Now.AddMilliseconds(rules.searchingTime),
            villageLevel = player.Level,
            // A lesson that is taken again has been paid already.
            duelGameRewards = isGuided && player.State.Gifts.FirstDuelTaken ? [] : [DrawPrize(player, rules)],
            isTutorial = isGuided,
            roomSkin = call.Random.Next(Arenas),
            serverVersion = ServerRoute.ServerVersion,
        };
    }

    // Food and experience mean nothing to somebody who has no pets yet.
    private static DuelReward DrawPrize(Player player, DuelSettings rules)
    {
        bool knowsPets = player.Level >= player.Settings<MechanicsUnlockSettings>().unlockPetCollectionsNecessaryLevel;
        return player.Call.Random.Draw(
            [.. rules.Rewards.Where(row => knowsPets || row.reward is not (DuelReward.Food or DuelReward.PetExp))],
            row => row.Chance).reward;
    }

    private static DuelPlayer SideOf(Player player, DuelSettings rules) => new()
    {
        userId = player.Uid,
        playerName = player.State.Name,
        avatarUrl = player.State.Avatar,
        coins = player.Coins,
        hp = rules.playerHp,
        townHallCost =
            player.Call.Tuning.Server.Villages[player.Level].Costs.TownHall[player.Call.Tuning.Server.Duel.TownHallCostStage - 1],
    };

    // The room that was last noted may be full, closed or gone by now.
    private static DuelRoom? FindWaiting(Call call) =>
        call.Documents.Find<WaitingRoom>(WaitingPath) is { } waiting
        && DuelTable.FindRoom(call, waiting.Room) is { players.Count: 1 } room
        && room.beginDuelTimestamp > call.Now
            ? room
            : null;

    private static void Wait(DuelTable table) => table.Call.Documents.Set(WaitingPath, new WaitingRoom(table.Room.id));

    // A duel that is over is kept until both players have moved on to another one.
    private static void Clear(Player player)
    {
        var last = DuelTable.Find(player);
        player.State.Duel = null;
        if (last?.Room.players.All(side => last.PlayerOf(side) is null or { State.Duel: null }) == true)
        {
            last.Delete();
        }
    }
}

/// <summary>The latest room in which a player waited for a rival.</summary>
internal sealed record WaitingRoom(string Room);
