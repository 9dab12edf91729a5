namespace HoardQuest.Game.Village.Effects;

/// <summary>A damaged building burns.</summary>
public sealed class BuildingBurnFx : VillageBuildingFx
{
    public override void Play()
    {
    }

    public override void Stop()
    {
    }
}
