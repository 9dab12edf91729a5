using System.Globalization;
using HoardQuest.Engine.Text;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Tests.Playing;

/// <summary>What the game shows of the player, what the server has booked, and the calls between them.</summary>
internal static class Books
{
    extension(PlayedGame game)
    {
        public IRESTService Rest => game.Container.Resolve<IRESTService>();

        public CloudDatabase Documents => game.Container.Resolve<IFirestoreProvider>().DefaultInstance;

        /// <summary>Where the server keeps his balances.</summary>
        public string PlayerDocument => $"users/{game.Rest.UserId.CurrentValue}";

        /// <summary>The coins that the game shows.</summary>
        public long Coins => game.Container.Resolve<IPlayerModel>().MoneyAmount.CurrentValue;

        /// <summary>The number on his counter, which waits for coins that have yet to fly there.</summary>
        public long CountedCoins =>
            long.Parse(string.Concat(game.Stage.Find<CoinValue>()!.Find<Label>()!.Text.Where(char.IsAsciiDigit)), CultureInfo.InvariantCulture);

        /// <summary>The coins that the server has booked.</summary>
        public long BookedCoins => game.ReadPlayer().coins;

        public SyncPlayerModel ReadPlayer() => game.Await(game.Documents.Get<SyncPlayerModel>(game.PlayerDocument))!;

        /// <summary>All cards that the server has booked.</summary>
        public int CountCards()
        {
            int cards = 0;
            game.Change(player => cards = player.State.Cards.Counts.Values.Sum());
            return cards;
        }

        /// <summary>How many of them such a chest holds.</summary>
        public int CardsIn(string chest) => game.Container.Resolve<BaseCollectionsData>().Chests[chest].cardCount;

        /// <summary>Lets the reels show what is wished, without the slot machine knowing.</summary>
        public SlotMachineTurnResponse? Spin(SlotType outcome, int bet = 1)
        {
            // Where there are two games, the thread belongs to the one that moved last.
            game.Step();
            return game.Await(game.SendSpin(outcome, bet));
        }

        /// <summary>A call that changes something: it costs energy and brings coins, or what else is wished.</summary>
        public Task<SlotMachineTurnResponse?> SendSpin(SlotType outcome = SlotType.Coins, int bet = 1) =>
            game.Rest.Post(new SlotMachineTurnDebugRequest { slotType = outcome, multiplier = bet });

        /// <summary>A call that only asks.</summary>
        public Task<ServerDataResponse?> Ask(bool showError = true) => game.Rest.Get(new ServerDataRequest(1), showError: showError);
    }
}
