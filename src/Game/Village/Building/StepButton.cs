using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Building;

/// <summary>
/// The button for a building's next step. Below the building it shows the price alone; on the card of the building it is larger and says
/// what the coins are for.
/// </summary>
public sealed class StepButton : ButtonExt
{
    private const float BelowBuilding = 0.76f;
    private const float WidthOnCard = 352;
    private const float GrowTime = 0.18f;
    private const float PulseTime = 0.8f;
    private const float PriceSize = 48;
    private const float PriceOnCard = 36;

    // The text on a free step is wider than a price.
    private const float PricedWidth = 250;
    private const float FreeWidth = 274;
    private const float Frame = 38;

    // The button is small, so it also takes touches that just miss it. On the card it reaches so far that a second press at its old place,
    // below the building, hits it too.
    private const float Reach = 12;
    private const float ReachOnCard = 40;

    private static readonly Vector2 BelowStars = new(0, -78);
    private static readonly Vector2 ToolBelowBuilding = new(-16, 14);
    private static readonly Vector2 ToolOnCard = new(6, 34);
    private static readonly FontStyle PriceFont = Fonts.SmallButton with { Capitals = true };

    private readonly Label _word;
    private readonly PriceTag _price = new(Pictures.IconCoin, "", PriceSize);
    private readonly Node _cost;
    private readonly bool _isFree;
    private Picture? _tool;
    private long _coins;
    private Motion? _motion;

    /// <param name="color">What kind of step it is.</param>
    /// <param name="word">What the coins are for.</param>
    /// <param name="isFree">Whether the step costs nothing. The button then says so in place of a price.</param>
    public StepButton(ButtonStyle color, TextKey word, bool isFree = false)
        : base(color with { Unit = 0.74f, Disabled = Pictures.ButtonShort })
    {
        (Width, Height, Position, Scale) = (isFree ? FreeWidth : PricedWidth, 94, BelowStars, BelowBuilding);
        _isFree = isFree;
        _cost = isFree ? new Label(Texts.BuildingsFree) { Font = PriceFont, Width = FreeWidth - Frame, Height = 64 } : _price;
        _word = new Label(word) { Font = Fonts.CaptionOnPicture with { Size = 26 }, Width = 212, Height = 34, Y = 14 };
        Face.Children = [_word, _cost];
        Lay(isOnCard: false);
    }

    /// <summary>A tool at the button's left edge, by which the player can tell a repair from other steps.</summary>
    public PictureId Tool
    {
        init
        {
            _tool = Face.Add(new Picture(value) { Size = new Vector2(78, 78) });
            Lay(isOnCard: false);
        }
    }

    private float OnCard => WidthOnCard / Width;

    public void Show(TextKey word, long price, bool canPay)
    {
        _word.SetKey(word);
        _coins = price;
        _price.IsWithinReach = canPay;
        WritePrice();
        SwitchCurrentState(canPay || _isFree || _tool is not null);
    }

    /// <summary>Grows into its place on the card, and pulses there.</summary>
    public void GoTo(Vector2 card)
    {
        Lay(isOnCard: true);
        _motion?.Kill();
        _motion = Motions.Sequence()
            .Append(Motions.To(BelowStars, card, GrowTime, at => Position = at))
            .Join(Motions.To(BelowBuilding, OnCard, GrowTime, scale => Scale = scale))
            .OwnedBy(this)
            .OnComplete(() => _motion = Motions.To(OnCard, OnCard * 1.04f, PulseTime / 2, scale => Scale = scale)
                .SetEase(Ease.SineInOut).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this));
    }

    public void GoBack()
    {
        _motion?.Kill();
        (Position, Scale) = (BelowStars, BelowBuilding);
        Lay(isOnCard: false);
    }

    private void Lay(bool isOnCard)
    {
        _word.Enabled = isOnCard;
        TouchMargin = isOnCard ? ReachOnCard : Reach;
        _cost.Y = isOnCard ? -19 : 0;
        _price.DigitSize = isOnCard ? PriceOnCard : PriceSize;
        _tool?.Position = new Vector2(-Width / 2, 0) + (isOnCard ? ToolOnCard : ToolBelowBuilding);
        WritePrice();
    }

    // The price has all its digits only on the card, where the player pays. Below the building there is no room for them.
    private void WritePrice()
    {
        _price.Price = _word.Enabled ? HousePayment.Format(_coins) : StringFormatHelper.ConvertValueToSuffixedFormat(_coins, 1000, 2);
        _price.Scale = Math.Min(1, (PricedWidth - Frame) / _price.Width);
    }
}
