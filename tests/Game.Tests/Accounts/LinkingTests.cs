using System.Net;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Server.Http;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Tests.Accounts;

/// <summary>A guest who signs in with an account that he has elsewhere.</summary>
public sealed class LinkingTests : IDisposable
{
    private readonly PlayedGame _online = PlayedGame.OpenServices();
    private readonly Elsewhere _elsewhere = new();
    private readonly List<string> _told = [];
    private readonly IAccountManager _accounts;
    private readonly CloudAuth _auth;
    private readonly string _guest;

    public LinkingTests()
    {
        var container = _online.Container;
        container.Rebind<ILoginControllersRepository>(new Doors(container, _elsewhere));
        _accounts = container.Create<AccountManager>();
        _accounts.OnLinkFinished += result => _told.Add($"link {result.ErrorCode}");
        _accounts.OnLoginFinished += result => _told.Add($"login {result.ErrorCode}");
        _auth = container.Resolve<CloudAuth>();
        _guest = _auth.CurrentUser!.Uid;
    }

    private string Uid => _auth.CurrentUser!.Uid;

    public void Dispose() => _online.Dispose();

    [Fact]
    public void He_takes_his_game_along_to_a_new_account()
    {
        _online.Await(_online.SendSpin());
        long energy = _online.ReadPlayer().energy;

        Login(LoginType.Facebook);

        Assert.Equal(["link None", "login None"], _told);
        Assert.DoesNotContain(_online.Game.Systems.Log.Recent, static line => line.Text.Contains("fallen silent", StringComparison.Ordinal));
        Assert.NotEqual(_guest, Uid);
        Assert.Equal(Uid, _online.Rest.UserId.CurrentValue);
        var game = _online.Await(_online.Rest.Get(new GameModelMainRequest()))!;
        Assert.Equal(energy, game.playerModelResponse.playerModel.energy);
    }

    [Fact]
    public void He_goes_on_with_the_other_game_if_there_is_one()
    {
        string other = PlayElsewhere();

        Login(LoginType.Facebook);

        Assert.Equal(["link UserExists", "login None"], _told);
        Assert.Equal(other, Uid);
    }

    [Fact]
    public void He_stays_who_he_is_if_he_thinks_better_of_it()
    {
        _elsewhere.Credential = "";

        Login(LoginType.Facebook);

        Assert.Equal(["link LinkingThisAccountIsNotAllowed", "login LinkingThisAccountIsNotAllowed"], _told);
        Assert.Equal(_guest, Uid);
    }

    /// <summary>The other account is his by then, but empty: he must not find himself there.</summary>
    [Fact]
    public void He_stays_who_he_is_if_his_game_cant_be_moved()
    {
        _online.Network.Trouble = (request, pass, cancellation) =>
            request.RequestUri!.AbsolutePath.EndsWith("account/move", StringComparison.Ordinal)
                ? Network.Answer(HttpStatusCode.OK, """{"successful":false}""")
                : pass(request, cancellation);

        Login(LoginType.Facebook);

        Assert.Equal(["link FailedLinking", "login FailedLinking"], _told);
        Assert.Equal(_guest, Uid);
    }

    [Fact]
    public void He_stays_who_he_is_if_the_other_side_cant_be_reached()
    {
        _online.Network.Trouble = async (request, pass, cancellation) =>
            request.Content is { } content
            && (await content.ReadAsStringAsync(cancellation)).Contains(_elsewhere.Credential, StringComparison.Ordinal)
                ? await Network.Answer(HttpStatusCode.BadGateway)
                : await pass(request, cancellation);

        Assert.Equal(LoginErrorCode.Unexpected, _online.Await(_accounts.Link(LoginType.Facebook)).ErrorCode);

        Assert.Equal(_guest, Uid);
    }

    [Theory]
    [InlineData(false, LoginErrorCode.None)]
    [InlineData(true, LoginErrorCode.UserExists)]
    public void An_account_elsewhere_opens_to_a_second_way_in_that_nobody_else_uses(bool isTaken, LoginErrorCode expected)
    {
        _elsewhere.Provider = AuthProviders.Apple;
        _online.Await(_elsewhere.SignIn(_auth));
        string apple = Uid;
        _elsewhere.Provider = AuthProviders.Facebook;
        if (isTaken)
        {
            using var door = _auth.OpenAnother();
            _online.Await(_elsewhere.SignIn(door));
        }

        Assert.Equal(expected, _online.Await(_accounts.Link(LoginType.Facebook)).ErrorCode);

        Assert.Equal((apple, !isTaken), (Uid, _auth.CurrentUser.IsLinkedWith(AuthProviders.Facebook)));
    }

    private void Login(LoginType type) => _online.Await(_accounts.Login(type));

    /// <summary>Gives the other account a player of its own.</summary>
    private string PlayElsewhere()
    {
        using var door = _auth.OpenAnother();
        _online.Await(_elsewhere.SignIn(door));
        using var client = _online.Rest.CreateRestClient();
        client.SetAuthenticator(new FirestoreAuthenticator(_online.Await(door.GetToken())));
        Assert.NotNull(_online.Await(_online.Rest.Get(new GameModelMainRequest(), client)));
        return door.CurrentUser!.Uid;
    }

    private sealed class Doors(Container container, Elsewhere elsewhere) : ILoginControllersRepository
    {
        public ILoginController Get(LoginType type) => type == LoginType.Guest
            ? container.Resolve<GuestLoginController>()
            : new OtherLoginController(
                container.Resolve<CloudAuth>(), container.Resolve<IRESTService>(), container.Resolve<Log>(), elsewhere);
    }

    /// <summary>What the player shows for his other account.</summary>
    private sealed class Elsewhere : ILoginData
    {
        public string Credential { get; set; } = "a secret that only he knows";

        public string Provider { get; set; } = AuthProviders.Facebook;

        public bool Successful => Credential.Length > 0;

        public Task<CloudUser> SignIn(CloudAuth auth) => auth.SignInWith(Provider, Credential, "Ann", "");

        public Task<CloudUser> Link(CloudAuth auth) => auth.Link(Provider, Credential, "Ann", "");
    }

    private sealed class OtherLoginController(CloudAuth auth, IRESTService restService, Log log, Elsewhere elsewhere)
        : BaseLoginController(auth, restService, log)
    {
        protected override IReadOnlyList<LoginType> SupportedLinkAccountTypes => [LoginType.Guest, LoginType.Apple];

        public override Task<IProfileModel> GetProfile(PlayerModelParameters? player) => throw new NotSupportedException();

        protected override Task<ILoginData> GetCredentials() => Task.FromResult<ILoginData>(elsewhere);
    }
}
