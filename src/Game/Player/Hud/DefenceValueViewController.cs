using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Player.Hud;

/// <summary>The row of shields that stand before the player's village, and the places for more.</summary>
public sealed class DefenceValueViewController : Node
{
    /// <summary>The most shields that a village can hold.</summary>
    public const int Most = 3;

    private const float Step = 86;
    private const float IconSize = 84;

    private readonly Picture[] _icons;

    public DefenceValueViewController()
    {
        _icons = [.. Enumerable.Range(0, Most).Select(place =>
            new Picture(Pictures.HudShieldEmpty) { Place = (place * Step, 0, IconSize, IconSize) })];
        (Width, Height) = ((Step * (Most - 1)) + IconSize, IconSize);
        Children = _icons;
    }

    /// <summary>Where a new shield flies to.</summary>
    public Node LastShield => Array.Find(_icons, static icon => icon.Id == Pictures.HudShieldEmpty) ?? _icons[^1];

    public void SetNewValueOfFields(int count)
    {
        for (int place = 0; place < Most; place++)
        {
            var look = place < count ? Pictures.HudShield : Pictures.HudShieldEmpty;
            if (_icons[place].Id != look)
            {
                _icons[place].Id = look;
                _icons[place].Pop();
            }
        }
    }
}
