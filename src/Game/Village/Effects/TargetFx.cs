namespace HoardQuest.Game.Village.Effects;

/// <summary>A mark on a building that is worth a shot.</summary>
public sealed class TargetFx : VillageBuildingFx
{
    public override void Play()
    {
    }

    public override void Stop()
    {
    }
}
