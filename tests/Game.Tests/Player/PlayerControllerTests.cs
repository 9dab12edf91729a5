/*
 * Runs a real PlayerController on a headless game loop and checks how energy returns, which
 * analytics events a change of energy raises, and what the energy counter displays. The tests
 * share one hand-made player model, settings and recording analytics, all created before the
 * constructor hands them to the controller. The counter tests set the model directly and read the
 * label, without calling the controller.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Tests.Tutorials;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Tests.Player;

/// <summary>How the player's energy comes back, and what is reported about it.</summary>
public sealed class PlayerControllerTests : IDisposable, IAccountManager
{
    /// <summary>
    /// In seconds, as the loop runs them; times 1000 it becomes the millisecond timeout in the
    /// settings.
    /// </summary>
    private const int Minute = 60;

    private readonly HeadlessGame _game = new();
    private readonly PlayerModel _player = new() { MaxEnergy = { Value = 100 } };
    private readonly GameModel _settings = new() { IncreaseEnergyTimeout = Minute * 1000 };
    private readonly TestAnalytics _analytics = new();
    private readonly PlayerController _controller;

    /// <summary>
    /// The test class passes itself as the account manager, so the controller may subscribe to its
    /// events, while a call to one of its methods throws at once.
    /// </summary>
    public PlayerControllerTests() =>
        _controller = new PlayerController(
            _player, _game.Loop, _game.Systems.Log, _analytics, _settings, this,
            new ProjectBuildSettings(_game.Systems.Preferences, new BuildFile()));

    event Action<LoginResult>? IAccountManager.OnLinkFinished
    {
        add { }
        remove { }
    }

    event Action<LoginResult>? IAccountManager.OnLoginFinished
    {
        add { }
        remove { }
    }

    public void Dispose()
    {
        _controller.Dispose();
        _game.Dispose();
    }

    /// <summary>
    /// With a maximum of 100, three steps of 10 lift 50 to 80, and one step lifts 95 only to 100. A
    /// balance of 130 is neither raised nor cut, and a step of 0 leaves 50 as it was.
    /// </summary>
    [Theory]
    [InlineData(50, 10, 3, 80)]
    [InlineData(95, 10, 1, 100)]
    [InlineData(130, 10, 3, 130)]
    [InlineData(50, 0, 3, 50)]
    public void Energy_comes_back_step_by_step_until_the_bar_is_full(long energy, int perStep, int steps, long expected)
    {
        (_player.EnergyAmount.Value, _settings.EnergyRecover) = (energy, perStep);
        // Sets the first step one minute ahead; the later ones follow from the timeout in the
        // settings.
        _controller.UpdateEnergyRestoringTime(_game.Loop.RealTime.GetUtcNow() + TimeSpan.FromSeconds(Minute));

        // The two extra seconds let the last step fall inside the run, yet are too short for
        // another one.
        _game.Run((steps * Minute) + 2);

        Assert.Equal(expected, _player.EnergyAmount.CurrentValue);
        // The countdown goes on as long as the bar isn't full, even in the row where each step
        // brings 0.
        Assert.Equal(expected < 100, _player.RemainingTimeRestoreEnergy.CurrentValue > TimeSpan.Zero);
    }

    /// <summary>
    /// Reaching 0 and leaving 0 each add a second event to the level; 5 to 30 reports the level
    /// alone, and 5 to 5 nothing.
    /// </summary>
    [Theory]
    [InlineData(1, 0, "UserEnergyLevel 0, OBSStartPlayerHasZeroEnergy")]
    [InlineData(0, 30, "UserEnergyLevel 30, OBSFinishPlayerHasZeroEnergy")]
    [InlineData(5, 30, "UserEnergyLevel 30")]
    [InlineData(5, 5, "")]
    public void Running_out_of_energy_is_worth_a_word(long before, long after, string expected)
    {
        _player.EnergyAmount.Value = before;

        _controller.SetEnergyValue(after);

        Assert.Equal(expected, string.Join(", ", _analytics.Events.Select(static told => told.Trim())));
    }

    [Fact]
    public void A_gain_of_energy_is_counted_when_the_bar_has_reached_it()
    {
        _game.Container.Bind<IPlayerModel>().FromInstance(_player);
        var counter = _game.Stage.Permanent.Add(new EnergyValue { Progress = new Picture(Pictures.BarFillGold) });

        _player.EnergyAmount.Value = 58;
        // The label follows the moving bar and rounds down: 57.9 still reads 57, although the
        // balance is already 58.
        _player.DynamicEnergyAmount.Value = 57.9f;
        Assert.Equal("57 / 100", counter.Find<Label>()!.Text);

        _player.DynamicEnergyAmount.Value = 58;
        Assert.Equal("58 / 100", counter.Find<Label>()!.Text);
    }

    [Fact]
    public void Energy_that_comes_back_while_the_bar_still_sinks_is_counted_right()
    {
        _game.Container.Bind<IPlayerModel>().FromInstance(_player);
        _player.EnergyAmount.Value = 10;
        _player.DynamicEnergyAmount.Value = 10;
        var counter = _game.Stage.Permanent.Add(new EnergyValue { Progress = new Picture(Pictures.BarFillGold) });

        // Spends 5, then gains 1 while the bar is still sinking from 9 to 8. When the bar stops at
        // 6 the label has to agree with the balance, with the gain neither lost nor counted twice.
        _player.EnergyAmount.Value = 5;
        _player.DynamicEnergyAmount.Value = 9;
        _player.EnergyAmount.Value = 6;
        _player.DynamicEnergyAmount.Value = 8;
        _player.DynamicEnergyAmount.Value = 6;

        Assert.Equal("6 / 100", counter.Find<Label>()!.Text);
    }

    Task<LoginResult> IAccountManager.Login(LoginType type) => throw new NotSupportedException();

    Task<LoginResult> IAccountManager.Link(LoginType type) => throw new NotSupportedException();

    Task<IProfileModel> IAccountManager.GetProfile(PlayerModelParameters? player) => throw new NotSupportedException();

    Task<IReadOnlyList<IUserProfile>?> IAccountManager.GetFriends() => throw new NotSupportedException();
}
