/*
 * Lays out the duel's arena, bars, clock, counters and buttons, and offers methods that show each
 * change on them. Created prepares the motions and the public methods replay them, so it must have
 * run before any of those that move something. Motions that write the same property form pairs,
 * such as slide in and slide out or alarm and calm, and starting one first kills the other. A
 * payout is shared through _total, which PlayCoinsAnimation sets and the callbacks for arriving
 * coins and for the counter read later.
 */
using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.Duel;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Arena;

/// <summary>
/// The duel as the player sees it: the arena, both names and bars above it, and the buttons for moves below. Motions and callbacks are made
/// once and played again, here and in most of the arena, so that most of a duel's frames allocate nothing.
/// </summary>
public sealed class DuelScreen : Node
{
    /// <summary>How many seconds before the end of a round the alarm begins.</summary>
    public const int PressingSeconds = 5;

    /// <summary>
    /// Added to the resting Y. The constructor already puts the button there, so the first
    /// ShowDiceButton has a way to bring it in.
    /// </summary>
    private const float DiceButtonHidden = -420;
    private const float SlideTime = 2;

    // Won coins come in one after another over 2.25 s. The duel goes on before the last of them has arrived.
    private const int WonCoins = 14;
    /// <summary>
    /// Time from the start of a payout until the counter gets its new value and the motion returned
    /// by PlayCoinsAnimation ends.
    /// </summary>
    private const float CountTime = 1.3125f;

    private static readonly ButtonStyle ThrowStyle =
        new(Pictures.DuelThrow, Pictures.DuelThrowPressed, Pictures.DuelThrowOff) { FaceIsHigher = 2 };

    private static readonly ParticleStyle Treasure = new(Pictures.FxCoin1, Pictures.FxCoin2, Pictures.FxCoin3, Pictures.FxCoin4)
    {
        Life = (0.9f, 1.3f), Speed = (900, 1700), Direction = (55, 125),
        Size = (60, 104), EndSize = 0.9f, Gravity = new Vector2(0, -3000), Spin = (-300, 300), FadeOut = 0.15f,
    };

    private readonly Picture _lastSeconds = new(Pictures.DuelLastSeconds) { Anchor = Anchor.Stretch, Alpha = 0 };
    private readonly Node _turn;
    private readonly Label _turnText = new(Texts.DuelTurnYour) { Font = Fonts.MainButton, FontSize = 42, Place = (84, 18, 272, 66) };
    private readonly Node _clock;
    private readonly Label _price = new("") { Font = Fonts.SmallButton, FontSize = 46, Place = (108, 38, 136, 60) };
    private readonly Label _healed = new("") { Font = Fonts.SmallButton, FontSize = 36, Place = (40, 104, 200, 50) };
    private readonly Label _tokens = new("") { Font = Fonts.Counter, FontSize = 60, Align = TextAlign.Left, Place = (956, 1670, 90, 80) };
    private readonly Emitter _treasure = new(Treasure) { Place = (390, 1280, 300, 60) };
    private readonly Node _notEnoughMoney;

    private readonly Label _timer = new("")
    {
        Font = Fonts.MainButton, FontSize = 42, Alphabet = Fonts.Digits + ":", Place = (14, 48, 132, 96),
    };

    private readonly Label _won = new("")
    {
        Font = Fonts.Spin with { BottomColor = new Color(0xFF, 0xD0, 0x36) }, FontSize = 104, Alphabet = Fonts.Amounts,
        Place = (240, 930, 600, 130), Alpha = 0,
    };

    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly ISpriteLoader _sprites = null!;
    /// <summary>
    /// The Y at which the dice button stands when it is shown; both slides reckon from it.
    /// </summary>
    private readonly float _restingY;
    private Sequence _turnMotion = null!;
    private Tween _slideIn = null!;
    private Tween _slideOut = null!;
    private Tween _breath = null!;
    private Tween _alarm = null!;
    private Tween _calm = null!;
    private Tween _tick = null!;
    private Sequence _notice = null!;
    private Sequence _gain = null!;
    private Tween _coinsFly = null!;
    private Tween _ownCoinsArrive = null!;
    private Tween _rivalsCoinsArrive = null!;
    private Action<bool> _coinArrived = null!;
    /// <summary>
    /// What the player has after the latest payout, or null if the rival has won it. Null therefore
    /// also tells Hop which side's icon to move, and tells Count to leave the player's counter
    /// alone.
    /// </summary>
    private long? _total;

    public DuelScreen(Random random)
    {
        Anchor = Anchor.Stretch;
        // The bars belong to the huds but are driven by the arena's sides. Both huds come from
        // property initialisers, which run before this body, so their bars exist by now.
        Arena = new DuelArena(random, OwnHud.HpBar, RivalsHud.HpBar);
        DiceButton = new Button(ThrowStyle, new Label(Texts.DuelDice) { Font = Fonts.Spin, FontSize = 92, Place = (60, 58, 330, 126) })
        {
            Anchor = Anchor.Stretch,
        };
        DiceButtonContainer = new Node { Place = (315, 1592, 450, 246), Children = [DiceButton] };
        HealButton = new Button(Buttons.Blue, new Picture(Pictures.DuelRepair) { Place = (38, 32, 68, 68) }, _price, _healed)
        {
            Place = (24, 1628, 280, 184),
        };
        ExitButton = new Button(Buttons.Round, new Picture(Pictures.IconArrow) { Rotation = 180, Place = (27, 26, 58, 58) })
        {
            Place = (14, 10, 112, 112),
        };
        _clock = new Node
        {
            Place = (460, 168, 160, 172),
            Children = [new Picture(Pictures.DuelTimer) { Anchor = Anchor.Stretch }, _timer],
        };
        _turn = new Node
        {
            Place = (320, 338, 440, 116), Alpha = 0,
            Children = [new Picture(Pictures.WindowHead) { Anchor = Anchor.Stretch, Unit = 0.682f }, _turnText],
        };
        _notEnoughMoney = new Picture(Pictures.UiTooltip)
        {
            Place = (40, 1492, 500, 150), Alpha = 0,
            Children =
            [
                new Picture(Pictures.IconCoin) { Place = (30, 24, 76, 76) },
                new Label(Texts.DuelCoinsLabel) { Font = Fonts.Counter, FontSize = 42, Place = (112, 30, 364, 64) },
            ],
        };
        // The arena makes its flying coins but doesn't add them to its own children. They are
        // placed here, after the plate and the coin icon and before the counter and the huds.
        Children =
        [
            Arena,
            _lastSeconds,
            new Picture(Pictures.HudPlate) { Place = (0, 0, 1080, 150) },
            new Picture(Pictures.HudCounter) { Place = (379, 19, 356, 92), Unit = 0.95f },
            CoinIcon,
            Arena.Coins,
            Coins,
            ExitButton,
            OwnHud,
            RivalsHud,
            _clock,
            _turn,
            Warning,
            DiceButtonContainer,
            HealButton,
            new Picture(Pictures.DuelToken1) { Place = (808, 1630, 150, 150) },
            _tokens,
            _notEnoughMoney,
            _treasure,
            _won,
        ];
        // Neither button can be used until EnableButtons(true) is called.
        DiceButton.Interactable = HealButton.Interactable = false;
        // The resting place must be read before the next line moves the container, or both slides
        // would aim 420 too low.
        _restingY = DiceButtonContainer.Y;
        DiceButtonContainer.Y += DiceButtonHidden;
    }

    public DuelArena Arena { get; }

    public DuelSideHud OwnHud { get; } = new(isFirst: true);

    public DuelSideHud RivalsHud { get; } = new(isFirst: false);

    public Button DiceButton { get; }

    public Node DiceButtonContainer { get; }

    public Button HealButton { get; }

    public Button ExitButton { get; }

    /// <summary>The player's coins as they are during the duel.</summary>
    public AnimatedCounter Coins { get; } = new()
    {
        Font = Fonts.Counter, Place = (436, 33, 266, 64), NeedPulseCount = 4, AnimateDecrement = true,
        ConvertToSuffixedFormat = true, ConvertFromValue = long.MaxValue,
    };

    /// <summary>
    /// Also the place to which the player's won coins fly; it hops when they arrive.
    /// </summary>
    public Node CoinIcon { get; } = new Picture(Pictures.IconCoin) { Place = (341, 23, 84, 84) };

    /// <summary>Says what another missed turn would cost.</summary>
    public Node Warning { get; } = new Picture(Pictures.WindowRow)
    {
        Place = (160, 466, 760, 128), Enabled = false,
        Children = [new Label(Texts.DuelLateText) { Font = Fonts.Body, FontSize = 38, Wraps = true, Place = (40, 12, 680, 104) }],
    };

    /// <summary>The clock of the round, for the tutorial to point at.</summary>
    public Node Timer => _clock;

    /// <summary>Shows both sides as they are, without a motion.</summary>
    public void Show(DuelPlayer self, DuelPlayer rival)
    {
        Arena.Player1.Show(self);
        Arena.Player2.Show(rival);
        OwnHud.Show(self, _sprites);
        RivalsHud.Show(rival, _sprites);
        Coins.Value = self.coins;
    }

    public void ShowTokens(long tokens) => _tokens.Text = DuelButtonController.Format(tokens);

    public void ShowRepair(long price, int healed)
    {
        _price.SetText(Short(price, stackalloc char[StringFormatHelper.LongestNumber]));
        // SetKey has to come before the amount is added, since += would otherwise append to the
        // text of the last call. With 10 healed, " +10" follows the translated word.
        _healed.SetKey(Texts.DuelRepair);
        _healed.Text += string.Create(CultureInfo.InvariantCulture, $" +{healed}");
    }

    /// <summary>Brings the dice button in; ends when it stands there.</summary>
    public Motion ShowDiceButton()
    {
        // Both slides write the container's Y, so the opposite one must stop first or they would
        // pull against each other.
        _slideOut.Kill();
        return _slideIn.Replay();
    }

    public void HideDiceButton()
    {
        _slideIn.Kill();
        _slideOut.Replay();
    }

    /// <summary>Lets the player throw and repair, or not. The dice button stays where it is.</summary>
    public void EnableButtons(bool enable)
    {
        DiceButton.Interactable = HealButton.Interactable = enable;
        if (!enable)
        {
            // The breath can be stopped anywhere between 1 and 1.05, so the scale has to be put
            // back by hand.
            _breath.Kill();
            DiceButtonContainer.Scale = 1;
        }
        else if (_slideIn.IsOver)
        {
            // While the button is still sliding in, nothing starts here; the end of the slide sees
            // that the button is interactable and starts the breath itself.
            _breath.Replay();
        }
    }

    /// <summary>Says for a moment whose turn it is, unless the last text is still on the screen.</summary>
    public void ShowEnemyTurnText(TextKey key)
    {
        // A call during the 2 s of the motion (0.5 in, 1 still, 0.5 out) is dropped and not
        // queued, so the text never changes while it can be read.
        if (_turnMotion.IsOver)
        {
            _turnText.SetKey(key);
            _turnMotion.Replay();
        }
    }

    public void ShowSeconds(int seconds)
    {
        // 75 seconds give "01:15". The format has no hours, so 3600 would give "00:00".
        _timer.SetText(TimeSpan.FromSeconds(seconds).Write(stackalloc char[12], @"mm\:ss"));
        _timer.Color = seconds <= PressingSeconds ? new Color(0xFF, 0x8A, 0x66) : Color.White;
    }

    /// <summary>Shows one of the last seconds.</summary>
    /// <param name="isAlarm">Whether the player still has to throw. The rival's seconds only let the clock hop.</param>
    public void Press(bool isAlarm)
    {
        // The clock hops in either case; only the sound and the picture of the last seconds depend
        // on isAlarm.
        _tick.Replay();
        if (isAlarm)
        {
            _audio.PlaySound(Sounds.DuelSeconds);
            // A calm that still runs would drag down the same alpha that the alarm has just set to
            // 1.
            _calm.Kill();
            _alarm.Replay();
        }
    }

    public void EndPressing()
    {
        // The alarm must stop first, as both write the same alpha. The calm then fades from
        // whatever value is left.
        _alarm.Kill();
        _calm.Replay();
    }

    /// <summary>Lets coins fly from the table to the side that has won them. Ends when they are counted.</summary>
    /// <param name="isRivals">Whether the rival has won the coins.</param>
    /// <param name="amount">How many are won.</param>
    /// <param name="total">How many the winner then has.</param>
    /// <param name="isTreasure">Whether both dice show money. A fountain of coins rises then.</param>
    public Motion PlayCoinsAnimation(bool isRivals, long amount, long total, bool isTreasure)
    {
        if (isTreasure)
        {
            _treasure.Burst(32);
        }

        _audio.PlaySound(Sounds.CoinsFountain);
        // One character more than the longest number, for the plus sign in front.
        Span<char> text = stackalloc char[StringFormatHelper.LongestNumber + 1];
        text[0] = '+';
        // Short writes the number behind the plus sign, and its length plus one cuts off the
        // unused rest of the buffer: three characters of number give a slice of four.
        _won.SetText(text[..(1 + Short(amount, text[1..]).Length)]);
        _gain.Replay();
        // Must be set before the coins set out and the wait begins, because their callbacks read
        // it to tell whose payout this is.
        _total = isRivals ? null : total;
        // The coins start at the origin of the dice node, turned into window coordinates, and end
        // at the winner's icon.
        Arena.Coins.Fly(WonCoins, Arena.Dice.ToWindow(Vector2.Zero), isRivals ? RivalsHud.Avatar : CoinIcon, _coinArrived);
        // This is the wait of CountTime and not the flight, so a caller who waits for it goes on
        // at the moment the counter is set.
        return _coinsFly.Replay();
    }

    public void ShowNotEnoughMoney()
    {
        _audio.PlaySound(Sounds.Refuse);
        _notice.Replay();
    }

    /// <summary>
    /// The motions take some start values from the nodes as the constructor has placed them, and
    /// the rival's avatar must exist by now. Each is owned by this node and only prepared, so
    /// nothing moves until a method replays it.
    /// </summary>
    protected override void Created()
    {
        _turnMotion = Motions.Sequence()
            .Append(_turn.FadeTo(1, 0.5f, from: 0))
            .Wait(1)
            .Append(_turn.FadeTo(0, 0.5f, from: 1))
            .OwnedBy(this).Prepare();
        // Buttons may be enabled before or during the slide. The breath is then left to this
        // callback, which starts it only if the button can still be used.
        _slideIn = Slide(0, Ease.BackOut).OnComplete(() =>
        {
            if (DiceButton.Interactable)
            {
                _breath.Replay();
            }
        });
        _slideOut = Slide(DiceButtonHidden, Ease.BackIn);
        // Loops without end, so it only stops when EnableButtons(false) kills it.
        _breath = DiceButtonContainer.ScaleTo(1.05f, 0.5f, from: 1).SetEase(Ease.SineInOut).SetLoops(-1, LoopKind.BackAndForth)
            .OwnedBy(this).Prepare();
        // Jumps to full strength and fades within 1 s; each alarm in Press starts it anew.
        _alarm = _lastSeconds.FadeTo(0, 1, from: 1).OwnedBy(this).Prepare();
        // Starts from the current alpha and not from a fixed one, so ending the alarm halfway
        // causes no jump.
        _calm = Motions.To(() => _lastSeconds.Alpha, 0, 0.25f, alpha => _lastSeconds.Alpha = alpha).OwnedBy(this).Prepare();
        _tick = _clock.ScaleTo(1, 0.35f, from: 1.25f).OwnedBy(this).Prepare();
        // BackOut runs a little past 1 before it settles, so the tooltip grows from 0.8 to
        // slightly over its size and then back to 1.
        _notice = Motions.Sequence()
            .Append(Motions.To(0, 1, 0.2f, share => (_notEnoughMoney.Alpha, _notEnoughMoney.Scale) = (share, 0.8f + (0.2f * share)))
                .SetEase(Ease.BackOut))
            .Wait(1.8f)
            .Append(_notEnoughMoney.FadeTo(0, 0.25f, from: 1))
            .OwnedBy(this).Prepare();
        // Takes 0.3 + 0.8 + 0.3 = 1.4 s, so the amount is just fading out when the counter is set
        // after 1.3125 s.
        _gain = Motions.Sequence()
            .Append(Motions.To(0, 1, 0.3f, share => (_won.Alpha, _won.Scale) = (1, 0.3f + (0.7f * share))).SetEase(Ease.BackOut))
            .Wait(0.8f)
            .Append(_won.FadeTo(0, 0.3f, from: 1))
            .OwnedBy(this).Prepare();
        _coinsFly = Motions.Wait(CountTime, Count).OwnedBy(this).Prepare();
        _ownCoinsArrive = CoinIcon.ScaleTo(1, 0.2f, from: 1.2f).OwnedBy(this).Prepare();
        _rivalsCoinsArrive = RivalsHud.Avatar.ScaleTo(1, 0.2f, from: 1.2f).OwnedBy(this).Prepare();
        // The flag that the flight passes isn't needed, since Hop finds the side through _total.
        _coinArrived = _ => Hop();
    }

    private void Hop()
    {
        // The side is chosen at each arrival, so it follows the latest payout.
        var hop = _total is null ? _rivalsCoinsArrive : _ownCoinsArrive;
        // A coin that lands during the 0.2 s of a hop doesn't restart it; coins in quick
        // succession would otherwise keep the icon near its largest size.
        if (hop.IsOver)
        {
            hop.Replay();
        }
    }

    // The counter runs while the coins come in.
    private void Count() => Coins.Value = _total ?? Coins.Value;

    /// <summary>
    /// Prepares a slide to the resting place plus the given offset. The start is a getter and not a
    /// number, so a slide can set out from where the button stands after the opposite one was
    /// killed halfway. The time is SlideTime however short the way is.
    /// </summary>
    private Tween Slide(float above, Ease ease) =>
        Motions.To(() => DiceButtonContainer.Y, _restingY + above, SlideTime, y => DiceButtonContainer.Y = y)
            .SetEase(ease).OwnedBy(this).Prepare();

    /// <summary>
    /// Writes into the caller's buffer, so the result may be used only as long as that buffer
    /// lives; callers hand it to SetText at once.
    /// </summary>
    private static ReadOnlySpan<char> Short(long coins, Span<char> text) => StringFormatHelper.WriteSuffixed(coins, 100_000, 1, text);
}
