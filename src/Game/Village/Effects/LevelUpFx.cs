namespace HoardQuest.Game.Village.Effects;

/// <summary>A building has grown.</summary>
public sealed class LevelUpFx : VillageBuildingFx
{
    public override void Play()
    {
    }

    public override void Stop()
    {
    }
}
