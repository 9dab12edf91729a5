using System.Text.Json;
using HoardQuest.Backend.Calls;

namespace HoardQuest.Backend.Accounts;

/// <summary>Where clients get their first ID token.</summary>
internal sealed class SignInAddresses(AccountService accounts)
{
    // Checking a password is slow on purpose. Whoever guesses many waits in a line of his own, and the others play on.
    private readonly SemaphoreSlim _checking = new(Math.Max(1, Environment.ProcessorCount / 4));

    public void Map(IEndpointRouteBuilder routes)
    {
        routes.MapPost("/accounts/create", context => Answer<SignInRequest>(context, accounts.Create));
        routes.MapPost("/accounts/signIn", context => Answer<SignInRequest>(context, accounts.SignIn));
        routes.MapPost("/accounts/refresh", context => Answer<RefreshRequest>(context, request => accounts.Refresh(request.RefreshToken)));
    }

    private async Task Answer<TRequest>(HttpContext context, Func<TRequest, SignInAnswer> answer)
        where TRequest : class
    {
        try
        {
            TRequest? request =
                await JsonSerializer.DeserializeAsync<TRequest>(context.Request.Body, WireJson.Options, context.RequestAborted);
            if (request is not null)
            {
                await context.Respond(JsonSerializer.Serialize(await Check(request, answer, context.RequestAborted), WireJson.Options));
                return;
            }
        }
        catch (JsonException)
        {
            // Answered below, without repeating a text that may hold a password.
        }

        await context.RespondError(StatusCodes.Status400BadRequest, "The body of the call can't be read.");
    }

    private async Task<SignInAnswer> Check<TRequest>(TRequest request, Func<TRequest, SignInAnswer> answer, CancellationToken cancellation)
    {
        if (request is not SignInRequest { ProviderId: null or AccountService.PasswordProvider })
        {
            return answer(request);
        }

        await _checking.WaitAsync(cancellation);
        try
        {
            return answer(request);
        }
        finally
        {
            _checking.Release();
        }
    }
}
