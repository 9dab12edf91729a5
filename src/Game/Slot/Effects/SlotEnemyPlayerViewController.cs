using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>
/// The player whom the next raid would visit, and what the present bet multiplies the loot by. Hidden until that player is known.
/// </summary>
public sealed class SlotEnemyPlayerViewController : Node
{
    private const int NameLength = 8;

    private readonly Label _name = new("") { Font = Fonts.Heading, FontSize = 38, Align = TextAlign.Left, Place = (168, 12, 230, 50) };
    private readonly Picture _icon = new(Pictures.AvatarUnknown) { Place = (10, -8, 140, 140), IsRound = true };
    private readonly Label _coins = new("") { Font = Fonts.Sum, FontSize = 38, Align = TextAlign.Left, Place = (216, 62, 182, 50) };
    private readonly Picture _backImageForWinCount = new(Pictures.ButtonPurple)
    {
        Place = (406, 20, 130, 84), Unit = 0.6f, Enabled = false,
    };

    private readonly Label _winFactor = new("") { Font = Fonts.Counter, FontSize = 46, Place = (414, 22, 114, 66), Enabled = false };

    public SlotEnemyPlayerViewController()
    {
        Place = (262, 176, 556, 128);
        Enabled = false;
        Children =
        [
            new Picture(Pictures.WindowRow) { Anchor = Anchor.Stretch },
            _icon,
            _name,
            new Picture(Pictures.IconCoin) { Place = (162, 64, 46, 46) },
            _coins,
            _backImageForWinCount,
            _winFactor,
        ];
    }

    /// <param name="name">Cut if it is long.</param>
    /// <param name="icon">Without one the last face stays.</param>
    /// <param name="coins">What there is to be dug up.</param>
    public void SetEnemyPlayerData(string name, PictureId? icon, long coins)
    {
        Enabled = name.Length > 0;
        _name.Text = name.CutNameToSize(NameLength);
        _icon.Id = icon ?? _icon.Id;
        _coins.Text = StringFormatHelper.ConvertValueToThousedFormat(coins);
    }

    public void SetWinFactor(int value)
    {
        _backImageForWinCount.Enabled = _winFactor.Enabled = value > 0;
        if (value > 0)
        {
            _winFactor.SetKey(Texts.SlotEnemyWinfactor, value);
        }
    }
}
