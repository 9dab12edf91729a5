/*
 * Follows a guest who signs in with an account, and checks who he is afterwards and whose village
 * or game was changed. The constructor opens the services with a Browser that answers for the
 * player, and binds the test itself as IGameChoice. Login runs a sign-in to its end; the tests
 * then compare Uid with _guest and read the reported events from _told. Trouble comes from the
 * network, through altered, refused or abandoned calls. PlayElsewhere provides a rival game, and
 * StageOf reads what the server has booked.
 */
using System.Net;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Village;
using ServerPlayer = HoardQuest.Backend.Players.Player;

namespace HoardQuest.Game.Tests.Accounts;

/// <summary>A guest who signs in with an account that they have elsewhere.</summary>
public sealed class LinkingTests : IDisposable, IGameChoice
{
    private readonly Browser _browser = new();
    private readonly PlayedGame _online;
    /// <summary>
    /// Keeps link and login events in one list, so that the tests check their order as well as
    /// their codes.
    /// </summary>
    private readonly List<string> _told = [];
    private readonly IAccountManager _accounts;
    private readonly CloudAuth _auth;
    private readonly string _guest;
    /// <summary>
    /// The player's answer if he is asked which game to keep. A test changes it before the login.
    /// </summary>
    private bool _goesOnThere = true;

    public LinkingTests()
    {
        _online = PlayedGame.OpenServices(browser: _browser);
        // Comes before the account manager is resolved, so that the question reaches this test.
        _online.Container.Rebind<IGameChoice>(this);
        _accounts = _online.Container.Resolve<IAccountManager>();
        _accounts.OnLinkFinished += result => _told.Add($"link {result.ErrorCode}");
        _accounts.OnLoginFinished += result => _told.Add($"login {result.ErrorCode}");
        _auth = _online.Container.Resolve<CloudAuth>();
        _guest = Uid;
    }

    /// <summary>
    /// Read afresh each time, since a sign-in changes it; _guest keeps the id from the start.
    /// </summary>
    private string Uid => _auth.CurrentUser!.Uid;

    public void Dispose() => _online.Dispose();

    Task<bool> IGameChoice.GoesOnThere(GameSummaryResponse here, GameSummaryResponse there)
    {
        // The question makes sense only if both games exist, and it must come while the guest is
        // still signed in: nothing may switch before he has answered.
        Assert.True(here.exists && there.exists && Uid == _guest);
        return Task.FromResult(_goesOnThere);
    }

    [Theory]
    [InlineData(LoginType.Facebook)]
    [InlineData(LoginType.Apple)]
    public void He_takes_his_game_along_to_a_new_account(LoginType type)
    {
        // The spin makes this a game that has been played, so the energy compared below belongs to
        // the guest's progress.
        _online.Await(_online.SendSpin());
        long energy = _online.ReadPlayer().energy;

        Login(type);

        Assert.Equal(["link None", "login None"], _told);
        Assert.DoesNotContain(
            _online.Game.Systems.Log.Recent, static line => line.Text.Contains("fallen silent", StringComparison.Ordinal));
        Assert.NotEqual(_guest, Uid);
        // The request service has to follow the sign-in; otherwise requests would still go out for
        // the guest.
        Assert.Equal(Uid, _online.Rest.UserId.CurrentValue);
        var game = _online.Await(_online.Rest.Get(new GameModelMainRequest()))!;
        Assert.Equal(energy, game.playerModelResponse.playerModel.energy);
        Assert.Contains("Go back to the game.", _browser.LastPage, StringComparison.Ordinal);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void If_there_is_another_game_he_chooses_and_is_asked_once_who_he_is(bool goesOnThere)
    {
        string other = PlayElsewhere();
        // Counted after PlayElsewhere, which visits the browser itself. The login may add just one
        // visit, although it first tries to link and then signs in.
        int visits = _browser.Visits;
        _goesOnThere = goesOnThere;

        Login(LoginType.Facebook);

        Assert.Equal(
            goesOnThere
                ? ["link UserExists", "login None"]
                : ["link LinkingThisAccountIsNotAllowed", "login LinkingThisAccountIsNotAllowed"],
            _told);
        Assert.Equal((goesOnThere ? other : _guest, visits + 1), (Uid, _browser.Visits));
    }

    [Theory]
    [InlineData(Browser.Nobody)]
    [InlineData(null)]
    public void He_stays_who_he_is_if_he_thinks_better_of_it_or_never_looks(string? person)
    {
        _browser.Person = person;

        // With null nobody ever answers in the browser, and the login ends only when the game
        // gives up waiting, hence the long limit.
        _online.Await(_accounts.Login(LoginType.Facebook), seconds: 700);

        Assert.Equal(["link LinkingThisAccountIsNotAllowed", "login LinkingThisAccountIsNotAllowed"], _told);
        Assert.Equal(_guest, Uid);
        Assert.Contains(
            _online.Game.Systems.Log.Recent,
            line => line.Level == LogLevel.Error && line.Text == (person is null ? "Operation was cancelled" : "access_denied"));
    }

    /// <summary>The other account exists by then, but is empty: the player must stay in the guest's account.</summary>
    [Fact]
    public void He_stays_who_he_is_if_his_game_cant_be_moved()
    {
        _online.Alter(to: "account/move", """{"successful":false}""");

        Login(LoginType.Facebook);

        Assert.Equal(["link FailedLinking", "login FailedLinking"], _told);
        Assert.Equal(_guest, Uid);
    }

    [Fact]
    public void Who_never_heard_that_his_game_has_moved_neednt_choose_between_it_and_itself()
    {
        _online.GiveUpFirstCall("account/move", isHeard: true);
        Login(LoginType.Facebook);
        // The server has moved the game, but the answer was lost, so the player is still the guest
        // here.
        Assert.Equal(_guest, Uid);
        // If he were asked now, this answer would keep him the guest. That he ends up in the
        // account shows that the question was never put.
        _goesOnThere = false;

        Login(LoginType.Facebook);

        Assert.NotEqual(_guest, Uid);
    }

    [Fact]
    public void Who_has_signed_out_stays_out_at_the_next_start_also_if_he_never_heard_that_his_game_had_moved()
    {
        _online.GiveUpFirstCall("account/move", isHeard: true);
        Login(LoginType.Facebook);
        // The second login completes the move that the first left open, and the third signs out.
        // Finish, which the next start would call, must then find nothing that leads back to the
        // account.
        Login(LoginType.Facebook);
        Login(LoginType.Guest);

        _online.Await(_online.Container.Resolve<UnfinishedMove>().Finish());

        Assert.Equal(_guest, Uid);
    }

    /// <summary>
    /// If the question about the other account is refused, the game mustn't repeat it with the guest's token: the answer would be about the
    /// guest's own game.
    /// </summary>
    [Fact]
    public void He_stays_who_he_is_if_the_next_start_cant_find_out_where_his_game_is()
    {
        _online.GiveUpFirstCall("account/move", isHeard: false);
        Login(LoginType.Facebook);
        bool isRefused = false;
        _online.Network.Trouble = (request, pass, cancellation) =>
        {
            // Refuses only the first question about the account's game and lets later ones pass,
            // so a repeat would get an answer and could move the player. The final assertion
            // includes isRefused to prove that the question was asked at all.
            bool isFirst = !isRefused && request.RequestUri!.AbsolutePath.EndsWith("account/game", StringComparison.Ordinal);
            isRefused |= isFirst;
            return isFirst ? Network.RefuseToken() : pass(request, cancellation);
        };

        _online.Await(_online.Container.Resolve<UnfinishedMove>().Finish());

        Assert.Equal((true, _guest), (isRefused, Uid));
    }

    [Fact]
    public void He_stays_who_he_is_if_the_sign_in_breaks()
    {
        // Guests sign in at the same path, so the body decides: a request that carries the guest's
        // marker passes, and another gets BadGateway.
        _online.Network.Trouble = (request, pass, cancellation) =>
            request.RequestUri!.AbsolutePath.EndsWith("accounts/signIn", StringComparison.Ordinal)
                && !request.Content!.ReadAsStringAsync(cancellation).GetAwaiter().GetResult()
                    .Contains("guest.hoardquest", StringComparison.Ordinal)
                ? Network.Answer(HttpStatusCode.BadGateway)
                : pass(request, cancellation);

        Assert.Equal(LoginErrorCode.Unexpected, _online.Await(_accounts.Link(LoginType.Facebook)).ErrorCode);

        Assert.Equal(_guest, Uid);
    }

    [Theory]
    [InlineData(false, LoginErrorCode.None)]
    [InlineData(true, LoginErrorCode.UserExists)]
    public void An_account_elsewhere_opens_to_a_second_way_in_that_nobody_else_uses(bool isTaken, LoginErrorCode expected)
    {
        // Signing in with Apple first makes Facebook the second way into the same account.
        Login(LoginType.Apple);
        string apple = Uid;
        if (isTaken)
        {
            PlayElsewhere();
        }

        Assert.Equal(expected, _online.Await(_accounts.Link(LoginType.Facebook)).ErrorCode);

        // Link, unlike Login, doesn't change over to an existing account: the player stays in the
        // Apple account in both cases, and Facebook is added only if it was free.
        Assert.Equal((apple, !isTaken), (Uid, _auth.CurrentUser.IsLinkedWith(AuthProviders.Facebook)));
    }

    /// <summary>
    /// A request that was sent before the player signs in or out reaches the server late, or gets lost and is sent again.
    /// </summary>
    [Theory]
    [InlineData(LoginType.Guest, LoginType.Facebook, "lost")]
    [InlineData(LoginType.Guest, LoginType.Facebook, "refused")]
    [InlineData(LoginType.Guest, LoginType.Facebook, "late")]
    [InlineData(LoginType.Facebook, LoginType.Guest, "lost")]
    [InlineData(LoginType.Facebook, LoginType.Guest, "refused")]
    [InlineData(LoginType.Facebook, LoginType.Guest, "late")]
    public void What_he_builds_on_the_way_is_built_once_and_in_his_village(LoginType before, LoginType after, string trouble)
    {
        Login(before);
        string builder = Uid;
        // Continuations run asynchronously, so SetResult returns to the test instead of carrying
        // on with the held request inside the call.
        TaskCompletionSource signedIn = new(TaskCreationOptions.RunContinuationsAsynchronously);
        _online.Network.Trouble = async (request, pass, cancellation) =>
        {
            // Only upgrades sent before the change of player are held; a repeat after it goes
            // straight through.
            if (!request.RequestUri!.AbsolutePath.Contains("village/upgrade", StringComparison.Ordinal) || signedIn.Task.IsCompleted)
            {
                return await pass(request, cancellation);
            }

            // A lost request is carried out now and its answer thrown away, so the repeat must not
            // build again. A late one reaches the server only after the change, and a refused one
            // doesn't reach it at the first attempt.
            if (trouble == "lost")
            {
                (await pass(request, cancellation)).Dispose();
            }

            // The login has to go on while this request hangs, so time must keep passing in the
            // loop.
            using (_online.Game.Loop.LetTimePass())
            {
                await signedIn.Task;
            }

            return await (trouble == "late" ? pass(request, cancellation) : Network.Refuse());
        };
        var building = _online.Rest.GetAtLast(new VillageUpgradeRequest(HouseBonus.Home));
        // Gives the request time to leave under the old player before the login starts.
        _online.Run(0.1);

        Login(after);
        using var changes = FollowChanges();
        signedIn.SetResult();

        // The game gets the response only if the same player still plays. A guest who has signed in with an account is the same player.
        Assert.Equal(after == LoginType.Facebook, _online.Await(building) is not null);
        // The upgrade belongs to the account in either direction: to the builder if he signs out,
        // and to the new id if the guest signs in. Stage 1 rather than 2 shows that it was built
        // once.
        string account = before == LoginType.Facebook ? builder : Uid;
        Assert.Equal((0, 1), (StageOf(_guest), StageOf(account)));
    }

    /// <summary>The screens mustn't go on with the account's game while the next start opens the guest's.</summary>
    [Fact]
    public void Who_has_signed_out_is_the_guest_also_if_the_line_breaks_right_then()
    {
        Login(LoginType.Facebook);
        _online.RefuseCalls("accounts/refresh");

        Login(LoginType.Guest);

        Assert.Equal(_guest, _online.Booked(static player => player.Uid));
    }

    [Fact]
    public void Who_tries_again_after_him_builds_nothing_with_his_own_coins()
    {
        Login(LoginType.Facebook);
        string account = Uid;
        // The same object is sent twice, so the second call counts as a repeat of the account's
        // request although the guest is signed in by then. It gets an answer, but the stages show
        // that the account's home was built and not the guest's.
        VillageUpgradeRequest request = new(HouseBonus.Home);
        _online.GiveUpFirstCall("village/upgrade", isHeard: false);
        Assert.Null(_online.Await(_online.Rest.Get(request)));

        Login(LoginType.Guest);
        Assert.NotNull(_online.Await(_online.Rest.Get(request)));

        Assert.Equal((0, 1), (StageOf(_guest), StageOf(account)));
    }

    /// <summary>
    /// Drops the result; the tests see the outcome in _told and Uid.
    /// </summary>
    private void Login(LoginType type) => _online.Await(_accounts.Login(type));

    /// <summary>Lets the server send changes to the game, as it does while somebody plays.</summary>
    private IDisposable FollowChanges()
    {
        string path = _online.PlayerDocument;
        var listener = _online.Documents.Listen<SyncPlayerModel>(path, static _ => { });
        // Waits until the listener has been told something, so that no change made after this
        // method returns can be missed. The caller must keep the listener and dispose of it.
        _online.Until(() => _online.Documents.HasTold(path), what: "the game hears of changes");
        return listener;
    }

    /// <summary>How far the home of somebody's village is built; 0 if there is none.</summary>
    private int StageOf(string uid) =>
        _online.Booked(player => ServerPlayer.Find(player.Call, uid)?.State.Village[HouseBonus.Home].Stage ?? 0);

    /// <summary>Gives the account on Facebook a player of its own.</summary>
    private string PlayElsewhere()
    {
        // Signs in through a second door instead of the account manager, so _auth and Uid stay
        // with the guest. The request for the main model goes out with the other account's token
        // and gives that account a game; without it there would be nothing to choose between.
        var container = _online.Container;
        var answer = _online.Await(container.Resolve<BrowserSignIn>().Ask(container.Resolve<SignInProviders>().Facebook))!;
        var door = _auth.OpenAnother();
        _online.Await(door.SignInWith(AuthProviders.Facebook, answer.IdToken, answer.Nonce));
        var client = _online.Rest.CreateRestClient(_online.Await(door.GetToken()));
        Assert.NotNull(_online.Await(_online.Rest.Get(new GameModelMainRequest(), client)));
        return door.CurrentUser!.Uid;
    }
}
