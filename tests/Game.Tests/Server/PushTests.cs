/*
 * Checks how a player hears of an attack on his village, with a second game joined as the
 * attacker. Build gives the victim a village with one building, and Attack strikes that building
 * and then steps the victim's game. Three tests swap in _desktop, whose Shown list records what
 * reached the desktop, while the last runs without it. Minimising the window or taking its focus
 * makes a player away, and the game has to step before that is noticed.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Engine.Desktop;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Server.Push;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;
using R3;
using ServerPlayer = HoardQuest.Backend.Players.Player;

namespace HoardQuest.Game.Tests.Server;

public sealed class PushTests
{
    private readonly MemoryMessages _desktop = new(areShown: true);

    [Fact]
    public void An_attack_is_told_on_the_desktop_while_the_player_is_away_and_a_press_brings_the_game_back() => PlayedGame.Play(
        game =>
        {
            var service = game.Container.Resolve<IPushService>();
            List<PushMessage> received = [], opened = [];
            service.ReceivedNotifications.Subscribe(received.Add);
            service.OpenedNotifications.Subscribe(opened.Add);
            using var other = game.Join();
            Assert.True(service.Ready);

            // This attack comes while the player is present. It leaves nothing in received, as
            // received[0] turns out below to be the message of the second attack.
            Attack(game, other);
            Assert.Equal(0, game.Network.Count("guest/application/deactivated"));
            game.Window.Minimise();
            game.Step();
            Attack(game, other);
            game.Until(() => _desktop.Shown.Count > 0, PlayedGame.AnyTime);
            // No step separates the focus from the attack, so the attack is made before the game
            // has run with its focus back. Its message is received, yet Shown keeps its single
            // entry.
            game.Window.HasFocus = true;
            Attack(game, other);
            game.Until(() => received.Count == 2, PlayedGame.AnyTime);
            game.Window.HasFocus = false;
            game.Step();

            Assert.Contains("throws a stone at your village!", Assert.Single(_desktop.Shown), StringComparison.Ordinal);
            // One count comes from the minimising and one from the lost focus.
            Assert.Equal(2, game.Network.Count("guest/application/deactivated"));
            _desktop.Press();
            game.Step();
            Assert.Equal((false, true), (game.Window.IsMinimised, game.Window.HasFocus));
            Assert.Equal(received[0], Assert.Single(opened));
        },
        newcomer: Build,
        around: around => around with { Messages = _desktop });

    [Fact]
    public void No_message_comes_again_when_the_game_starts_or_connects_again() => PlayedGame.Play(
        game =>
        {
            using var other = game.Join();

            // The thread belongs to the game that stepped last.
            game.Step();
            game.Window.Minimise();
            game.Step();
            Attack(game, other);
            game.Until(() => _desktop.Shown.Count == 1, PlayedGame.AnyTime);
            game.StartAgain();
            game.Window.HasFocus = false;
            game.Enter();
            game.Window.HasFocus = true;
            game.Window.Minimise();
            game.Step();
            Attack(game, other);
            game.Until(() => _desktop.Shown.Count == 2, PlayedGame.AnyTime);
            game.Container.Resolve<IFirestoreProvider>().DefaultInstance.Reconnect();
            Attack(game, other);
            // Waiting for more than two and then running another second gives a repeated message
            // time to appear. Three attacks must leave exactly three messages.
            game.Until(() => _desktop.Shown.Count > 2, PlayedGame.AnyTime);
            game.Run(1);

            Assert.Equal(3, _desktop.Shown.Count);
        },
        newcomer: Build,
        around: around => around with { Messages = _desktop });

    [Fact]
    public void A_player_who_is_away_hears_of_an_attack_also_after_the_server_was_restarted() => PlayedGame.Play(
        game =>
        {
            using var other = game.Join();
            game.Step();
            game.Window.Minimise();
            game.Step();
            game.StopServer();
            game.RestartServer();
            // The first notice is from the minimising, the second from after the restart.
            // Attacking before the second would not show that the new server knows the player is
            // away.
            game.Until(() => game.Network.Count("guest/application/deactivated") == 2, PlayedGame.AnyTime);
            game.Run(1);

            Attack(game, other);
            game.Until(() => _desktop.Shown.Count > 0, PlayedGame.AnyTime);
        },
        newcomer: Build,
        around: around => around with { Messages = _desktop });

    [Fact]
    public void Without_messages_on_the_desktop_the_server_is_told_nothing() => PlayedGame.Play(game =>
    {
        game.Window.Minimise();
        game.Run(1);

        Assert.False(game.Container.Resolve<IPushService>().Ready);
        Assert.Equal(0, game.Network.Count("guest/registerOneSignalId") + game.Network.Count("guest/application"));
    });

    /// <summary>
    /// The building must be HouseBonus.Home, because that is the one Attack names in its request.
    /// </summary>
    private static void Build(ServerPlayer player) =>
        player.State.Village = VillageState.Empty(0).With(HouseBonus.Home, new BuildingState(5));

    private static void Attack(PlayedGame game, PlayedGame other)
    {
        string victim = game.Rest.UserId.CurrentValue!;
        // The visit is written straight into the attacker's state, so no spin has to win the
        // attack first.
        other.Change(attacker => attacker.State.Visit = new VisitState(SlotType.Attack, 1, victim) { Offer = [0, 0, 0, 0, 0] });
        other.Await(other.Rest.Get(new VillageAttackRequest(HouseBonus.Home)));
        // Waiting on the other game stepped that one last. This step hands the thread back to the
        // victim's game before the test goes on.
        game.Step();
    }
}
