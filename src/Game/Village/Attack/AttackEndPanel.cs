using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Village.Visits;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Attack;

/// <summary>Says what an attack has brought.</summary>
public sealed class AttackEndPanel : VisitEndPanel
{
    public AttackEndPanel() => Buttons.Add(ShareButton);

    /// <summary>There only while there is somebody to share with.</summary>
    public Button ShareButton { get; } = new(Foundation.Look.Buttons.Blue, Texts.CommonShare) { Size = new Vector2(330, 132), Enabled = false };
}
