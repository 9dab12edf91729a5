using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Text;

namespace HoardQuest.Game.Menu.Drawer;

/// <summary>What an entry of the menu is for; the groups stand below each other in this order.</summary>
public enum MenuGroup
{
    Places,
    News,
    Help,
}

/// <summary>An entry of the menu.</summary>
/// <param name="Group">Where it stands.</param>
/// <param name="Icon">How it looks.</param>
/// <param name="Text">What it is called.</param>
/// <param name="OnButtonClick">What happens when the player chooses it.</param>
public sealed record MenuItemData(MenuGroup Group, PictureId Icon, TextKey Text, Action OnButtonClick)
{
    /// <summary>Whether something waits there for the player.</summary>
    public bool HasNews { get; init; }

    /// <summary>Whether the menu stays open below what the entry opens.</summary>
    public bool KeepsMenuOpen { get; init; }
}
