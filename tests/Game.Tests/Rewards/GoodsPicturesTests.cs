/*
 * Checks against the real content folder, without a graphics device, that GoodsPictures names only
 * pictures that exist.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Tests.Rewards;

/// <summary>What goods look like.</summary>
public sealed class GoodsPicturesTests
{
    [Fact]
    public void Any_amount_of_any_goods_has_a_picture_in_both_sizes()
    {
        using PictureStore pictures = new(ArtFolder.Read(Path.Combine(AppContext.BaseDirectory, "content")), device: null);
        // Powers of 1.5, cut to whole numbers, run 1, 1, 2, 3, 5 and so on up to about 3.2
        // billion, so small amounts and those beyond an int are both covered.
        var goods = from type in Enum.GetValues<ResourceType>()
                    from power in Enumerable.Range(0, 55)
                    select new RewardItem(type, (long)Math.Pow(1.5, power));

        var shown = goods.SelectMany(static item => new[] { GoodsPictures.Of(item), GoodsPictures.LargeOf(item) }).Distinct();

        Assert.DoesNotContain(shown, picture => !pictures.TryGet(picture, out _));
    }
}
