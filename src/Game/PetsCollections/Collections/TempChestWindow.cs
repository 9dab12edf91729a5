using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Motion;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>Shows the chest that the player has found, before it opens.</summary>
public sealed class TempChestWindow() : SpotlightWindow<TempChestWindow>(ChestWindow.ChestHeight)
{
    public const string ID = nameof(TempChestWindow);

    private const float AnimationTimeFirst = 0.5f;
    private const float TimeToLook = 1;

    private Figure? _chest;

    /// <summary>The player has seen the chest.</summary>
    public event Action? OnShowingEndEvent;

    /// <param name="args">The chest's number.</param>
    public override void SetArgs(object?[] args)
    {
        _chest = ChestWindow.FindChest((int)args[0]!);
        if (_chest is not null)
        {
            Add(_chest).Scale = 0;
        }
    }

    protected override void Begin()
    {
        var sequence = Motions.Sequence().OwnedBy(this);
        if (_chest is not null)
        {
            sequence.Append(Pop(_chest, AnimationTimeFirst)).Call(() => _chest.Player.Play("shake"));
        }

        sequence.Wait(TimeToLook).Call(() => OnShowingEndEvent?.Invoke()).Wait(TimeToLook).Call(() => Close());
    }
}
