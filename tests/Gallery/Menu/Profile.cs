/*
 * Shows the window in which a guest picks a name and a face. Profile is both the scene and the
 * controller that the window's services see: Open binds it beside a player with the chosen Face,
 * shows the window and passes it to the Show hook. ProfileError uses that hook to type and click.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Widgets;
using HoardQuest.Gallery.Foundation;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Menu.Profile;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server.Sprites;

namespace HoardQuest.Gallery.Menu;

/// <summary>A guest chooses a name and a face.</summary>
public class Profile : WindowScene, IGuestProfileController
{
    private static readonly string[] Faces = ["avatar/0", "avatar/5", "avatar/9"];

    protected virtual int Face => 1;

    /// <summary>
    /// Answers false to every choice and stores nothing, so the player's profile stays as Open made
    /// it.
    /// </summary>
    public Task<bool> ChooseProfileData(string name, int avatarId) => Task.FromResult(false);

    protected override void Open(GameSystems systems)
    {
        var container = systems.Container;
        // Face is an index into Faces, so it must be 0 to 2; 1 gives "avatar/5".
        PlayerModel player = new() { Profile = { Value = new ProfileModel("Guest4711", "me", Faces[Face], false) } };
        container.Bind<IPlayerModel>().FromInstance(player);
        container.Bind<IGuestProfileController>().FromInstance(this);
        container.Bind<GuestProfileSettings>().ToSelf();
        Show(Windows.Show(new GuestProfileCorrectionWindow()));
    }

    protected virtual void Show(GuestProfileCorrectionWindow window)
    {
    }
}

/// <summary>A name that isn't allowed, and the last of the faces.</summary>
public sealed class ProfileError : Profile
{
    protected override int Face => 2;

    protected override void Show(GuestProfileCorrectionWindow window)
    {
        var name = window.Find<TextInput>()!;
        name.Prefill("Алёна!");
        // Clicked only after the name is filled in, so that the click acts on that name.
        window.FindAll<Button>().Last(static button => button.Caption is not null).Click();
    }
}
