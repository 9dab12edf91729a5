using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Village.Catapult;
using Microsoft.Xna.Framework;

namespace HoardQuest.Gallery.Village;

/// <summary>The catapult at rest, throwing, rolling back and travelling, and an arrow on its way.</summary>
public sealed class CatapultShot : Exhibit
{
    public override double At => 0.35;

    public override void Build(GameSystems systems)
    {
        Node ground = systems.Stage.Permanent.Add(new Picture(new PictureId("village-2/ground")) { Anchor = Anchor.Stretch });
        ground.Add(new CatapultView { Place = (60, 1500, 320, 320) });
        var thrower = ground.Add(new CatapultView { Place = (620, 1500, 320, 320) });
        var stone = thrower.StoneRootInCatapult.Add(new CatapultStoneView { Lift = 0.5f });
        thrower.PlayAnimation(false, () => stone.MoveTo(new Vector2(200, 900), 45));
        ground.Add(new CatapultView { Place = (60, 1100, 320, 320) }).PlayAnimation(isDefendedByPet: true);
        ground.Add(new CatapultView { Place = (620, 1100, 320, 320) }).StartMoving();
        ground.Add(new ArcherArrowView { Place = (100, 700, 128, 40) }).MoveTo(new Vector2(980, 1220), 45);
    }
}
