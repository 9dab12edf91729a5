using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Village.Visits;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Attack;

/// <summary>Says what an attack has brought.</summary>
public sealed class AttackEndPanel : VisitEndPanel
{
    private const float WayOnWidth = 400;
    private const float WayOnBesideShare = 330;

    public AttackEndPanel() => Buttons.Add(ShareButton);

    public Button ShareButton { get; } = new(Foundation.Look.Buttons.Blue with { Unit = 0.9f }, Texts.CommonShare)
    {
        Size = new Vector2(310, 116), Enabled = false,
    };

    /// <summary>Whether the player can share how the attack went.</summary>
    public bool CanShare
    {
        set => (ShareButton.Enabled, CloseButton.Width) = (value, value ? WayOnBesideShare : WayOnWidth);
    }
}
