using System.Globalization;

namespace HoardQuest.Backend.Accounts;

/// <summary>
/// The page to which Facebook and Apple send a player back, since they accept web addresses only. It redirects the browser to the game,
/// whose port stands before the dot in "state".
/// </summary>
internal static class ReturnPage
{
    public const string Address = "/signIn/return";

    public static void Map(IEndpointRouteBuilder routes) => routes.MapMethods(Address, ["GET", "POST"], LeadOn);

    private static async Task LeadOn(HttpContext context)
    {
        IEnumerable<KeyValuePair<string, Microsoft.Extensions.Primitives.StringValues>> answer =
            context.Request.HasFormContentType ? await context.Request.ReadFormAsync(context.RequestAborted) : context.Request.Query;
        string state = answer.FirstOrDefault(static field => field.Key == "state").Value.ToString();
        if (!ushort.TryParse(state.Split('.')[0], NumberStyles.None, CultureInfo.InvariantCulture, out ushort port))
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }

        context.Response.StatusCode = StatusCodes.Status303SeeOther;
        context.Response.Headers.Location = $"http://127.0.0.1:{port}/{QueryString.Create(answer)}";
    }
}
