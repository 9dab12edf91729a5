using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Text;

namespace HoardQuest.Game.Menu.Drawer;

/// <summary>One of the ways that the menu knows.</summary>
/// <param name="Icon">How it looks.</param>
/// <param name="Text">What it is called.</param>
/// <param name="OnButtonClick">Goes there.</param>
public sealed record MenuItemData(PictureId Icon, TextKey Text, Func<Task> OnButtonClick)
{
    /// <summary>The player has got that far.</summary>
    public bool IsUnlocked { get; init; } = true;

    /// <summary>Something waits for him there.</summary>
    public bool HasNews { get; init; }

    /// <summary>It opens before the menu, which stays as it is.</summary>
    public bool KeepsMenuOpen { get; init; }
}
