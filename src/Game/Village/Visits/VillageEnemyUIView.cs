using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Server.Sprites;
using R3;

namespace HoardQuest.Game.Village.Visits;

/// <summary>Whose village the player has come to, and what there is to be had.</summary>
public sealed class VillageEnemyUIView : Node
{
    private readonly SerialDisposable _face = new();

    public VillageEnemyUIView()
    {
        Place = (240, 168, 600, 140);
        Children =
        [
            new Picture(Pictures.WindowRow) { Anchor = Anchor.Stretch },
            Avatar,
            Name,
            new Picture(Pictures.IconCoin) { Place = (186, 74, 52, 52) },
            Coins,
        ];
    }

    public Picture Avatar { get; } = new(GuestProfileSettings.Unknown) { Place = (10, -8, 156, 156) };

    public Label Name { get; } = new("") { Font = Fonts.Heading, Align = TextAlign.Left, Place = (190, 14, 386, 60) };

    public Label Coins { get; } = new("") { Font = Fonts.Sum, Align = TextAlign.Left, Place = (246, 70, 330, 60) };

    /// <summary>The name as it is shown.</summary>
    public string EnemyName { get; private set; } = "";

    /// <summary>Shows this player as he is now. Only his face may come later, and not that of the next one who takes his place.</summary>
    public void Show(IEnemyModel enemy, string coins)
    {
        Name.Text = EnemyName = enemy.Name.CurrentValue;
        Coins.Text = coins;
        _face.Disposable = enemy.Icon.TakeUntil(enemy.Name.Skip(1)).Subscribe(icon => Avatar.Id = icon ?? GuestProfileSettings.Unknown);
    }

    protected override void Destroyed() => _face.Dispose();
}
