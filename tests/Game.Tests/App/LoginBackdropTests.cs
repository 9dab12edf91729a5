/*
 * Adds the login backdrop to a headless game and waits three times for a child node to appear
 * beyond those present at rest and to vanish again, each within 5 seconds.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Game.App;

namespace HoardQuest.Game.Tests.App;

public sealed class LoginBackdropTests
{
    [Fact]
    public void One_piece_of_the_hoard_after_another_comes_down()
    {
        using HeadlessGame game = new();
        var night = game.Stage.Permanent.Add(new LoginBackdrop());
        int atRest = night.Children.Count;
        for (int i = 0; i < 3; i++)
        {
            game.Until(() => night.Children.Count > atRest, 5, "the next meteor");
            game.Until(() => night.Children.Count == atRest, 5, "its end");
        }
    }
}
