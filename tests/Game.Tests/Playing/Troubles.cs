using System.Collections.Concurrent;
using System.Net;
using System.Text.Json.Nodes;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Server;

namespace HoardQuest.Game.Tests.Playing;

/// <summary>
/// What can go wrong between a game and its server. Each trouble affects the calls whose address contains a text: all of them, every n-th,
/// or a limited number. Troubles add up until <see cref="MendNetwork"/>.
/// </summary>
internal static class Troubles
{
    /// <summary>Nearly all calls of a signed-in player. The check whether there is a server at all has another address.</summary>
    private const string Calls = "guest/";

    /// <summary>The server does what it is asked to, but the game never hears of it.</summary>
    public static void LoseAnswers(this PlayedGame game, string to = Calls, int every = 1, int most = int.MaxValue) =>
        game.Befall(Some(to, every, most), static async send =>
        {
            (await send()).Dispose();
            return await Network.Cut();
        });

    /// <summary>The answers come so much later, by the game's clock.</summary>
    public static void DelayAnswers(this PlayedGame game, TimeSpan delay, string to = Calls, int every = 1) =>
        game.Befall(Some(to, every), async send =>
        {
            var answer = await send();
            using (game.Game.Loop.LetTimePass())
            {
                await Task.Delay(delay, game.Game.Loop.RealTime);
            }

            return answer;
        });

    /// <summary>Some call has failed. For half a second the game looks whether the server is there, and what needs it waits.</summary>
    public static void DoubtServer(this PlayedGame game)
    {
        game.DelayAnswers(TimeSpan.FromSeconds(0.5), to: "serverRoute");
        game.Container.Resolve<IInternetController>().RequireInternetAvailable(true).Forget();
    }

    /// <summary>The calls never reach the server.</summary>
    public static void RefuseCalls(this PlayedGame game, string to = Calls, int every = 1, int most = int.MaxValue) =>
        game.Befall(Some(to, every, most), static _ => Network.Refuse());

    /// <summary>The calls arrive twice, and the game hears the second answer.</summary>
    public static void DoubleCalls(this PlayedGame game, string to = Calls, int every = 1) =>
        game.Befall(Some(to, every), static async send =>
        {
            (await send()).Dispose();
            return await send();
        });

    /// <summary>The game gives the first of these calls up, whether the server has done what it was asked to or not.</summary>
    public static void GiveUpFirstCall(this PlayedGame game, string to, bool isHeard) => game.Befall(Some(to, most: 3), async send =>
    {
        if (isHeard)
        {
            (await send()).Dispose();
        }

        return await Network.RefuseToken();
    });

    /// <summary>The game gives up each of these calls, which never reach the server.</summary>
    public static void GiveUpCalls(this PlayedGame game, string to) => game.Befall(Some(to), static _ => Network.RefuseToken());

    /// <summary>The server says no: it does nothing, and its answer confirms nothing.</summary>
    public static void Decline(this PlayedGame game, string to) =>
        game.Befall(Some(to), static _ => Network.Answer(HttpStatusCode.OK, """{"refused":true,"result":2,"error":"No."}"""));

    /// <summary>Replaces these fields in the answers.</summary>
    public static void Alter(this PlayedGame game, string to, string changes) => game.Befall(Some(to), async send =>
    {
        var answer = await send();
        var json = JsonNode.Parse(await answer.Content.ReadAsStringAsync())!.AsObject();
        Merge(json, JsonNode.Parse(changes)!.AsObject());
        answer.Content = new StringContent(json.ToJsonString());
        return answer;
    });

    /// <summary>
    /// All open connections die without a sign, as when the computer changes networks, and new ones work. This happens at the first call to
    /// an address: the server still hears it.
    /// </summary>
    public static void KillConnections(this PlayedGame game, string at)
    {
        bool areDead = false, isKnown = false;
        game.Network.Trouble = async (request, pass, cancellation) =>
        {
            if (!areDead && request.RequestUri!.AbsolutePath.Contains(at, StringComparison.Ordinal))
            {
                areDead = true;
                (await pass(request, cancellation)).Dispose();
                return await Network.Vanish(game.Game.Loop, request, cancellation);
            }

            // The game finds out by a check over a new connection. What it sends after that goes over new ones, too.
            isKnown |= areDead && request.Headers.ConnectionClose == true;
            return await (areDead && !isKnown
                ? Network.Vanish(game.Game.Loop, request, cancellation)
                : pass(request, cancellation));
        };
    }

    public static void MendNetwork(this PlayedGame game) => game.Network.Trouble = null;

    /// <summary>The first call to each address fails: either it never arrives, or its answer gets lost.</summary>
    public static void FailFirstCalls(this PlayedGame game, bool areHeard)
    {
        ConcurrentDictionary<string, bool> known = [];
        game.Befall(path => path.Contains(Calls, StringComparison.Ordinal) && known.TryAdd(path, true), async send =>
        {
            if (!areHeard)
            {
                return await Network.Refuse();
            }

            (await send()).Dispose();
            return await Network.Cut();
        });
    }

    private static Func<string, bool> Some(string to, int every = 1, int most = int.MaxValue)
    {
        int calls = 0;
        return path => path.Contains(to, StringComparison.Ordinal)
            && Interlocked.Increment(ref calls) is var call && call % every == 0 && call / every <= most;
    }

    private static void Befall(
        this PlayedGame game, Func<string, bool> isMeant, Func<Func<Task<HttpResponseMessage>>, Task<HttpResponseMessage>> trouble)
    {
        var earlier = game.Network.Trouble;
        game.Network.Trouble = (request, pass, cancellation) =>
        {
            return isMeant(request.RequestUri!.AbsolutePath) ? trouble(Send) : Send();

            Task<HttpResponseMessage> Send() => earlier is null ? pass(request, cancellation) : earlier(request, pass, cancellation);
        };
    }

    private static void Merge(JsonObject into, JsonObject changes)
    {
        foreach (var (name, value) in changes)
        {
            if (value is JsonObject inner && into[name] is JsonObject old)
            {
                Merge(old, inner);
            }
            else
            {
                into[name] = value?.DeepClone();
            }
        }
    }
}
