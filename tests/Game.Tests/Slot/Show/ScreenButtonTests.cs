/*
 * Plays the whole game through PlayedGame and watches the buttons on the slot machine's skin that
 * lead to other screens. The tests cover when a press moves the player on, when the wheel's button
 * offers an ad break instead, and which button glows once the energy is gone. Each sets up its
 * player first, by service calls or by the newcomer callback, and then reads the outcome from the
 * scene, the button or the screen switcher.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.App;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Monetisation.Ads;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Player;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.ScreenButtons;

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
            // The half second after the click gives a transition or a sound time to begin, so that
            // its absence means something.
            game.Click(button.Find<Button>()!);
            game.Run(0.5);
        }

        Press(wheel);
        Assert.Equal("SlotGame", screens.CurrentSectorName);
        Assert.False(screens.IsInTransition);
        // Reads the last child by its place, so a child added after it to the wheel's node would
        // change what is checked here.
        Assert.Equal((true, 1), (wheel.Find<Button>()!.LooksDisabled, wheel.Children[^1].Alpha));

        game.Click(machine.SpinButtonViewController);
        game.Run(0.5);
        int sounds = 0;
        // Counting starts only once the reels turn, so the sound of the spin button itself is left
        // out.
        game.Container.Resolve<IAudioManager>().PlaySoundEvent += _ => sounds++;
        Press(cards);
        Press(machine.SlotGameSkin.Find<PetButton>()!);
        Assert.Equal((false, null, 0), (screens.IsInTransition, game.See<PetWindow>(), sounds));

        game.Until(() => !game.Container.Resolve<ISlotGameModel>().SpinIsRoll.CurrentValue);
        game.Run(1);
        // Drops whatever was heard while the reels came to rest. Only the press that follows may
        // raise the count.
        sounds = 0;
        Press(cards);
        Assert.True(screens.IsInTransition && sounds > 0);
    });

    [Fact]
    public void While_energy_is_short_a_break_stands_in_the_wheels_place_also_before_the_wheel_opens() => PlayedGame.Play(game =>
    {
        var button = game.Stage.Scene!.World.Find<SlotGameView>()!.SlotGameSkin.AdsButton;
        var player = game.Container.Resolve<IPlayerController>();
        // The threshold of 5 is inclusive: with 6 energy the button is still the locked wheel, and
        // with 5 it becomes an unlocked ad button.
        game.Game.Container.Rebind(new AdsRewardParameters(new() { energyMinimumThresholdForAds = 5, energyMaxShowedADS = 1 }));
        player.SetEnergyValue(6);
        Assert.Equal((AdsButtonType.Wheel, true), (button.ButtonType, button.IsLocked));

        player.SetEnergyValue(5);
        Assert.Equal((AdsButtonType.Ads, false), (button.ButtonType, button.IsLocked));
        game.Click(button.Button);
        game.WaitFor<BreakScreen>();
    });

    /// <summary>
    /// In village 0 the wheel stays dark, and the cards glow only if there is an album. In village
    /// 1 the wheel glows and the cards don't, although the album is there.
    /// </summary>
    [Theory]
    [InlineData(0, false, false, false)]
    [InlineData(0, true, false, true)]
    [InlineData(1, true, true, false)]
    public void Without_energy_only_a_button_calls_behind_which_there_is_something(int village, bool hasAlbum, bool wheelCalls, bool cardsCall) =>
        PlayedGame.Play(
            game =>
            {
                game.SpendLastEnergy();
                game.Run(4);

                var skin = game.Stage.Find<SlotGameView>()!.SlotGameSkin;
                Assert.Equal((wheelCalls, cardsCall), (Glows(skin.AdsButton), Glows(skin.CollectionsButton)));
            },
            newcomer: player =>
            {
                player.State.Village = new(village, [.. Enumerable.Repeat(new BuildingState(5), 5)], ShowedCongrats: true);
                player.State.Cards.Collections = hasAlbum ? new() { [1] = false } : [];
            });

    /// <summary>
    /// Takes the first picture found below the button for its glow, so the order of the pictures in
    /// the skin matters.
    /// </summary>
    private static bool Glows(Node button) => button.Find<Picture>()!.Enabled;
}
