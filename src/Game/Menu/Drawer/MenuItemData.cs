using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Text;

namespace HoardQuest.Game.Menu.Drawer;

/// <summary>What a way of the menu is for; the groups stand below each other in this order.</summary>
public enum MenuGroup
{
    Places,
    News,
    Help,
}

/// <summary>One of the ways that the menu knows.</summary>
/// <param name="Group">Where it stands.</param>
/// <param name="Icon">How it looks.</param>
/// <param name="Text">What it is called.</param>
/// <param name="OnButtonClick">Goes there.</param>
public sealed record MenuItemData(MenuGroup Group, PictureId Icon, TextKey Text, Func<Task> OnButtonClick)
{
    /// <summary>What opens it, with a number; null once the player has got that far.</summary>
    public (TextKey Text, string Number)? Lock { get; init; }

    public bool IsUnlocked => Lock is null;

    /// <summary>Something waits for him there.</summary>
    public bool HasNews { get; init; }

    /// <summary>It opens before the menu, which stays as it is.</summary>
    public bool KeepsMenuOpen { get; init; }
}
