using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Player.Hud;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Hud;

/// <summary>What lies over the campaign map: the player's coins and attacks, the way home, the taxes, and what there is to say.</summary>
public sealed class CampaignHud : Node
{
    /// <summary>How much of the map lies behind the bar at the foot.</summary>
    public const float FootHeight = 208;

    private readonly Label _attacks = new("") { Font = Fonts.Counter, FontSize = 40, Place = (88, 14, 190, 64) };
    private readonly Node _hints = new() { Anchor = Anchor.Stretch };

    public CampaignHud(IEnumerable<MapCloud> clouds)
    {
        Anchor = Anchor.Stretch;
        Children =
        [
            .. clouds.Select(static cloud => new CloudAnimation(cloud)),
            _hints,
            new Picture(Pictures.HudPlate) { Place = (0, 0, 1080, 150) },
            new Picture(Pictures.HudCounter) { Place = (78, 19, 356, 92), Unit = 0.95f },
            new Picture(Pictures.IconCoin) { Place = (40, 23, 84, 84) },
            Coins,
            new Node
            {
                Place = (640, 19, 300, 92),
                Children = [new Picture(Pictures.HudCounter) { Anchor = Anchor.Stretch, Unit = 0.95f }, new Picture(Pictures.SymbolSiege) { Place = (-40, -14, 124, 124) }, _attacks],
            },
            new Picture(Pictures.HudFoot) { Place = (0, Stage.Height - FootHeight, 1080, 232) },
            ButtonToMap,
            ButtonResist,
            Taxes,
            CityCapturedCongrats,
            Message,
        ];
    }

    /// <summary>Leads back to the village.</summary>
    public RoundButton ButtonToMap { get; } = new(RoundStyle.OnFoot, new(64, 1692), Texts.NavVillageCaption, Pictures.IconVillage);

    /// <summary>Shows the city that riots.</summary>
    public RoundButton ButtonResist { get; } =
        new(RoundStyle.Calling, new(456, 1680), Texts.NavRiotCaption, new Picture(Pictures.CampaignTorch) { Anchor = Anchor.Center, Width = 104, Height = 104 })
        {
            Badge = "!", Enabled = false,
        };

    public TaxButton Taxes { get; } = new() { Place = (838, 1622, 200, 200) };

    public ConquestBanner CityCapturedCongrats { get; } = new() { Place = (60, 520, 960, 480) };

    public CampaignMessage Message { get; } = new() { Place = (0, 900, 1080, 620) };

    private CoinValue Coins { get; } = new() { Place = (130, 33, 286, 64) };

    /// <summary>Keeps the number of coins until the player has seen where more come from.</summary>
    public void HoldCoins() => Coins.IsWaiting = true;

    public void ReleaseCoins() => Coins.IsWaiting = false;

    public void ShowAttacks(int amount) => _attacks.SetKey(Texts.CampaignAttacksLabel, amount);

    /// <summary>Lets the coins of the taxes fly to the others.</summary>
    public void DeliverCoins(Action arrived)
    {
        HoldCoins();
        Add(new RewardDelivery(Pictures.IconCoin, 15, new Vector2(950, 170), new Vector2(82, 1855), ReleaseCoins, arrived));
    }

    /// <summary>Says something short over a place of the window, one thing at a time.</summary>
    public void ShowHint(TextKey text, Vector2 window)
    {
        _hints.DestroyChildren();
        var hint = _hints.Add(new Label(text) { Font = Fonts.Button, Anchor = Anchor.BottomLeft, Position = window, Scale = 0 });
        Motions.Sequence()
            .Append(Motions.To(0, 100, 1.5f, y => hint.Y = window.Y + y))
            .Join(hint.ScaleTo(1, 0.5f, from: 0))
            .Wait(0.2f)
            .Append(hint.FadeTo(0, 1, from: 1))
            .OwnedBy(hint).OnComplete(hint.Destroy);
    }
}
