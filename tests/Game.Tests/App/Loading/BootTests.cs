/*
 * Starts the real game against its test server and follows it from the title through the loaders
 * to the slot machine. Each test begins at the title with a fresh game and then spoils something:
 * answers, tokens, the connection or the time that loading takes. Trouble on the network has to be
 * set before the sign-in that should meet it. Describe reduces a player to one line for
 * comparison, while Find and Press deal with the windows in front.
 */
using System.Globalization;
using System.Net;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.App;
using HoardQuest.Game.App.Loading;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Slot;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Tests.App.Loading;

/// <summary>From the first picture to the slot machine, with all that can happen on the way.</summary>
public sealed class BootTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new instance of this class for each test, so no game is shared
    /// between them.
    /// </summary>
    private PlayedGame Game { get; } = PlayedGame.Open();

    public void Dispose() => Game.Dispose();

    [Fact]
    public void The_next_start_finds_the_same_player()
    {
        Game.SignIn();
        Game.TakeGifts();
        Game.Container.Resolve<IPlayerController>().SetCoinsValue(0);
        string before = Describe();

        Game.StartAgain();
        Game.SignIn();
        Game.Run(2);

        // The line holds the account, the name, the avatar and the energy, so a new guest in place
        // of the old one would show.
        Assert.Equal(before, Describe());
        Assert.Null(Game.Stage.Permanent.Find<LoginScreen>());
        Assert.False(Game.Stage.Touches.IsLocked);
    }

    [Fact]
    public void Way_in_opens_when_the_games_name_has_gone()
    {
        var logo = Game.Stage.Permanent.Find<LogoController>()!;
        var wayIn = Game.Stage.Permanent.Find<LoginScreen>()!.Guest;
        Game.Until(() => !logo.IsOn, what: "the name has gone");
        // The button mustn't be there as soon as the name has gone; it comes a little later.
        Assert.False(wayIn.IsOn);

        Game.Until(() => wayIn.IsOn, what: "the way in opens");
    }

    [Fact]
    public void Sound_of_the_games_name_is_one_of_those_that_can_be_muted()
    {
        int sounds = 0;
        // Listening to the audio manager is the point: a sound played past it wouldn't be counted
        // here, nor could it be muted.
        Game.Container.Resolve<IAudioManager>().PlaySoundEvent += _ => sounds++;
        Game.Run(0.2);
        Assert.Equal(1, sounds);
    }

    [Theory]
    [InlineData(LoginType.Facebook, 2)]
    [InlineData(LoginType.Apple, 1)]
    public void Only_Facebooks_button_has_a_sound_besides_that_of_the_press(LoginType type, int expected)
    {
        var title = Game.Stage.Permanent.Find<LoginScreen>()!;
        // Waits for the full scale as well, so that the title has finished opening before its
        // buttons are changed.
        Game.Until(() => title.Guest is { IsOn: true, Scale: 1 }, what: "the way in opens");
        title.OfferWays(facebook: true, apple: true);
        int sounds = 0;
        // Subscribed just before the click, so that sounds of the opening aren't counted. Apple's
        // button gives the one sound of the press, Facebook's a second.
        Game.Container.Resolve<IAudioManager>().PlaySoundEvent += _ => sounds++;

        Game.Click(type == LoginType.Apple ? title.Apple : title.Facebook);

        Assert.Equal(expected, sounds);
    }

    [Fact]
    public void Neither_bar_nor_buttons_are_seen_on_the_title_as_it_leaves()
    {
        Game.SignIn();
        var title = Game.Stage.Permanent.Find<LoginScreen>()!;
        // The title is still there right after the sign-in, but its bar must already be invisible.
        Assert.Equal(0, title.Find<FillFollower>()!.Alpha);

        Game.Run(0.9);
        Assert.False(title.Guest.IsOn);
    }

    [Theory]
    [InlineData(HttpStatusCode.OK, """{"errorMessage":"The account is disabled"}""")]
    [InlineData(HttpStatusCode.InternalServerError, "")]
    public void Who_isnt_let_in_may_try_again(HttpStatusCode status, string answer)
    {
        // Every request gets this answer, whether a success that carries an error message or a
        // plain failure.
        Game.Network.Trouble = (_, _, _) => Network.Answer(status, answer);
        Game.PressStart();
        Game.Run(3);
        Assert.True(Game.Stage.Permanent.Find<LoginScreen>()!.Guest.IsOn);
        // The title with its open button is the way to try again, so no error window may cover it.
        Assert.Null(Find<ServerErrorWindow>());

        Game.Network.Trouble = null;
        Game.SignIn();
    }

    [Fact]
    public void All_loaders_run_in_their_order()
    {
        Game.SignIn();

        // Takes the order from the log: the second word of each line of the loader queue is the
        // name of a loader.
        string[] loaders =
        [
            .. Game.Game.Systems.Log.Recent.Select(static line => line.Text)
                .Where(static text => text.StartsWith("[DataLoaderQueue]", StringComparison.Ordinal))
                .Select(static text => text.Split(' ')[1]),
        ];
        // The full number is compared with the list of loaders, but the order is pinned just for
        // the first four and the last two. A loader added in between doesn't break the test.
        Assert.Equal(GameLoaders.Types.Count(), loaders.Length);
        Assert.Equal(["ServerUrlDataLoader", "SettingsDataLoader", "HintsDataLoader", "EventsServiceDataLoader"], loaders[..4]);
        Assert.Equal(["PetCameraRenderTextureDataLoader", "AddressablesDataLoader"], loaders[^2..]);
    }

    [Fact]
    public void A_loader_that_fails_twice_is_tried_again_at_the_players_word()
    {
        int failures = 0;
        Game.Game.ToleratesProblems = true;
        // Counts each call to the wheel's settings, including the one that gets through: the first
        // two find 0 and 1 and fail, the third finds 2 and passes. Hence the 3 at the end.
        Game.Network.Trouble = (request, pass, cancellation) =>
            request.RequestUri!.AbsolutePath.EndsWith("settings/wheel", StringComparison.Ordinal) && failures++ < 2
                ? Network.Answer(HttpStatusCode.InternalServerError)
                : pass(request, cancellation);
        Game.PressStart();

        // One window for each failure. The loader goes on when its button is pressed.
        Press<ServerErrorWindow>();
        Press<ServerErrorWindow>();

        Game.AwaitScreens();
        Assert.Equal(3, failures);
        // The first loader's call was made once, so a retry repeats the loader that failed and not
        // the whole queue.
        Assert.Equal(1, Game.Network.Count("anon/serverRoute/1"));
    }

    [Fact]
    public void A_token_that_has_expired_overnight_doesnt_end_the_start()
    {
        int refused = 0;
        // The count goes up for this address alone. The first call is turned away for its token
        // and the second passes, which makes 2 without any press by the player.
        Game.Network.Trouble = (request, pass, cancellation) =>
            request.RequestUri!.AbsolutePath.EndsWith("anon/serverRoute/1", StringComparison.Ordinal) && refused++ == 0
                ? Network.RefuseToken()
                : pass(request, cancellation);

        Game.SignIn();

        Assert.Equal(2, refused);
    }

    [Fact]
    public void A_server_that_goes_during_the_load_and_comes_back_costs_only_time()
    {
        bool isGone = false, isBack = false;
        Game.Network.Trouble = (request, pass, cancellation) =>
        {
            // Once the game model is asked for, the server stays gone for all requests, not just
            // for this one, until isBack is set.
            isGone |= request.RequestUri!.AbsolutePath.EndsWith("guest/gameModel", StringComparison.Ordinal);
            return isGone && !isBack ? Network.Refuse() : pass(request, cancellation);
        };
        Game.PressStart();

        Game.Until(() => Find<InternetDialogueWindow>() is not null, what: "the player is told");
        Game.Run(20);
        isBack = true;

        // Nothing is pressed after the server's return, so the load has to go on by itself.
        Game.AwaitScreens();
    }

    [Fact]
    public void A_load_that_takes_for_ever_is_explained_until_it_ends_after_all()
    {
        Game.Run(3);
        using var watch = Game.Container.Create<LoadingWatch>();
        watch.Begin();

        // The limit lies between 119 and 121 seconds after Begin.
        Game.Run(119);
        Assert.Null(Find<RequestTimeoutWindow>());
        Game.Run(2);
        Assert.NotNull(Find<RequestTimeoutWindow>());

        watch.End();
        Game.Run(1);
        // The end of the load takes the explanation away, although nobody has closed it.
        Assert.Null(Find<RequestTimeoutWindow>());
    }

    [Fact]
    public void Another_player_can_take_over_while_the_game_is_open()
    {
        Game.SignIn();
        Game.TakeGifts();
        string before = Describe();
        // Makes an account for the other player first, so that the switch below has somebody to
        // change to.
        Game.Await(Game.Container.Resolve<CloudAuth>().CreateUser("ann@players.example", "a secret of her own"));

        Game.Await(Game.Container.Create<InGameAccountSwitchDataLoaderStrategy>().Initialize());
        // The new player is met by the starting gift, which has to be taken before the slot
        // machine can be used.
        Game.Press<StartAwardWindow>();
        Game.Run(2);

        Assert.NotEqual(before, Describe());
        var player = Game.Container.Resolve<IPlayerModel>();
        long energy = player.EnergyAmount.CurrentValue;
        Game.Click(Game.Stage.Scene!.World.Find<SlotGameView>()!.SpinButtonViewController);
        Game.Run(10);
        // One spin costs one energy, which shows that the machine works for the new player after
        // the switch.
        Assert.Equal(energy - 1, player.EnergyAmount.CurrentValue);
        string shown = Game.Stage.Scene!.Interface.Find<CoinValue>()!.Find<Label>()!.Text;
        // The label is written with separators between thousands, so they have to be allowed when
        // it is read back.
        Assert.Equal(player.MoneyAmount.CurrentValue, long.Parse(shown, NumberStyles.AllowThousands, CultureInfo.InvariantCulture));
    }

    /// <summary>A value that a retry would only find again must not keep anybody from playing.</summary>
    [Theory]
    [InlineData("guest/gameModel", """{"raidVictimResponse":{"name":"Ann","avatar":"9999"},"attackVictimResponse":{"avatar":"-1"}}""")]
    [InlineData("guest/gameModel", """{"remoteFeaturesResponse":{"Features":{"DebugLogger":{},"TestVillageScene":{"Enabled":"yes"}}}}""")]
    [InlineData("guest/gameModel", """{"remoteFeaturesResponse":null,"tutorialData":null,"analyticsResponse":null}""")]
    [InlineData("guest/gameModel", """{"generateCampaignResponse":null,"wheelResponse":null}""")]
    [InlineData("guest/gameModel", """{"villageResponse":{"village":{"level":900}}}""")]
    [InlineData("guest/campaign/nocitiestoattacksale", """{"sale":null}""")]
    [InlineData("guest/village/notenough", """{"sale":null}""")]
    [InlineData("guest/interactions", """{"interactions":[{"type":77},{"type":1,"avatar":"nobody","leftTime":-5}]}""")]
    [InlineData("guest/sales/active", """{"sales":[{"model":null}]}""")]
    public void A_strange_answer_keeps_nobody_out(string address, string strange)
    {
        // Set before the sign-in, so that the load itself meets the strange answer. The test
        // passes if the player reaches the game and can take the gifts.
        Game.Alter(address, strange);

        Game.SignIn();
        Game.TakeGifts();
    }

    /// <summary>The game goes on behind other windows, but not while the computer sleeps.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(3600)]
    public void An_hour_behind_other_windows_brings_the_energy_of_an_hour(int secondsPerFrame)
    {
        Game.SignIn();
        Game.TakeGifts();
        var player = Game.Container.Resolve<IPlayerModel>();
        // The energy has to be well below its maximum, or an hour's gain would have no room.
        SpendEnergy();
        long left = player.EnergyAmount.CurrentValue;

        Game.Window.Minimise();
        // The hour passes once in 3600 frames of a second and once in a single frame, and must
        // bring the same.
        Game.Pass(TimeSpan.FromHours(1), secondsPerFrame);
        Game.Window.Restore();
        Game.Run(5);

        // One energy for every five minutes makes 12 in an hour.
        Assert.Equal(left + 12, player.EnergyAmount.CurrentValue);
    }

    private void SpendEnergy()
    {
        var rest = Game.Container.Resolve<IRESTService>();
        for (int spin = 0; spin < 14; spin++)
        {
            // The turns go straight to the server, past the slot machine, so the game doesn't
            // learn from them what was spent.
            SlotMachineTurnDebugRequest turn = new() { slotType = SlotType.Coins, multiplier = 3 };
            Game.Await(rest.Post(turn));
        }

        // Fetches the new state, without which the energy read afterwards would be the old one.
        Game.Container.Resolve<ISyncDataManager>().Sync(coins: true, energy: true, energyRestoringTime: true, duelTokens: true);
    }

    private string Describe()
    {
        var player = Game.Container.Resolve<IPlayerModel>();
        var profile = player.Profile.CurrentValue;
        return $"{profile?.Uid} {profile?.Name} {profile?.Avatar} {player.EnergyAmount.CurrentValue}";
    }

    /// <summary>
    /// Looks through the foreground, where the windows are. The title and the logo are found under
    /// Permanent instead.
    /// </summary>
    private T? Find<T>()
        where T : Node => Game.Stage.Foreground.Find<T>();

    private void Press<T>()
        where T : Node
    {
        // Waits up to 120 seconds, as a window may come only after the game has tried again by
        // itself.
        Game.Until(() => Find<T>() is not null, 120, $"{typeof(T).Name} is there");
        Game.Run(1);
        Game.Click(Find<T>()!.Find<Button>()!);
        // Gives the pressed window a moment to react, so that a second call waits for the next
        // window and doesn't find this one.
        Game.Run(0.1);
    }
}
