/*
 * Checks two ways to get at the player's number by tapping quickly: a view that reveals a copy
 * button, and a helper that copies after a series of clicks. Both write to an in-memory clipboard,
 * which is given to the headless game when it is built. The pauses between clicks are made by
 * running the game's clock.
 */
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Player;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Tests.Foundation.Widgets;

public sealed class UidTests : IDisposable
{
    private readonly MemoryClipboard _clipboard = new();
    private readonly HeadlessGame _game;

    public UidTests() => _game = new HeadlessGame(new Surroundings { Clipboard = _clipboard });

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Three taps 0.1 seconds apart suffice, but with pauses of 0.4 seconds even six do not add up.
    /// </summary>
    [Theory]
    [InlineData(0.1, 2, false)]
    [InlineData(0.1, 3, true)]
    [InlineData(0.4, 6, false)]
    public void Three_quick_taps_show_the_number(double pause, int taps, bool isShown)
    {
        var view = AddView();
        for (int i = 0; i < taps; i++)
        {
            _game.Click(view);
            _game.Run(pause);
        }

        _game.Run(0.5);
        Assert.Equal(Texts.SettingsNumberLabel, view.Find<Label>()!.Key);
        var copy = view.Find<Button>()!;
        Assert.Equal(isShown ? 1 : 0, copy.Parent!.Scale);
        if (!isShown)
        {
            return;
        }

        _game.Click(copy);
        Assert.Equal("player-7", _clipboard.Text);
        // Copying leaves the button in sight; only the click elsewhere below sends it away.
        Assert.Equal(1, copy.Parent.Scale);

        _game.Click(new Vector2(20, 1900));
        _game.Run(0.4);
        Assert.Equal(0, copy.Parent.Scale);
    }

    [Fact]
    public void Fifth_quick_click_copies_the_number()
    {
        var player = new PlayerModel();
        player.Profile.Value = new ProfileModel("Ann", "player-8", null, false);
        _game.Container.Bind<IPlayerModel>().FromInstance(player);
        var helper = _game.Container.Create<CopyUIDHelper>();
        int copies = 0;
        helper.UIDCopiedCallback = () => copies++;

        // The pause of 1.6 seconds breaks the series, so the fourth click counts as the first of a
        // new one and the seventh as its fourth. The next click is the fifth and copies.
        ClickWithPauses(helper, 1.4, 1.4, 1.4, 1.6, 1.4, 1.4, 1.4);
        Assert.Null(_clipboard.Text);
        ClickWithPauses(helper, 1.4);
        Assert.Equal(("player-8", 1), (_clipboard.Text, copies));
        // The series goes on after copying, so the click after 0.1 seconds copies again, while the
        // one after 2 seconds starts anew.
        ClickWithPauses(helper, 0.1, 2);
        Assert.Equal(2, copies);
    }

    /// <summary>
    /// The pause comes before its click, so the first pause also counts from the last click of the
    /// previous call.
    /// </summary>
    private void ClickWithPauses(CopyUIDHelper helper, params double[] pauses)
    {
        foreach (double pause in pauses)
        {
            _game.Run(pause);
            helper.Click();
        }
    }

    private UidView AddView()
    {
        var view = _game.Stage.Permanent.Add(new UidView { UId = "player-7" });
        Assert.False(view.IsOn);
        view.Enabled = true;
        return view;
    }
}
