namespace HoardQuest.Game.Village.Effects;

/// <summary>A building is hit: flash, splinters and dust.</summary>
public sealed class ExplosionFx : VillageBuildingFx
{
    public override void Play()
    {
    }

    public override void Stop()
    {
    }
}
