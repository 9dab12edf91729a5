/*
 * Checks that the clouds overlay closes, opens and holds back touches in a headless game. The
 * constructor installs the clouds, resolves their controller and records its state changes in
 * _states. The tests then call Show and Hide, move the game's time on with Run or Await, and look
 * at the Blocker's switch.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Touch;
using HoardQuest.Game.Foundation.Clouds;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Tests.Foundation;

public sealed class CloudsTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private readonly CloudsOverlayController _clouds;
    private readonly List<ActivatableState> _states = [];

    public CloudsTests()
    {
        CloudsInstaller.Install(_game.Container);
        _clouds = (CloudsOverlayController)_game.Container.Resolve<ICloudsOverlayController>();
        // Subscribed before the first step, so a state change in that step would land in _states
        // and break the exact list of four below.
        _clouds.ActivatableStateChangedEvent += (_, state) => _states.Add(state);
        _game.Step();
    }

    private bool BlocksTouches => _clouds.Find<Blocker>()!.IsOn;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Clouds_close_and_open_and_take_all_touches_meanwhile()
    {
        var closing = _clouds.Show();
        Assert.True(BlocksTouches);
        _game.Run(0.3);
        Assert.False(closing.IsCompleted);
        _game.Await(closing);
        // Clouds that are already closed have nothing to wait for, and this second Show adds no
        // state to the list checked at the end.
        Assert.True(_clouds.Show().IsCompleted);

        var opening = _clouds.Hide();
        _game.Run(0.3);
        Assert.True(BlocksTouches);
        _game.Await(opening);
        Assert.False(BlocksTouches);
        Assert.Equal([ActivatableState.ToActive, ActivatableState.Active, ActivatableState.ToInactive, ActivatableState.Inactive], _states);
    }

    [Fact]
    public void At_once_means_within_the_same_call()
    {
        Assert.True(_clouds.Show(immediately: true).IsCompleted);
        Assert.True(BlocksTouches);
        Assert.True(_clouds.Hide(immediately: true).IsCompleted);
        Assert.False(BlocksTouches);
    }

    [Fact]
    public void Clouds_that_are_still_closing_can_turn_back()
    {
        _ = _clouds.Show();
        // Closing takes more than 0.3 seconds, as the first test shows, so after 0.2 Hide meets it
        // half done.
        _game.Run(0.2);
        _game.Await(_clouds.Hide());

        Assert.False(BlocksTouches);
        Assert.Equal(ActivatableState.Inactive, _clouds.ActivatableState);
    }
}
