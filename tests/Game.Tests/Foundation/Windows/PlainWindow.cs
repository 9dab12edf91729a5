/*
 * Supplies window types that change state within the call, so that tests of the window manager can
 * check the order of events without running the clock for a motion.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Tests.Foundation.Windows;

/// <summary>A window without a look. It opens and closes without any motion, and notes what happens to it.</summary>
internal class PlainWindow<T> : WindowExt<T>
{
    /// <summary>
    /// Filled from the container the window is shown with. Without a string bound there it stays
    /// null, and the story says "nobody".
    /// </summary>
    [Inject(Optional = true)] private readonly string? _owner;

    public List<string> Story { get; } = [];

    public override void SetArgs(object?[] args) => Story.Add($"args {string.Join(' ', args)} of {_owner ?? "nobody"}");

    public override void Activate(bool immediately = false)
    {
        Story.Add("activate");
        ActivatableState = ActivatableState.Active;
    }

    public override void Deactivate(bool immediately = false)
    {
        Story.Add("deactivate");
        ActivatableState = ActivatableState.Inactive;
    }

    protected override void Created() => Story.Add("created");

    protected override void Started() => Story.Add("started");
}

/// <summary>
/// Tests register and look up these windows by their type name.
/// </summary>
internal sealed class Chest : PlainWindow<Chest>;

internal sealed class Calendar : PlainWindow<Calendar>;
