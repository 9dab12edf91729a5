using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Server.Sprites;
using R3;

namespace HoardQuest.Game.Village.Visits;

/// <summary>The card with the owner of the village that the player visits, and the coins to be had there.</summary>
public sealed class VillageEnemyUIView : Node
{
    private const long LongestSum = 1_000_000_000;
    private const float CountersBottom = 156;

    private static readonly Place Card = (300, 176, 480, 128);

    private readonly SerialDisposable _face = new();

    public VillageEnemyUIView()
    {
        Place = Card;
        Children =
        [
            new Picture(Pictures.WindowRow) { Anchor = Anchor.Stretch },
            Avatar,
            Name,
            new Picture(Pictures.IconCoin) { Place = (162, 64, 46, 46) },
            Coins,
        ];
    }

    public Picture Avatar { get; } = new(GuestProfileSettings.Unknown) { Place = (10, -8, 140, 140), IsRound = true };

    public Label Name { get; } = new("") { Font = Fonts.Heading, FontSize = 38, Align = TextAlign.Left, Place = (168, 12, 290, 52) };

    public Label Coins { get; } = new("") { Font = Fonts.Sum, FontSize = 38, Align = TextAlign.Left, Place = (216, 62, 242, 52) };

    /// <summary>The name as it is shown.</summary>
    public string EnemyName { get; private set; } = "";

    /// <summary>The lower edge of what may cover something in the village: of the card or, beside the card, of the counters.</summary>
    /// <param name="middle">The middle of what stands below, from the window's left edge.</param>
    /// <param name="width">The width of what stands below.</param>
    public static float LowestAbove(float middle, float width) =>
        middle + (width / 2) > Card.X && middle - (width / 2) < Card.X + Card.Width ? Card.Y + Card.Height : CountersBottom;

    /// <summary>Shows the owner as the model is now. Only the face may come later, if the model still has the same player.</summary>
    /// <param name="enemy">The owner.</param>
    /// <param name="coins">The coins to be had there.</param>
    /// <param name="longestSum">Sums from this on are shortened.</param>
    public void UpdateEnemyUI(IEnemyModel enemy, long coins, long longestSum = LongestSum)
    {
        Enabled = true;
        Name.Text = EnemyName = enemy.Name.CurrentValue;
        Coins.Text = StringFormatHelper.ConvertValueToSuffixedFormat(coins, longestSum, 2);
        _face.Disposable = enemy.Icon.TakeUntil(enemy.Name.Skip(1)).Subscribe(icon => Avatar.Id = icon ?? GuestProfileSettings.Unknown);
    }

    protected override void Destroyed() => _face.Dispose();
}
