namespace HoardQuest.Game.Slot.Wheel;

/// <summary>Runs the wheel of fortune.</summary>
public interface IWheelController
{
    /// <summary>After a free turn the wheel becomes the one that costs energy and pays more.</summary>
    Task ChangeToElite();
}
