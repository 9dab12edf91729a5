using System.Buffers.Text;
using System.Collections.Concurrent;
using System.Net;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using HoardQuest.Backend.Calls;
using Microsoft.AspNetCore.WebUtilities;
using Microsoft.IdentityModel.JsonWebTokens;
using Microsoft.IdentityModel.Protocols;
using Microsoft.IdentityModel.Protocols.OpenIdConnect;
using Microsoft.IdentityModel.Tokens;

namespace HoardQuest.Backend.Accounts;

/// <summary>
/// Four friends with whom developers sign in. They stand in for Facebook and Apple: a page that asks who one is, another that asks whom to
/// invite, signed tokens, and the names, faces and friends behind them.
/// </summary>
internal sealed class TestPeople(TimeProvider time)
{
    private const string Issuer = "https://people.test";

    private static readonly TimeSpan TokenLifetime = TimeSpan.FromHours(1);
    private static readonly Person[] All =
        [new("1001", "Ann", "7"), new("1002", "Ben", "4"), new("1003", "Cleo", "5"), new("1004", "Dora", "6")];

    // Creating the key takes a moment, and most servers never need it.
    private readonly Lazy<RsaSecurityKey> _key = new(static () => new RsaSecurityKey(RSA.Create(2048)) { KeyId = "people" });
    private readonly ConcurrentDictionary<string, Grant> _grants = new();
    private readonly ConcurrentDictionary<string, Person> _sessions = new();

    public IReadOnlyList<KnownProvider> Providers => [Describe(AccountService.FacebookProvider), Describe(AccountService.AppleProvider)];

    public void Map(IEndpointRouteBuilder routes)
    {
        routes.MapGet("/people/{provider}/authorize", Ask);
        routes.MapPost("/people/{provider}/authorize", Send);
        routes.MapGet("/people/requests", AskForFriends);
        routes.MapPost("/people/requests", SendFriends);
        routes.MapPost("/signIn/token/{provider}", GiveTokens);
        routes.MapGet("/people/graph/me", context => Tell(context, static me => me.Describe()));
        routes.MapGet("/people/graph/me/friends", context => Tell(context, static me => new JsonObject
        {
            ["data"] = new JsonArray([.. All.Where(person => person != me).Select(static friend => friend.Describe())]),
        }));
    }

    // Each provider has a client id of its own. Otherwise a token of one would open accounts of the other.
    private static string ClientIdFor(string provider) => $"people.{provider}";

    private static Task Ask(HttpContext context) => Show(
        context,
        "Who's there?",
        "Four friends for practice. They know nobody outside.",
        All.Select(static person => $"""<button name="person" value="{person.Id}">{person.Name}</button>"""),
        """<button name="person" value="">Nobody</button>""");

    private static Task AskForFriends(HttpContext context) => Show(
        context,
        "Who's coming along?",
        context.Request.Query["message"].ToString(),
        All.Select(static person => $"""<label><input type="checkbox" name="to" value="{person.Id}"> {person.Name}</label>"""),
        """<button>Invite</button><button name="cancel" value="1">Nobody</button>""");

    private static Task Show(HttpContext context, string title, string text, IEnumerable<string> people, string end)
    {
        context.Response.ContentType = "text/html; charset=utf-8";
        return context.Response.WriteAsync(
            $$"""
            <!doctype html><html lang="en"><meta name="viewport" content="width=device-width"><title>{{title}}</title>
            <style>
            body { margin: 0; min-height: 100vh; display: grid; place-content: center; gap: 12px }
            body { background: #2a1769; color: #fff; font: bold 20px sans-serif; text-align: center }
            form { display: grid; gap: 12px } label { text-align: left; cursor: pointer }
            button { padding: 14px 60px; border: 3px solid #2b1438; border-radius: 16px }
            button { background: #2f8df0; color: #fff; font: inherit; cursor: pointer } button:last-child { background: #8a7fb0 }
            </style>
            <h1>{{title}}</h1><p>{{WebUtility.HtmlEncode(text)}}</p>
            <form method="post" action="{{WebUtility.HtmlEncode(context.Request.QueryString.Value)}}">
            {{string.Concat(people)}}{{end}}</form></html>
            """,
            context.RequestAborted);
    }

    // Like Facebook, this adds its answer to whatever the address to return to says already.
    private static async Task SendFriends(HttpContext context)
    {
        string returnPage = context.Request.Query["redirect_uri"].ToString();
        if (!await IsReturnPage(context, returnPage.Split('?')[0]))
        {
            return;
        }

        var choice = await context.Request.ReadFormAsync(context.RequestAborted);
        var answer = choice.ContainsKey("cancel")
            ? new() { ["error_code"] = "4201", ["error_message"] = "User canceled the Dialog flow" }
            : choice["to"].Index().ToDictionary(static friend => $"to[{friend.Index}]", static friend => friend.Item);
        context.Response.StatusCode = StatusCodes.Status303SeeOther;
        context.Response.Headers.Location = QueryHelpers.AddQueryString(returnPage, answer);
    }

    private static async Task<bool> IsReturnPage(HttpContext context, string address)
    {
        bool isHome = address == $"{context.Request.Scheme}://{context.Request.Host}{ReturnPage.Address}";
        if (!isHome)
        {
            await context.RespondError(StatusCodes.Status400BadRequest, "The game asks to send the player elsewhere.");
        }

        return isHome;
    }

    private async Task Send(HttpContext context)
    {
        var question = context.Request.Query;
        string returnPage = question["redirect_uri"].ToString();
        if (!await IsReturnPage(context, returnPage))
        {
            return;
        }

        string? id = (await context.Request.ReadFormAsync(context.RequestAborted))["person"];
        var answer = QueryString.Create("state", question["state"].ToString());
        if (All.FirstOrDefault(person => person.Id == id) is { } person)
        {
            string code = RandomNumberGenerator.GetHexString(32);
            _grants[code] = new Grant(
                person,
                (string)context.Request.RouteValues["provider"]!,
                question["nonce"].ToString(),
                question["code_challenge"].ToString());
            answer = answer.Add("code", code);
        }
        else
        {
            answer = answer.Add("error", "access_denied");
        }

        context.Response.StatusCode = StatusCodes.Status303SeeOther;
        context.Response.Headers.Location = returnPage + answer;
    }

    private async Task GiveTokens(HttpContext context)
    {
        var question = await context.Request.ReadFormAsync(context.RequestAborted);
        string proof = Base64Url.EncodeToString(SHA256.HashData(Encoding.UTF8.GetBytes(question["code_verifier"].ToString())));
        if (!_grants.TryRemove(question["code"].ToString(), out var grant) || grant.Challenge != proof)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            await context.Respond("""{"error":"invalid_grant"}""");
            return;
        }

        string session = RandomNumberGenerator.GetHexString(32);
        _sessions[session] = grant.Person;
        await context.Respond(new JsonObject
        {
            ["token_type"] = "Bearer",
            ["access_token"] = session,
            ["expires_in"] = (int)TokenLifetime.TotalSeconds,
            ["id_token"] = Sign(grant),
        }.ToJsonString());
    }

    private string Sign(Grant grant)
    {
        var now = time.GetUtcNow().UtcDateTime;

        // Like Apple's tokens, this one doesn't say from when on it is valid.
        return new JsonWebTokenHandler { SetDefaultTimesOnTokenCreation = false }.CreateToken(new SecurityTokenDescriptor
        {
            Issuer = Issuer,
            Audience = ClientIdFor(grant.Provider),
            IssuedAt = now,
            Expires = now + TokenLifetime,
            Claims = new Dictionary<string, object> { ["sub"] = grant.Person.Id, ["nonce"] = grant.Nonce },
            SigningCredentials = new SigningCredentials(_key.Value, SecurityAlgorithms.RsaSha256),
        });
    }

    private Task Tell(HttpContext context, Func<Person, JsonObject> answer) =>
        context.Request.Headers.Authorization.ToString().Split(' ') is ["Bearer", var session] && _sessions.TryGetValue(session, out var me)
            ? context.Respond(answer(me).ToJsonString())
            : context.RespondError(StatusCodes.Status401Unauthorized, "Nobody has signed in with this.");

    private KnownProvider Describe(string provider) => new(provider, ClientIdFor(provider), new Lazy<BaseConfigurationManager>(() =>
    {
        OpenIdConnectConfiguration keys = new() { Issuer = Issuer };
        keys.SigningKeys.Add(_key.Value);
        return new StaticConfigurationManager<OpenIdConnectConfiguration>(keys);
    }));

    /// <param name="Id">The person's id at the provider.</param>
    /// <param name="Name">The person's first name.</param>
    /// <param name="Face">The number of one of the game's built-in pictures.</param>
    private sealed record Person(string Id, string Name, string Face)
    {
        public JsonObject Describe() => new()
        {
            ["id"] = Id,
            ["first_name"] = Name,
            ["last_name"] = "Test",
            ["picture"] = new JsonObject { ["data"] = new JsonObject { ["url"] = Face } },
        };
    }

    private sealed record Grant(Person Person, string Provider, string Nonce, string Challenge);
}
