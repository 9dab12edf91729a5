using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.App;
using HoardQuest.Game.Slot;

namespace HoardQuest.Game.Tests.Slot.Show;

public sealed class ScreenButtonTests
{
    [Fact]
    public void Buttons_lead_away_once_the_reels_stand_and_the_wheel_only_from_later_villages() => PlayedGame.Play(game =>
    {
        var screens = ((MainScene)game.Stage.Scene!).Switcher;
        var machine = game.Stage.Scene!.World.Find<SlotGameView>()!;
        Node wheel = machine.SlotGameSkin.AdsButton, cards = machine.SlotGameSkin.CollectionsButton;
        void Press(Node button)
        {
            game.Click(button.Find<Button>()!);
            game.Run(0.5);
        }

        Press(wheel);
        Assert.Equal("SlotGame", screens.CurrentSectorName);
        Assert.False(screens.IsInTransition);
        Assert.Equal((true, 1), (wheel.Find<Button>()!.LooksDisabled, wheel.Children[^1].Alpha));

        game.Click(machine.SpinButtonViewController);
        Press(cards);
        Assert.False(screens.IsInTransition);

        game.Until(() => !game.Container.Resolve<ISlotGameModel>().SpinIsRoll.CurrentValue);
        Press(cards);
        Assert.True(screens.IsInTransition);
    });
}
