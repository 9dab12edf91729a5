using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Village.Effects;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village;

/// <summary>The plot of a building, with everything that can happen on it.</summary>
public sealed class HouseContainerView : Node
{
    private readonly Node _houses = new() { Anchor = Anchor.Stretch };

    public HouseContainerView(HouseBonus bonus)
    {
        Bonus = bonus;
        Children =
        [
            LevelUpParticles.Light,
            ImprovmentParticles.Crane,
            _houses,
            AttackParticles,
            ImprovmentParticles,
            DestroyedParticles,
            LevelUpParticles,
            AttackPetContainer,
            TargetTransform,
        ];
    }

    public HouseBonus Bonus { get; }

    /// <summary>The building that stands here now.</summary>
    public HouseView? House { get; private set; }

    /// <summary>Whether the next damage shows without an explosion, because a pet strikes and not a stone.</summary>
    public bool MuteAttackExplotion { get; set; }

    /// <summary>The place of a pet that strikes this building.</summary>
    public Node AttackPetContainer { get; } = new() { Anchor = Anchor.At(0.5f, 0.2f) };

    /// <summary>Where a stone hits an empty plot.</summary>
    public Node TargetTransform { get; } = new() { Anchor = Anchor.Bottom, Y = 200 };

    /// <summary>The scaffold of a building that is being built.</summary>
    public ScaffoldFx ImprovmentParticles { get; } = new() { Anchor = Anchor.Stretch };

    /// <summary>The explosion of a building that a stone has hit.</summary>
    public ExplosionFx DestroyedParticles { get; } = new() { Anchor = Anchor.Stretch };

    /// <summary>Marks a building that is worth a shot.</summary>
    public TargetFx AttackParticles { get; } = new() { Anchor = Anchor.Stretch };

    public LevelUpFx LevelUpParticles { get; } = new() { Anchor = Anchor.Stretch };

    /// <summary>Puts a building here, or none, in place of the former one.</summary>
    public void Put(HouseView? house)
    {
        House?.Destroy();
        House = house is null ? null : _houses.Add(house);
    }
}
