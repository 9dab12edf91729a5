namespace HoardQuest.Gallery.Slot;

/// <summary>The machine in a later camp on the road.</summary>
public abstract class SlotCamp(int villageLevel) : SlotScene
{
    protected override void Show() => View.Backdrop.VillageLevel = villageLevel;
}

public sealed class SlotCampJungle() : SlotCamp(5);

public sealed class SlotCampBlossom() : SlotCamp(10);

public sealed class SlotCampSnow() : SlotCamp(15);
