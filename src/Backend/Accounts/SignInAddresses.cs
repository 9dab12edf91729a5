using System.Text.Json;
using HoardQuest.Backend.Calls;

namespace HoardQuest.Backend.Accounts;

/// <summary>Where clients get their ID tokens, and add another way to sign in to their account.</summary>
internal sealed class SignInAddresses(AccountService accounts)
{
    // Checking a password is slow on purpose. Only a few are checked at once, so that many guesses don't slow down the game for others.
    private readonly SemaphoreSlim _checking = new(Math.Max(1, Environment.ProcessorCount / 4));

    // Creating a guest takes as long. It has a limit of its own, so that many new players don't keep known ones from signing in.
    private readonly SemaphoreSlim _creating = new(Math.Max(1, Environment.ProcessorCount / 4));

    // Passwords for the same account are checked one after the other, so that many guesses at it don't hold up other players.
    private readonly Lines _accountLines = new();

    // A game signs its guest in at each start. A password that has been right before is checked quickly and doesn't wait behind guesses.
    // These sign-ins run one at a time, so that many at once don't take the threads that all other calls need.
    private readonly SemaphoreSlim _known = new(1);

    public void Map(IEndpointRouteBuilder routes)
    {
        routes.MapPost("/accounts/create", Create);
        routes.MapPost("/accounts/signIn", SignIn);
        routes.MapPost("/accounts/refresh", Refresh);
        routes.MapPost("/accounts/link", Link);
    }

    private Task Create(HttpContext context) =>
        Answer<SignInRequest>(context, request =>
            _creating.InTurn(() => Task.FromResult(accounts.Create(request)), context.RequestAborted));

    private Task SignIn(HttpContext context) => Answer<SignInRequest>(context, request => SignIn(request, context.RequestAborted));

    private Task Refresh(HttpContext context) =>
        Answer<RefreshRequest>(context, request => Task.FromResult(accounts.Refresh(request.RefreshToken)));

    // Not one of the game's calls: those are transactions, which must not wait, and the provider's keys may have to be fetched.
    private Task Link(HttpContext context)
    {
        var caller = accounts.Read(context.Request.Headers.Authorization);
        return caller.Uid is { } uid ? Answer<SignInRequest>(context, request => accounts.Link(uid, request)) : context.RefuseToken(caller);
    }

    private async Task Answer<TRequest>(HttpContext context, Func<TRequest, Task<SignInAnswer>> answer)
        where TRequest : class
    {
        // Only browsers send an Origin. Any page that is open in one could otherwise join, and then play, in the player's own game.
        if (context.Request.Headers.Origin.Count > 0)
        {
            await context.RespondError(StatusCodes.Status403Forbidden, "Web pages can't sign in here.");
            return;
        }

        try
        {
            var request = await WireJson.Read<TRequest>(context.Request.Body, context.RequestAborted);
            if (request is not null)
            {
                await context.Respond(WireJson.Write(await answer(request)));
                return;
            }
        }
        catch (JsonException)
        {
            // Answered below, without repeating a text that may hold a password.
        }

        await context.RespondError(StatusCodes.Status400BadRequest, "The body of the call can't be read.");
    }

    private async Task<SignInAnswer> SignIn(SignInRequest request, CancellationToken cancellation)
    {
        if (request.ProviderId is not (null or AccountService.PasswordProvider))
        {
            return await accounts.SignIn(request);
        }

        if (accounts.Remembers(request))
        {
            return await _known.InTurn(() => accounts.SignIn(request), cancellation);
        }

        return await _accountLines.InTurn(
            request.Email?.Trim() ?? "", () => _checking.InTurn(() => accounts.SignIn(request), cancellation), cancellation);
    }
}
