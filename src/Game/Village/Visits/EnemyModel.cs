using HoardQuest.Engine.Drawing;
using HoardQuest.Game.Foundation.Async;
using R3;

namespace HoardQuest.Game.Village.Visits;

/// <summary>Another player, as shown on the screens.</summary>
public interface IEnemyModel
{
    /// <summary>Shortened to fit.</summary>
    ReadOnlyReactiveProperty<string> Name { get; }

    ReadOnlyReactiveProperty<PictureId?> Icon { get; }

    /// <summary>The coins to be had from this player.</summary>
    ReadOnlyReactiveProperty<long> Coin { get; }
}

public class EnemyModel : IEnemyModel
{
    public ReactiveProperty<string> Name { get; } = new AlwaysNotifying<string>("");

    public ReactiveProperty<PictureId?> Icon { get; } = new AlwaysNotifying<PictureId?>(null);

    public ReactiveProperty<long> Coin { get; } = new AlwaysNotifying<long>(0);

    ReadOnlyReactiveProperty<string> IEnemyModel.Name => Name;

    ReadOnlyReactiveProperty<PictureId?> IEnemyModel.Icon => Icon;

    ReadOnlyReactiveProperty<long> IEnemyModel.Coin => Coin;
}

/// <summary>The player whom the next raid visits.</summary>
public sealed class RaidEnemyModel : EnemyModel;

/// <summary>The player whom the next attack hits.</summary>
public sealed class AttackEnemyModel : EnemyModel;
