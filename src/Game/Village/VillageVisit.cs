using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Village;

/// <summary>A while in somebody else's village: it fades in over the game, and goes again however the visit ends.</summary>
public abstract class VillageVisit(Stage stage, GameLoop loop)
{
    private const float FadeTime = 0.4f;

    private static readonly TimeSpan TimeToLook = TimeSpan.FromSeconds(1.4);

    protected async Task Stay(VillageSketch view, Func<Task> play)
    {
        view.FadesAsOne = true;

        // Below the player's balances, which stay in sight.
        stage.Foreground.Insert(1, view);
        try
        {
            await loop.Motions.To(0, 1, FadeTime, alpha => view.Alpha = alpha).OwnedBy(view);
            await play();
            await Task.Delay(TimeToLook, loop.GameTime);
            await loop.Motions.To(1, 0, FadeTime, alpha => view.Alpha = alpha).OwnedBy(view);
        }
        finally
        {
            view.Destroy();
        }
    }
}
