using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.LiveEvents.Icons;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Protocol.Village;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Building;

/// <summary>What lies over the player's own village: its name, its progress, and the buttons of each building.</summary>
public sealed class VillageBuildingUIView : Node, IVillageUIView
{
    private const int Steps = VillageSettingsRecord.AllStages;
    private const float GlideTime = 0.6f;
    private const float FadeTime = 0.12f;

    // Stars and price hang this much lower, so that the foot of the building stays in sight.
    private const float Lower = 14;

    private static readonly ButtonStyle Frame = new(Pictures.BarFrame, Pictures.BarFrame, Pictures.BarFrame)
    {
        FaceIsHigher = 0, Sinks = 0,
    };

    private readonly Label _name = new("") { Font = Fonts.MainButton, FontSize = 46, Place = (348, 191, 384, 64) };
    private readonly Picture _progress = new(Pictures.BarFillGold) { Place = (18, 18, 456, 52), Fill = 0 };
    private readonly Label _steps = new("") { Font = Fonts.Counter, FontSize = 40, Place = (28, 12, 426, 64) };
    private readonly Label _coinsForAds = new("") { Font = Fonts.SmallButton, Place = (96, 14, 180, 64) };
    private readonly OverlayBuildingViewController[] _overlays =
        [.. Enum.GetValues<HouseBonus>().Select(static _ => new OverlayBuildingViewController())];
    [Inject] private readonly Stage _stage = null!;
    private Motion? _building;

    public VillageBuildingUIView()
    {
        (Anchor, Enabled) = (Anchor.Stretch, false);
        Picture hammer = new(Pictures.ButtonGreen)
        {
            Place = (456, -18, 148, 124), Unit = 0.8f,
            Children = [new Picture(Pictures.IconHammer) { Place = (32, 12, 84, 84) }],
        };
        BuildingButton = new Button(Frame, _progress, _steps, hammer) { Place = (240, 1750, 580, 88) };
        AdsForMoneyButton = new Button(
            Buttons.Purple.Small(), new Picture(Pictures.IconCoinPile) { Place = (14, 8, 76, 76) }, _coinsForAds)
        {
            Place = (395, 1620, 290, 100),
        };
        Children =
        [
            new Picture(Pictures.WindowRibbon) { Place = (244, 160, 592, 144), Unit = 144f / 170 },
            _name,
            BuildingButton,
            GoToCampaignButton,
            AdsForMoneyButton,
            DebugTestSceneButton,
            new Node { Anchor = Anchor.Stretch, Children = _overlays },
            new LiveIcons { IsInVillage = true },
            VillageCompleteUi,
        ];
    }

    /// <summary>Opens the list of all buildings.</summary>
    public Button BuildingButton { get; }

    /// <summary>The way to the campaign.</summary>
    public RoundButton GoToCampaignButton { get; } =
        new(RoundStyle.OnPicture, new(876, 1690), Texts.NavCampaignCaption, Pictures.IconMap) { Enabled = false };

    public Button AdsForMoneyButton { get; }

    /// <summary>The coins that a break pays. They fly in front of the counters, which are new for each player who signs in.</summary>
    public CoinAdsAnimation CoinAdsAnimation
    {
        get
        {
            var panel = _stage.Find<PlayerPanel>()!;
            return panel.Flights.Find<CoinAdsAnimation>()
                ?? panel.Flights.Add(new CoinAdsAnimation { TargetPositionEnd = panel.Coins, Place = (540, 1300, 0, 0) });
        }
    }

    /// <summary>Leads to the scene in which all villages can be tried, where the server lets it.</summary>
    public Button DebugTestSceneButton { get; } = new(Buttons.Purple.Small(), "Villages") { Place = (24, 320, 230, 92), Enabled = false };

    public VillageCompletePanel VillageCompleteUi { get; } = new();

    public OverlayBuildingViewController GetConcreteOverlayController(HouseBonus building) => _overlays[(int)building];

    public void SetName(TextKey name) => _name.SetKey(name);

    public void SetCoinsForAds(long coins) => _coinsForAds.Text = StringFormatHelper.ConvertValueToThousedFormat(coins);

    /// <summary>Shows how many of the village's stages stand.</summary>
    public void SetProgress(int built)
    {
        _building?.Kill();
        _building = Motions.To(_progress.Fill, (float)built / Steps, GlideTime, share => _progress.Fill = share).OwnedBy(this);
        _steps.SetKey(Texts.VillageProgressLabel, built, Steps);
    }

    /// <summary>Puts what belongs to a building below its foot.</summary>
    public void Follow(HouseContainerView place)
    {
        var area = place.Rectangle;
        GetConcreteOverlayController(place.Bonus).Position =
            FromRoot(place.ToRoot(new Vector2(area.Center.X, area.Bottom + (HouseView.Foot.Y * area.Height) - Lower)));
    }

    public void ShowVillageCompleteUi(bool show)
    {
        if (show == VillageCompleteUi.IsShown)
        {
            return;
        }

        // Nothing may cover the finished village.
        foreach (var other in Children)
        {
            if (other != VillageCompleteUi)
            {
                other.FadeTo(show ? 0 : 1, FadeTime).OwnedBy(other);
            }
        }

        if (show)
        {
            VillageCompleteUi.Show(_overlays.Select(static overlay => overlay.Position));
        }
        else
        {
            VillageCompleteUi.Hide();
        }
    }

    /// <summary>Ends the celebration, because another village is about to be shown.</summary>
    public void Dispose() => ShowVillageCompleteUi(false);
}
