using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>The banner across the machine that announces an outcome.</summary>
public sealed class PanelTreeDomesController : Node
{
    private readonly Spinner _rays = Glory.Battle.CreateRays();
    private Emitter? _air;

    public PanelTreeDomesController()
    {
        Place = (0, 490, 1080, 800);
        Enabled = false;
        _rays.Y = 46;
        VFX = new Node { Anchor = Anchor.Stretch, Children = [_rays] };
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

    public void Set(OutcomeMood mood)
    {
        _rays.Color = mood.Glory.Light;
        _air?.Destroy();
        _air = VFX.Add(new Emitter(mood.Air) { Width = Stage.Width, Height = Stage.Height, Position = new Vector2(0, -114) });
        _air.Stream(mood.PerSecond);
    }
}
