/*
 * Checks the rule for a guest's name and plays one rename from the opened window to a restart of
 * the game. The theory calls GuestName.IsAllowed on its own. The second test goes through a
 * refused name, an unsuccessful answer and a success, and depends on that order, because text
 * typed in one step is still in the field at the next.
 */
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Menu.Profile;
using HoardQuest.Game.Player;
using HoardQuest.Protocol.Accounts;

namespace HoardQuest.Game.Tests.Menu;

public sealed class ProfileTests
{
    /// <summary>
    /// Seventeen letters are too many, and "Алёна" falls to its ё alone, since "Мария" shows that
    /// Cyrillic is allowed.
    /// </summary>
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
        Assert.Equal(guest, window.Find<TextInput>()!.Text);

        // The space makes the name invalid, so confirming empties the field and sends no request.
        game.Game.Type("Ann Lee");
        game.Press(Texts.ProfileConfirm);
        Assert.Equal("", window.Find<TextInput>()!.Text);
        Assert.Equal((0, guest), (game.Network.Count("profile/change"), Name()));
        var error = window.FindAll<Label>().Single(static label => label.Key == Texts.ProfileNameErrorText);
        // Typing again doesn't take the error away: it is still visible after three seconds and
        // gone after five and a half.
        game.Game.Type("А");
        game.Run(3);
        Assert.InRange(error.Alpha, 0.75f, 1);
        game.Run(2.5);
        Assert.Equal(0, error.Alpha);

        game.Alter(to: "profile/change", """{"successful":false}""");
        game.Game.Click(window.FindAll<Picture>().First(static picture => picture.IsOn && picture.Id == Pictures.IconArrow));
        // Completes the "А" typed above; the profile ends up with "Алена", so the ё has become е
        // on the way.
        game.Game.Type("лёна");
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
}
