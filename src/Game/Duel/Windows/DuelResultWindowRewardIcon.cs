using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Duel.Windows;

/// <summary>What a duel has brought: goods in a heap, unless there are few, and their amount below them.</summary>
internal sealed class DuelResultWindowRewardIcon : Node
{
    public const float LargestSize = 430;

    private const float SumHeight = 112;
    private const float PopTime = 0.35f;
    private const float PopsAfter = 0.5f;
    private const float PopsApart = 0.12f;

    // Above this amount, goods lie in a heap.
    private const long Many = 10;

    private readonly int _number;

    /// <param name="reward">What it is.</param>
    /// <param name="room">How wide it may be.</param>
    /// <param name="number">Which one it is, from 0. Prizes pop up one after the other.</param>
    public DuelResultWindowRewardIcon(RewardItem reward, float room, int number)
    {
        (_number, Width, Height) = (number, room, LargestSize);
        float size = MathF.Min(LargestSize, 0.74f * room);
        Picture Goods(float scale, float x) =>
            new(GoodsPictures.LargeOf(reward)) { Width = scale * size, Height = scale * size, X = x * size };
        Children =
        [
            new Spinner(Pictures.FxRaysWhite)
            {
                Width = 1.7f * size, Height = 1.7f * size, DegreesPerSecond = 12, Color = DuelResultWindow.Gold,
            },
            .. reward.Amount > Many ? (Node[])[Goods(0.76f, -0.3f), Goods(0.76f, 0.3f)] : [],
            Goods(1, 0),
            new GlyphNumber(SumHeight)
            {
                Y = -(LargestSize + SumHeight) / 2,
                Text = "+" + RewardItemView.ShortTextOf(reward.Amount),
            },
            new Label(reward.GetResourceName())
            {
                Font = Fonts.Body, FontSize = 38,
                Width = room, Height = 50, Y = -(LargestSize / 2) - SumHeight - 26,
            },
        ];
    }

    protected override void Created()
    {
        Scale = 0;
        this.ScaleTo(1, PopTime, from: 0).SetEase(Ease.BackOut).SetDelay(PopsAfter + (_number * PopsApart)).OwnedBy(this);
    }
}
