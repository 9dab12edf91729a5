using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Player.Settings;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Hud;

/// <summary>What lies over the campaign map: the player's coins and attacks, the way home, the taxes, and what there is to say.</summary>
public sealed class CampaignHud : Node
{
    /// <summary>How much of the map belongs to the buttons at the foot.</summary>
    public const float FootHeight = 208;

    /// <summary>How much of the map lies behind the counters.</summary>
    public const float PlateHeight = 150;

    private const float HintWidth = 620;

    private readonly Label _attacks = new("") { Font = Fonts.Counter, FontSize = 38, Place = (56, 14, 220, 64) };
    private readonly SettingPanel _settings = new();
    private readonly Picture _coin = new(Pictures.IconCoin) { Place = (142, 23, 84, 84) };
    private readonly CoinValue _coins = new() { Place = (236, 33, 260, 64) };
    private readonly Node _hints = new() { Anchor = Anchor.Stretch };
    private readonly Picture _wayHome = new(Pictures.SymbolGlow) { Place = (-8, 1620, 300, 300), Enabled = false };
    [Inject] private readonly MemCache _memory = null!;
    private int _hintedCity;

    public CampaignHud()
    {
        Anchor = Anchor.Stretch;
        Children =
        [
            new CloudBank(),
            _hints,
            _wayHome,
            ButtonToMap,
            ButtonResist,
            CollectAnimation,
            CityCapturedCongrats,
            RewardPlace,
            _settings,
            new Picture(Pictures.HudPlate) { Place = (0, 0, 1080, PlateHeight) },
            _settings.Handle,
            new Picture(Pictures.HudCounter) { Place = (180, 19, 356, 92), Unit = 0.95f },
            _coin,
            _coins,
            new Node
            {
                Place = (640, 19, 300, 92),
                Children =
                [
                    new Picture(Pictures.HudCounter) { Anchor = Anchor.Stretch, Unit = 0.95f },
                    new Picture(Pictures.SymbolSiege) { Place = (-50, -5, 104, 104) },
                    _attacks,
                ],
            },
            ReminderFinder,
            Riot,
            MessageView,
        ];
    }

    /// <summary>Leads back to where the player came from.</summary>
    public RoundButton ButtonToMap { get; } = new(RoundStyle.OnPicture, new(58, 1698), Texts.NavVillageCaption, Pictures.IconVillage);

    public FocusRiotButtonController ButtonResist { get; } = new();

    /// <summary>A hand that points at the torch.</summary>
    public Node ReminderFinder { get; } = new()
    {
        Place = (590, 1716, 0, 0), Rotation = 195, Enabled = false, Children = [new FingerPointer()],
    };

    public CollectAnimationController CollectAnimation { get; } = new() { Place = (838, 1622, 200, 200) };

    public CityCapturedCongratsController CityCapturedCongrats { get; } = new();

    /// <summary>Where prizes are shown. The counters lie above them.</summary>
    public Node RewardPlace { get; } = new() { Anchor = Anchor.Stretch };

    public RiotMessage Riot { get; } = new();

    public CampaignMessageViewController MessageView { get; } = new();

    /// <summary>Keeps the shown number of coins until the player has seen where more come from.</summary>
    public void HoldCoins() => _coins.IsWaiting = true;

    public void ReleaseCoins() => _coins.IsWaiting = false;

    public void ShowAttacks(int amount) => _attacks.SetKey(Texts.CampaignAttacksLabel, amount);

    /// <summary>Makes the home button shine, because it leads into a village that the player has never seen.</summary>
    public void ShowNewVillage()
    {
        ButtonToMap.Show(Texts.NavVillageCaption, Pictures.IconVillage);
        _wayHome.Enabled = true;
    }

    /// <summary>Lets rewards fly to where the player keeps such things. Coins are counted when the first one arrives.</summary>
    /// <param name="reward">What they are.</param>
    /// <param name="count">How many are seen.</param>
    /// <param name="from">A place of the window.</param>
    /// <param name="flight">Seconds that each is on its way.</param>
    /// <param name="arrived">Called when all of them are there.</param>
    public void Deliver(ResourceType reward, int count, Vector2 from, float flight, Action? arrived = null)
    {
        bool isMoney = reward == ResourceType.Coins;
        var target = isMoney ? (Node)_coin : ButtonToMap.Button;
        var picture = isMoney ? Pictures.IconCoin : RewardItemView.PictureOf(reward);
        Add(new UIRewardDeliverySystem(picture, count, from, target.ToWindow(target.Rectangle.Center), flight)
        {
            Turns = isMoney,
            FirstArrived = ReleaseCoins,
            AllArrived = () =>
            {
                target.Pop();
                arrived?.Invoke();
            },
        });
    }

    /// <summary>Shows below the counter how many coins have just arrived there.</summary>
    public void TellSum(long coins)
    {
        const float Rise = 100;
        var place = Add(new Node { Place = (358, 380, 0, 0), Scale = 0.65f });
        var sum = place.Add(new SumPlate(Pictures.IconCoin, $"{coins}"));
        Motions.Sequence()
            .Append(Motions.To(0, Rise, 2, y => sum.Y = y))
            .Join(sum.ScaleTo(1, 0.5f, from: 0))
            .Wait(0.2f)
            .Append(sum.FadeTo(0, 1, from: 1))
            .OwnedBy(sum).OnComplete(place.Destroy);
    }

    /// <summary>Shows a short text over a city, unless its last one is still there, and removes that of another city.</summary>
    /// <param name="city">The city's id.</param>
    /// <param name="text">What there is to say, if anything.</param>
    /// <param name="window">Where the city is in the window. It may move with the map.</param>
    public void ShowHint(int city, TextKey? text, Func<Vector2> window)
    {
        const float Border = 16;
        if (_hints.Children.Count > 0 && _hintedCity == city)
        {
            return;
        }

        _hintedCity = city;
        _hints.DestroyChildren();
        if (text is not { } words)
        {
            return;
        }

        var hint = _hints.Add(new Label(words) { Font = Fonts.Button, Anchor = Anchor.BottomLeft });
        float half = Math.Min(hint.Width, HintWidth) / 2 + Border, top = Stage.Height - PlateHeight - 160;
        hint.Scale = 0;
        Motions.Sequence()
            .Append(Motions.To(0, 100, 1.5f, y => hint.Position =
                Vector2.Clamp(window(), new(half, FootHeight + 60), new(Stage.Width - half, top)) + new Vector2(0, y)))
            .Join(hint.ScaleTo(1, 0.5f, from: 0))
            .Wait(0.2f)
            .Append(hint.FadeTo(0, 1, from: 1))
            .OwnedBy(hint).OnComplete(hint.Destroy);
    }

    protected override void Created()
    {
        // No last screen means that the player hasn't left the first one yet, the slot machine.
        if (_memory.LastChunk is null or { Name: ChunksSettings.SlotGame })
        {
            ButtonToMap.Show(Texts.NavSlotCaption, Pictures.IconSlots);
        }
    }
}
