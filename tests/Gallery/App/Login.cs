using HoardQuest.Engine.Hosting;
using HoardQuest.Game.App;

namespace HoardQuest.Gallery.App;

/// <summary>The picture that the game begins with.</summary>
public sealed class Login : Exhibit
{
    public override double At => 2.1;

    public override void Build(GameSystems systems) => systems.Stage.Permanent.Add(new LoginBackdrop()).ShowLogo();
}
