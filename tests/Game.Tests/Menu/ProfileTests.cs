using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Menu.Profile;
using HoardQuest.Game.Player;
using HoardQuest.Protocol.Accounts;

namespace HoardQuest.Game.Tests.Menu;

public sealed class ProfileTests
{
    [Theory]
    [InlineData("Ann2024", true)]
    [InlineData("Мария", true)]
    [InlineData("x", true)]
    [InlineData("", false)]
    [InlineData("Ann Lee", false)]
    [InlineData("Ann!", false)]
    [InlineData("Алёна", false)]
    [InlineData("Ann\n", false)]
    [InlineData("Abcdefghijklmnopq", false)]
    public void Names_are_letters_and_digits(string name, bool isAllowed) => Assert.Equal(isAllowed, GuestName.IsAllowed(name));

    [Fact]
    public void A_guest_chooses_name_and_face_and_keeps_them() => PlayedGame.Play(game =>
    {
        string Name() => game.Container.Resolve<IPlayerModel>().Profile.CurrentValue!.Name;
        string guest = Name();
        var window = game.Container.Resolve<IWindowManager>().Show(new GuestProfileCorrectionWindow());
        game.Until(() => window.IsActive);

        game.Game.Type("Ann-Lee");
        game.Press(Texts.ProfileConfirm);
        Assert.Equal("", window.Find<TextInput>()!.Text);
        Assert.Equal((0, guest), (game.Network.Count("profile/change"), Name()));

        game.Alter(to: "profile/change", """{"successful":false}""");
        game.Game.Click(window.FindAll<Picture>().First(static picture => picture.IsOn && picture.Id == Pictures.IconArrow));
        game.Game.Type("Алёна");
        game.Press(Texts.ProfileConfirm);
        game.Run(3);
        Assert.Equal((true, guest), (window.Exists, Name()));

        game.MendNetwork();
        game.Press(Texts.ProfileConfirm);
        game.Until(() => !window.Exists, what: "the server has heard of it");
        Assert.Equal("Алена", Name());

        game.StartAgain();
        game.Enter();
        Assert.Equal("Алена", Name());
    });

    [Theory]
    [InlineData("Guest042", "Гость042")]
    [InlineData("Guesthouse", "Guesthouse")]
    public void Who_has_no_name_yet_is_offered_one_in_his_language(string name, string offered) => PlayedGame.Play(game =>
    {
        game.Container.Resolve<ILocaleService>().SetLanguage(Language.Russian);
        var player = game.Container.Resolve<IPlayerController>();
        player.SetProfile(new ProfileModel(name, "me", null, false));
        var window = game.Container.Resolve<IWindowManager>().Show(new GuestProfileCorrectionWindow());
        game.Until(() => window.IsActive);
        Assert.Equal(offered, window.Find<TextInput>()!.Text);

        game.Press(Texts.ProfileConfirm);
        game.Until(() => !window.Exists, what: "the server has taken the name");
        Assert.Equal(offered, player.Model.Profile.CurrentValue!.Name);
    });
}
