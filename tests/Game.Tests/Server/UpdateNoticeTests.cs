/*
 * Checks the two faces of the update notice, the large Panel and the small Badge, against what the
 * server announces. Announce puts a new value into the fake Server, and Show then builds the
 * controller and runs one second, so the first announcement is there before the controller looks.
 * Later announcements reach it through the same reactive property. Panel and Badge search the
 * stage anew at each use and need Show to have run.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Text;
using HoardQuest.Game.App;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.UpdateNotice;
using HoardQuest.Protocol.Server;
using R3;

namespace HoardQuest.Game.Tests.Server;

/// <summary>What the slot screen says of an update that is coming.</summary>
public sealed class UpdateNoticeTests : IDisposable
{
    private const int Hour = 3_600_000;

    private readonly HeadlessGame _game = new();
    private readonly Server _server = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The limit belongs to the locked side: 3,600,000 ms locks and 3,600,001 does not. Two seconds
    /// pass in both cases, so the announced figure decides here and not the time left on the local
    /// countdown.
    /// </summary>
    [Theory]
    [InlineData(Hour, true)]
    [InlineData(Hour + 1, false)]
    public void The_last_hour_leaves_no_way_to_overlook_it(int time, bool isLocked)
    {
        Announce(time);
        var notice = Show();

        notice.HidePanel();
        _game.Run(1);

        Assert.Equal((isLocked, !isLocked), (Panel.Enabled, Badge.Enabled));
        Assert.Equal(!isLocked, Panel.CloseButton.Enabled);
    }

    [Fact]
    public void The_message_comes_back_at_a_touch_when_the_hour_strikes_and_goes_when_the_update_is_called_off()
    {
        Announce(2 * Hour);
        Show();
        _game.Click(Panel.CloseButton);
        _game.Run(1);
        _game.Click(Badge.OpenButton);
        _game.Run(1);
        Assert.True(Panel is { Enabled: true, IsHidden: false });

        _game.Click(Panel.CloseButton);
        _game.Run(1);
        // Exactly an hour is enough to bring back a panel the player has closed, and the badge
        // gives way to it.
        Announce(Hour);
        _game.Run(1);
        Assert.Equal((true, false), (Panel.Enabled, Badge.Enabled));

        // The time still lies within the last hour, but turnedOnNotification is left false, and
        // that alone takes both away.
        _server.LastData.Value = new() { untilNewVersionTimeMillis = Hour };
        _game.Run(1);
        Assert.Equal((false, false), (Panel.Enabled, Badge.Enabled));
    }

    [Fact]
    public void An_answer_that_comes_while_the_player_closes_the_message_doesnt_bring_it_back()
    {
        Announce(2 * Hour);
        Show();
        _game.Click(Panel.CloseButton);
        // A tenth of a second leaves the panel still closing when the next answer arrives. That
        // answer is over an hour, so it gives no reason to lock.
        _game.Run(0.1);

        Announce((2 * Hour) - 1);
        _game.Run(1);

        Assert.Equal((false, true), (Panel.Enabled, Badge.Enabled));
    }

    [Fact]
    public void The_time_runs_down_second_by_second()
    {
        Announce(3500);
        Show();
        // More than one label may carry this key, and the last is the one that counts down.
        var time = Panel.FindAll<Label>().Last(static label => label.Key == Texts.UpdateTimerLabel);
        Assert.Equal("Update in: 00:00:03", time.Text);

        // With the second in Show, 3.1 seconds have passed, which uses up the three whole seconds
        // of 3500 ms.
        _game.Run(2.1);
        Assert.Equal("Update in: 00:00:00", time.Text);

        _game.Run(1);
        Assert.False(time.Enabled);
        Assert.Equal(Texts.UpdateSoonLabel, Badge.Find<Label>()!.Key);
    }

    [Fact]
    public void It_names_the_time_on_the_players_own_clock()
    {
        // Built with the offset of the machine that runs the test, so 15:30 is expected in
        // whatever time zone that is. The text takes its time from timestamp, not from the
        // milliseconds left.
        DateTimeOffset update = new(2027, 1, 15, 15, 30, 0, TimeProvider.System.LocalTimeZone.GetUtcOffset(new DateTime(2027, 1, 15)));
        _server.LastData.Value = new()
        {
            turnedOnNotification = true, untilNewVersionTimeMillis = Hour,
            message = "On {0}!", timestamp = update.ToUnixTimeMilliseconds(),
        };
        Show();

        Assert.Contains(Panel.FindAll<Label>(), static label => label.Text == "On 15-Jan 15:30!");
    }

    private UpdateInfoMessagePanelView Panel => _game.Stage.Find<UpdateInfoMessagePanelView>()!;

    private UpdateInfoMessageTimerView Badge => _game.Stage.Find<UpdateInfoMessageTimerView>()!;

    private UpdateInfoMessageController Show()
    {
        GameInstaller.InstallLook(_game.Systems);
        _game.Container.Bind<IServerDataManager>().FromInstance(_server);
        var notice = _game.Stage.Permanent.Add(new UpdateInfoMessageController());
        notice.Initialize();
        _game.Run(1);
        return notice;
    }

    private void Announce(int time) => _server.LastData.Value = new() { turnedOnNotification = true, untilNewVersionTimeMillis = time };

    private sealed class Server : IServerDataManager
    {
        public ReactiveProperty<ServerDataModel?> LastData { get; } = new(null);

        /// <summary>
        /// The controller sees a read-only property, while the tests write to the public one.
        /// </summary>
        ReadOnlyReactiveProperty<ServerDataModel?> IServerDataManager.LastData => LastData;

        public void Initialize()
        {
        }
    }
}
