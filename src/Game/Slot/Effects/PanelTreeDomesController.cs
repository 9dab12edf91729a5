using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Village.Visits;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>The banner across the machine that announces an outcome.</summary>
public sealed class PanelTreeDomesController : Node
{
    private const float VictimComes = 0.45f;
    private const float VictimTime = 0.22f;

    private readonly Spinner _rays = Glory.Battle.CreateRays();
    private readonly VillageEnemyUIView _victim = new() { Place = (300, 812, 480, 128), Enabled = false };
    private Emitter? _air;

    public PanelTreeDomesController()
    {
        Place = (0, 490, 1080, 800);
        Enabled = false;
        _rays.Y = 46;
        VFX = new Node { Anchor = Anchor.Stretch, Children = [_rays] };
        Children = [VFX, Icon, _victim];
    }

    /// <summary>The light behind the picture.</summary>
    public Node VFX { get; }

    /// <summary>Where the picture hangs, to fade it alone.</summary>
    public Node Icon { get; } = new() { Anchor = Anchor.Stretch };

    /// <summary>The picture on the banner. Setting it removes the previous one.</summary>
    public Node? IconTexture
    {
        set
        {
            Icon.DestroyChildren();
            if (value is not null)
            {
                Icon.Add(value);
            }
        }
    }

    /// <summary>Shows the victim below the sign: face, name and what this bet can win.</summary>
    public void ShowVictim(IEnemyModel? victim, int bet)
    {
        _victim.Enabled = false;
        if (victim is { Name.CurrentValue.Length: > 0 })
        {
            _victim.UpdateEnemyUI(victim, victim.Coin.CurrentValue * bet);
            _victim.ScaleTo(1, VictimTime, from: 0).SetEase(Ease.BackOut).SetDelay(VictimComes).OwnedBy(_victim);
            _victim.Scale = 0;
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
