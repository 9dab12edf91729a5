/*
 * Plays one throw of the dice for the player, with the rider as its result, over a picture of the
 * arena. The random numbers have a fixed seed, so they repeat on every run.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.App;
using HoardQuest.Game.Duel.Dice;
using HoardQuest.Protocol.Duel;

namespace HoardQuest.Gallery.Duel;

/// <summary>Both dice on their way over the table.</summary>
public sealed class DuelDice : Exhibit
{
    public override double At => 0.8;

    public override void Build(GameSystems systems)
    {
        GameInstaller.InstallLook(systems);
        Node ground = systems.Stage.Permanent.Add(new Picture(new PictureId("duel/arena-noon")) { Anchor = Anchor.Stretch });
        // The Y offset comes to -392.
        ground.Add(new DiceAnimation(new Random(2)) { Anchor = Anchor.Center, Y = 960 - 1352 }).Play(DiceResult.Rider, isRivals: false);
    }
}
