/*
 * Checks that TokenPage.Complete uses the server's own client id and secret for a sign-in by
 * authorization code: the grant type and client_id sent by the caller are overridden, and the
 * scope is dropped.
 */
using HoardQuest.Backend.Accounts;
using Microsoft.AspNetCore.Http;

namespace HoardQuest.Backend.Tests.Accounts;

public sealed class TokenPageTests
{
    [Fact]
    public void The_secret_goes_with_a_players_sign_in_alone()
    {
        FormCollection question = new(new()
        {
            ["grant_type"] = "client_credentials", ["client_id"] = "other", ["scope"] = "all",
            ["code"] = "c", ["code_verifier"] = "v", ["redirect_uri"] = "r",
        });

        var asked = TokenPage.Complete(question, "game", "secret");

        Dictionary<string, string> expected = new()
        {
            ["grant_type"] = "authorization_code", ["client_id"] = "game", ["client_secret"] = "secret",
            ["code"] = "c", ["code_verifier"] = "v", ["redirect_uri"] = "r",
        };
        // Strict comparison also fails on surplus entries, such as a scope that slipped through.
        Assert.Equivalent(expected, asked, strict: true);
    }
}
