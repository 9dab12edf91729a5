namespace HoardQuest.Game.Village.Effects;

/// <summary>Builders are at work behind their scaffold.</summary>
public sealed class ScaffoldFx : VillageBuildingFx
{
    public override void Play()
    {
    }

    public override void Stop()
    {
    }
}
