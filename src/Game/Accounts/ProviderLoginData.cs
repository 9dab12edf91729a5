using HoardQuest.Game.Server.Cloud;

namespace HoardQuest.Game.Accounts;

/// <summary>Shows the game's server who the player is. Without an answer, the provider doesn't vouch for anybody.</summary>
public abstract class ProviderLoginData(string provider, ProviderAnswer? answer) : ILoginData
{
    public bool Successful => answer is not null;

    public Task<CloudUser> SignIn(CloudAuth auth) => auth.SignInWith(provider, answer!.IdToken, answer.Nonce);

    public Task<CloudUser> Link(CloudAuth auth) => auth.Link(provider, answer!.IdToken, answer.Nonce);
}

public sealed class FacebookLoginData(ProviderAnswer? answer) : ProviderLoginData(AuthProviders.Facebook, answer);

public sealed class AppleLoginData(ProviderAnswer? answer) : ProviderLoginData(AuthProviders.Apple, answer);
