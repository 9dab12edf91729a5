using HoardQuest.Game.Village.Visits;

namespace HoardQuest.Game.Village.Attack;

/// <summary>Says what an attack has brought.</summary>
public sealed class AttackEndPanel : VisitEndPanel
{
    private const float WayOnWidth = 400;
    private const float WayOnBesideShare = 330;

    public AttackEndPanel() => WaysOn.Add(ShareButton);

    public ShareButton ShareButton { get; } = new();

    /// <summary>Whether the player can share how the attack went.</summary>
    public bool CanShare
    {
        set => (ShareButton.Enabled, CloseButton.Width) = (value, value ? WayOnBesideShare : WayOnWidth);
    }
}
