using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Rewards;

/// <summary>
/// One thing that the player gets, and how much of it, on a plate of any size.
/// Several stand in a <see cref="Row"/> or a <see cref="Grid"/>.
/// </summary>
public sealed class RewardItemView : Node
{
    /// <summary>The longest amounts shown with all their digits: on a wide plate, on a narrow one, and where amounts are short.</summary>
    private const long LongestAmount = 999_999_999, LongestShortAmount = 999_999, LongestExactAmount = 999;

    private const float CountTime = 0.75f;

    private readonly Label _amount;
    private readonly long _sum;
    private readonly long _longest;
    private readonly string _sign = "";

    /// <param name="reward">What the player gets.</param>
    /// <param name="width">At least 190, so that the amount can be read.</param>
    /// <param name="height">At least 200, so that the picture can be seen.</param>
    /// <param name="picture">Shown in place of the usual one, such as a heap that grows with the amount.</param>
    /// <param name="isShort">Writes 60M in place of all digits.</param>
    public RewardItemView(RewardItem reward, float width = 250, float height = 238, PictureId? picture = null, bool isShort = false)
    {
        (Width, Height) = (width, height);

        // As the art guide measures goods: small plates have a thinner frame.
        float unit = width < 250 ? 0.8f : width < 280 ? 0.9f : 1;
        float size = Math.Min(0.84f * width, height - (66 * unit)), foot = height - (96 * unit) + (0.07f * size);
        Children =
        [
            new Picture(Pictures.WindowGoods) { Anchor = Anchor.Stretch, Unit = unit },
            new Picture(picture ?? PictureOf(reward.Type)) { Place = ((width - size) / 2, foot - size, size, size) },
            _amount = new Label("")
            {
                Font = Fonts.Heading, FontSize = 54 * unit,
                Place = (42 * unit, height - (80 * unit), width - (84 * unit), 60 * unit),
            },
        ];
        _sum = reward.Amount;
        _longest = isShort ? LongestExactAmount : width < 300 ? LongestShortAmount : LongestAmount;
        Write(_sum);
    }

    /// <summary>Stands before the amount, such as a plus.</summary>
    public string Sign
    {
        init
        {
            _sign = value;
            Write(_sum);
        }
    }

    /// <summary>Lets the amount count up before the player's eyes. It begins with 1, so that a single chest never shows as 0.</summary>
    public void CountUp() => Motions.Count(1, _sum, Write, CountTime).OwnedBy(this);

    public static PictureId PictureOf(ResourceType type) => type switch
    {
        ResourceType.Coins => Pictures.IconCoinPile,
        ResourceType.Energy => Pictures.IconEnergy,
        ResourceType.Food => Pictures.ResourceFood,
        ResourceType.Experience => Pictures.ResourceExperience,
        ResourceType.Rating => Pictures.IconTrophy,
        ResourceType.WoodenChest => Pictures.ResourceWoodenChest,
        ResourceType.SilverChest => Pictures.ResourceSilverChest,
        ResourceType.GoldenChest => Pictures.ResourceGoldenChest,
    };

    /// <summary>An amount with all its digits up to the longest one, and shortened beyond that.</summary>
    public static string TextOf(long amount, long longest = LongestAmount) =>
        StringFormatHelper.ConvertValueToSuffixedFormat(amount, longest + 1, 1);

    /// <summary>An amount that is shortened from 1000 on, such as 1.2k.</summary>
    public static string ShortTextOf(long amount) => TextOf(amount, LongestExactAmount);

    private void Write(long amount) => _amount.Text = _sign + TextOf(amount, _longest);
}
