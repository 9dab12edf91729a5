using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>The banner across the machine that announces an outcome.</summary>
public sealed class PanelTreeDomesController : Node
{
    private const float RaysDegreesPerSecond = 15;

    public PanelTreeDomesController()
    {
        Place = (0, 606, 1080, 480);
        Enabled = false;
        VFX = new Node
        {
            Anchor = Anchor.Stretch,
            Children = [new Spinner(Pictures.FxRays) { Width = 1300, Height = 1300, DegreesPerSecond = RaysDegreesPerSecond }],
        };
        Children = [VFX, Icon];
    }

    /// <summary>The light behind the picture.</summary>
    public Node VFX { get; }

    /// <summary>Where the picture hangs, to fade it alone.</summary>
    public Node Icon { get; } = new() { Anchor = Anchor.Stretch };

    /// <summary>What the banner shows; the last picture ends.</summary>
    public Node? IconTexture
    {
        get => Icon.Children.Count > 0 ? Icon.Children[0] : null;
        set
        {
            Icon.DestroyChildren();
            if (value is not null)
            {
                Icon.Add(value);
            }
        }
    }
}
