using System.Globalization;
using System.Text;
using System.Text.Json.Nodes;
using HoardQuest.Backend.Accounts;

namespace HoardQuest.Backend.Calls;

/// <summary>The few ways in which this server writes an HTTP answer.</summary>
internal static class Answers
{
    public static void SetRevision(this HttpResponse response, long revision) =>
        response.Headers["Revision"] = revision.ToString(CultureInfo.InvariantCulture);

    public static async Task Respond(this HttpContext context, string json)
    {
        byte[] body = Encoding.UTF8.GetBytes(json);
        context.Response.ContentType = "application/json";
        context.Response.ContentLength = body.Length;
        await context.Response.Body.WriteAsync(body, context.RequestAborted);
    }

    public static Task RespondError(this HttpContext context, int status, string message)
    {
        context.Response.StatusCode = status;
        return context.Respond(ErrorJson(message));
    }

    /// <summary>Refuses a call without a valid token. If the token has expired, the game renews it and sends the call again.</summary>
    public static Task RefuseToken(this HttpContext context, TokenReading caller) =>
        caller.ExpiredAt is { } expiredAt
            ? context.Respond(ErrorJson(string.Create(CultureInfo.InvariantCulture, $"Firebase ID token expired at {expiredAt:O}.")))
            : context.RespondError(StatusCodes.Status401Unauthorized, "The Authorization header must hold a valid ID token.");

    private static string ErrorJson(string message) =>
        new JsonObject { ["errorMessage"] = message }.ToJsonString(WireJson.Options);
}
