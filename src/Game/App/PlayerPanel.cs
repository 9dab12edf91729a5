/*
 * Draws the coins, the rating and the shields, and keeps them in step with the injected player
 * model. The constructor lays out pictures and empty labels; Created then subscribes to the three
 * amounts, and from there the model's changes alone drive the panel. Coins run towards a new
 * amount, while rating and shields jump. MainScene destroys the panel and adds a new one when the
 * screens are rebuilt.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using R3;

namespace HoardQuest.Game.App;

/// <summary>What the player has, along the top of every screen.</summary>
public sealed class PlayerPanel : Node
{
    /// <summary>A village can hold no more of them.</summary>
    public const int Shields = 3;

    private const float CountTime = 0.6f;

    private readonly Label _coins;
    private readonly Label _rating;
    private readonly Picture[] _shields;
    private readonly CompositeDisposable _subscriptions = [];
    [Inject] private readonly IPlayerModel _player = null!;
    private Motion? _counting;
    private long _shownCoins;

    public PlayerPanel()
    {
        Anchor = Anchor.Stretch;
        // The places step by 86 from 806, so three shields start at 806, 892 and 978, and the last
        // ends at 1062 on a plate 1080 wide.
        _shields = [.. Enumerable.Range(0, Shields).Select(place => new Picture(Pictures.HudShieldEmpty) { Place = (806 + (86 * place), 22, 84, 84) })];
        Children =
        [
            new Picture(Pictures.HudPlate) { Place = (0, 0, 1080, 150) },
            new Picture(Pictures.HudCounter) { Place = (62, 19, 400, 92), Unit = 0.95f },
            new Picture(Pictures.IconCoin) { Place = (24, 23, 84, 84) },
            _coins = new Label("") { Font = Fonts.Counter, Place = (118, 33, 320, 64) },
            new Picture(Pictures.HudCounter) { Place = (548, 19, 218, 92), Unit = 0.95f },
            new Picture(Pictures.IconTrophy) { Place = (510, 25, 80, 80) },
            _rating = new Label("") { Font = Fonts.Counter, Place = (600, 33, 146, 64) },
            .. _shields,
        ];
    }

    /// <summary>
    /// The player is read here because the injected field still holds null while the constructor
    /// runs. The shown amount is set before subscribing, as a subscription gets the current value
    /// at once: the first count then runs from that amount to itself, not up from 0.
    /// </summary>
    protected override void Created()
    {
        _shownCoins = _player.MoneyAmount.CurrentValue;
        _player.MoneyAmount.Subscribe(CountCoins).AddTo(_subscriptions);
        _player.RaitingAmount.Subscribe(rating => _rating.Text = StringFormatHelper.ConvertValueToThousedFormat(rating)).AddTo(_subscriptions);
        _player.GuardAmount.Subscribe(ShowShields).AddTo(_subscriptions);
    }

    /// <summary>
    /// Without this, the player model would go on calling into a panel that a rebuild has replaced.
    /// </summary>
    protected override void Destroyed() => _subscriptions.Dispose();

    /// <summary>
    /// A count starts from what the label shows, not from the last target. If 100 is running to 200
    /// and stands at 150 when 50 arrives, the old motion is killed and the new one runs from 150 to
    /// 50.
    /// </summary>
    private void CountCoins(long coins)
    {
        long from = _shownCoins;
        _counting?.Kill();
        _counting = Motions.To(0, 1, CountTime, share =>
        {
            // Multiplying in double keeps large amounts exact where float would round them; a
            // share of 1 lands on the target.
            _shownCoins = from + (long)((coins - from) * (double)share);
            _coins.Text = StringFormatHelper.ConvertValueToThousedFormat(_shownCoins);
        }).SetEase(Ease.QuadOut).OwnedBy(this);
    }

    /// <summary>
    /// A count of 2 fills places 0 and 1. Counts above the number of pictures fill them all, and
    /// zero or less empties them all.
    /// </summary>
    private void ShowShields(int count)
    {
        for (int place = 0; place < _shields.Length; place++)
            _shields[place].Id = place < count ? Pictures.HudShield : Pictures.HudShieldEmpty;
    }
}
