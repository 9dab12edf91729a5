using HoardQuest.Backend.Calls;

namespace HoardQuest.Backend.Players;

/// <summary>Calls by which somebody plays: the rule of each gets the player, and what it changes about the player is kept.</summary>
internal static class PlayerCalls
{
    // With a shorter step, even calls that only read would write nearly every time.
    private static readonly TimeSpan SeenStep = TimeSpan.FromMinutes(1);

    /// <summary>Answers a call of a player. Null is sent as an empty answer, which the game reads as null again.</summary>
    public static void Play(this CallMap calls, string address, Func<Player, object?> rule) =>
        calls.Get(address, call => Play(call, rule));

    /// <summary>Answers a call of a player that brings a request record.</summary>
    public static void Play<TRequest>(this CallMap calls, string address, Func<Player, TRequest, object?> rule)
        where TRequest : class =>
        calls.Post<TRequest>(address, (call, request) => Play(call, player => rule(player, request)));

    private static object? Play(Call call, Func<Player, object?> rule)
    {
        var player = Player.Of(call);
        var balances = (player.Coins, player.Energy, player.DuelTokens);
        object? answer = rule(player);
        player.Save();
        if (balances != (player.Coins, player.Energy, player.DuelTokens))
        {
            call.Services.Away.NotePlay(player.Uid);
        }

        if ((call.Now - player.State.SeenAt).Duration() >= SeenStep)
        {
            int changes = call.Documents.Writes;
            player.State.SeenAt = call.Now;
            player.Save();
            call.IdleWrites = call.Documents.Writes - changes;
        }

        call.Services.RecentPlayers.Return(player.Uid, call.Documents.FindStored(Player.StatePath(player.Uid)).Json!, player.State);
        return answer;
    }
}
