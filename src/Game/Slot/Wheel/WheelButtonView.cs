/*
 * Stacks two buttons in the same place, one for a free turn and one for a paid turn, and passes a
 * press on either to the single Pressed event. The owner picks the face with ShowFace and sets the
 * price separately.
 */
using System.Globalization;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>The button that turns the wheel: a free turn has one face, a turn for energy another.</summary>
public sealed class WheelButtonView : Node
{
    private readonly Button _free;
    private readonly Button _forEnergy;
    /// <summary>
    /// Has no number until ShowPrice is called.
    /// </summary>
    private readonly Label _price = new(Texts.WheelPrice, "") { Font = Fonts.MainButton };

    public WheelButtonView()
    {
        Place = (300, 1330, 480, 150);
        _free = new Button(Sounding(Buttons.Green), Texts.WheelFree) { Anchor = Anchor.Stretch, Pressed = Press };
        _forEnergy = new Button(
            Sounding(Buttons.Purple),
            new Row { Spacing = 18, Children = [_price, new Picture(Pictures.IconEnergy) { Size = new(84, 84) }] })
        {
            Anchor = Anchor.Stretch,
            Pressed = Press,
        };
        Children = [_free, _forEnergy];
    }

    public event Action? Pressed;

    /// <summary>
    /// Enables one face and disables the other, so they can't both take a press.
    /// </summary>
    public void ShowFace(bool isFree) => (_free.Enabled, _forEnergy.Enabled) = (isFree, !isFree);

    public void ShowPrice(long energy) => _price.SetKey(Texts.WheelPrice, string.Create(CultureInfo.InvariantCulture, $" {energy}"));

    /// <summary>
    /// The sound is set on a copy made by the with expression.
    /// </summary>
    private static ButtonStyle Sounding(ButtonStyle style) => style.Large() with { Sound = Sounds.WheelButtonClick.Id() };

    private void Press() => Pressed?.Invoke();
}
