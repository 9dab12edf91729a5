using System.Text.Json;
using HoardQuest.Backend.Calls;

namespace HoardQuest.Backend.Accounts;

/// <summary>Where clients get their first ID token.</summary>
internal sealed class SignInAddresses(AccountService accounts)
{
    public void Map(IEndpointRouteBuilder routes)
    {
        routes.MapPost("/accounts/create", context => Answer<SignInRequest>(context, accounts.Create));
        routes.MapPost("/accounts/signIn", context => Answer<SignInRequest>(context, accounts.SignIn));
        routes.MapPost("/accounts/refresh", context => Answer<RefreshRequest>(context, request => accounts.Refresh(request.RefreshToken)));
    }

    private static async Task Answer<TRequest>(HttpContext context, Func<TRequest, SignInAnswer> answer)
        where TRequest : class
    {
        try
        {
            TRequest? request =
                await JsonSerializer.DeserializeAsync<TRequest>(context.Request.Body, WireJson.Options, context.RequestAborted);
            if (request is not null)
            {
                await context.Respond(JsonSerializer.Serialize(answer(request), WireJson.Options));
                return;
            }
        }
        catch (JsonException)
        {
            // Answered below, without repeating a text that may hold a password.
        }

        await context.RespondError(StatusCodes.Status400BadRequest, "The body of the call can't be read.");
    }
}
