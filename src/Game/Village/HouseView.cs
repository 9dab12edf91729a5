using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Village.Effects;
using HoardQuest.Protocol.Village;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.Village;

/// <summary>A building at one of its stages, intact or damaged.</summary>
public sealed class HouseView : ClickListener
{
    /// <summary>The point that a building stands on, in shares of its picture from the lower left.</summary>
    public static readonly Vector2 Foot = new(0.5f, 50f / 480);

    private const float Slimmer = -24;

    // How far a damaged building leans over, for each unit of its height.
    private const float Askew = 0.08f;
    private const float StaggerTime = 0.4f;

    private readonly ReactiveProperty<bool> _buildingIsDestroyed = new();
    private readonly LivingPicture _normal;
    private readonly LivingPicture? _destroyed;
    private readonly BuildingBurnFx? _fire;
    private readonly Leaning? _leaning;
    private readonly PictureId _ruin;
    [Inject] private readonly PictureStore _pictures = null!;

    /// <param name="normal">The intact look.</param>
    /// <param name="destroyed">The damaged look, if there is one.</param>
    /// <param name="hasNoStone">Whether something other than a stone has done the damage.</param>
    public HouseView(PictureId normal, PictureId? destroyed, bool hasNoStone = false)
    {
        (CurrentIcon, _ruin) = (normal, destroyed ?? normal);
        (Anchor, Pivot, IgnoreLockers, TouchMargin) = (Anchor.Stretch, Foot, true, Slimmer);
        Add(_normal = new LivingPicture(normal) { Anchor = Anchor.Stretch });
        if (destroyed is { } ruin)
        {
            _destroyed = new LivingPicture(ruin) { Anchor = Anchor.Stretch, Enabled = false };
            _fire = new BuildingBurnFx(ruin) { HasNoStone = hasNoStone, Anchor = Anchor.Stretch, Enabled = false };
            Add(_leaning = new Leaning(_destroyed, _fire) { Lean = Askew });
        }
    }

    public required HouseBonus Type { get; init; }

    /// <summary>Shown in lists for the present stage.</summary>
    public PictureId CurrentIcon { get; }

    /// <summary>Shown in lists for the next stage.</summary>
    public PictureId? NextIcon { get; init; }

    /// <summary>Its outline as it stands there now.</summary>
    public Silhouette Silhouette =>
        _buildingIsDestroyed.Value ? new(_pictures.Get(_ruin), Size, Askew) : new(_pictures.Get(CurrentIcon), Size);

    /// <summary>Where a stone hits it; null for an empty plot.</summary>
    public Node? HitPoint => _fire?.HitPoint;

    public ReadOnlyReactiveProperty<bool> BuildingIsDestroyed => _buildingIsDestroyed;

    /// <summary>Damages every building in sight.</summary>
    public static void SetAllBuildingDestroyed(Stage stage)
    {
        foreach (var house in stage.FindAll<HouseView>())
        {
            house.SetBuildingDestroyed(true);
        }
    }

    public void SetBuildingDestroyed(bool isDestroyed)
    {
        if (_destroyed is not null)
        {
            (_destroyed.Enabled, _normal.Enabled) = (isDestroyed, !isDestroyed);
        }

        if (isDestroyed)
        {
            _fire?.Play();
        }
        else
        {
            _fire?.Stop();
        }

        _buildingIsDestroyed.Value = isDestroyed;
    }

    /// <summary>The building has been damaged this very moment: it staggers, and stays askew.</summary>
    public void Strike()
    {
        _fire?.Strike();
        if (_leaning is { } building)
        {
            Motions.To(0, Askew, StaggerTime, lean => building.Lean = lean).SetEase(Ease.BackOut).OwnedBy(building);
        }
    }

    protected override void Destroyed() => _buildingIsDestroyed.Dispose();
}
