using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Monetisation.Shop;

/// <summary>A group of the shop: its sign under an awning, and the articles below it, three in a row.</summary>
public sealed class ShopShelf : Node
{
    /// <summary>The room above the sign.</summary>
    public const float Above = 30;

    private const int InRow = 3;
    private const float Left = 66;
    private const float Step = 326;
    private const float FirstRow = 158;
    private const float Between = 14;

    public ShopShelf(PictureId sign, TextKey name, IReadOnlyList<ShopArticle> articles)
    {
        float row = articles[0].Height + Between;
        int rows = (articles.Count + InRow - 1) / InRow;
        (Width, Height) = (Stage.Width, Above + FirstRow + (rows * row));
        foreach (var (i, article) in articles.Index())
        {
            article.Place = (Left + (Step * (i % InRow)), Above + FirstRow + (row * (i / InRow)), article.Width, article.Height);
        }

        Children =
        [
            new Picture(sign) { Place = (60, Above, 960, 168) },
            new Label(name) { Font = Fonts.MainButton, FontSize = 50, Place = (370, Above + 56, 380, 76) },
            .. articles,
        ];
    }

    /// <summary>Hangs a ribbon over the article that gives most for its price.</summary>
    public void Praise(ShopArticle article)
    {
        Picture ribbon = new(Pictures.ShopBestValue)
        {
            Anchor = Anchor.TopLeft,
            Position = article.Position + new Microsoft.Xna.Framework.Vector2(-1, 172),
            Size = new(306, 101),
            Touchable = false,
            Children = [new Label(Texts.ShopBestLabel) { Font = Fonts.CaptionOnPicture, Place = (84, 26, 176, 44) }],
        };
        Add(ribbon);
    }
}
