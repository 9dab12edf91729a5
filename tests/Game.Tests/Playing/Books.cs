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

        /// <summary>The path of the document with the player's balances.</summary>
        public string PlayerDocument => $"users/{game.Rest.UserId.CurrentValue}";

        /// <summary>The coins that the game shows.</summary>
        public long Coins => game.Container.Resolve<IPlayerModel>().MoneyAmount.CurrentValue;

        /// <summary>The number on the coin counter, which waits for coins that have yet to fly there.</summary>
        public long CountedCoins =>
            long.Parse(string.Concat(game.Stage.Find<CoinValue>()!.Find<Label>()!.Text.Where(char.IsAsciiDigit)), CultureInfo.InvariantCulture);

        /// <summary>The coins that the server has booked.</summary>
        public long BookedCoins => game.ReadPlayer().coins;

        public SyncPlayerModel ReadPlayer() => game.Await(game.Documents.Get<SyncPlayerModel>(game.PlayerDocument))!;

        /// <summary>All cards that the server has booked.</summary>
        public int CountCards() => game.Booked(static player => player.State.Cards.Counts.Values.Sum());

        /// <summary>How many cards this kind of chest holds.</summary>
        public int CardsIn(string chest) => game.Container.Resolve<BaseCollectionsData>().Chests[chest].cardCount;

        /// <summary>Lets the server book a spin with this outcome. The slot machine on the screen doesn't take part.</summary>
        public SlotMachineTurnResponse? Spin(SlotType outcome, int bet = 1)
        {
            // If a test plays several games, the thread belongs to the one that stepped last.
            game.Step();
            return game.Await(game.SendSpin(outcome, bet));
        }

        /// <summary>A call that changes something: a spin costs energy, and brings coins or another outcome.</summary>
        public Task<SlotMachineTurnResponse?> SendSpin(SlotType outcome = SlotType.Coins, int bet = 1) =>
            game.Rest.Post(new SlotMachineTurnDebugRequest { slotType = outcome, multiplier = bet });

        /// <summary>A call that only asks.</summary>
        public Task<ServerDataResponse?> Ask(bool showError = true) => game.Rest.Get(new ServerDataRequest(1), showError: showError);
    }
}
