using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Ads;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Windows;

/// <summary>Tells how a duel has ended, and hands out what was won.</summary>
public sealed class DuelResultWindow : PanelWindow<DuelResultWindow>
{
    private const float CrownFall = 60;
    private const float CrownLands = 1.58f;
    private const float RewardsApart = 0.12f;
    private const float HopTime = 0.18f;
    private const float HopHeight = 44;
    private const int Hops = 3;
    private const float HeightWithPrize = 1000;
    private const float HeightWithout = 850;
    private const float PrizeRoom = 860;
    private const float PrizeSize = 430;
    private const float SumHeight = 112;

    // From here on goods lie in a heap.
    private const long Many = 10;

    private static readonly Color Gold = new(0xFF, 0xC8, 0x3C);

    private static readonly Dictionary<DuelGameResult, (PictureId Sign, TextKey Title, Sounds Sound)> Looks = new()
    {
        [DuelGameResult.Win] = (Pictures.DuelWin, Texts.DuelWinTitle, Sounds.DuelWin),
        [DuelGameResult.Lose] = (Pictures.DuelLose, Texts.DuelLoseTitle, Sounds.DuelLose),
        [DuelGameResult.Draw] = (Pictures.DuelDraw, Texts.DuelDrawTitle, Sounds.DuelDraw),
    };

    private readonly Duellist _winner;
    private readonly Duellist _loser;
    private readonly Node _sign;
    private readonly Picture _player1Icon = NewFace();
    private readonly Picture _player2Icon = NewFace();
    private readonly Picture? _crown;
    private readonly Picture[] _friends = [];
    private readonly Row _rewards;
    private readonly Button _collect;
    private readonly float _buttonTop;
    private readonly string _roomId;
    [Inject] private readonly ISpriteLoader _spriteLoader = null!;
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly Container _container = null!;

    /// <param name="result">How it has ended for the player.</param>
    /// <param name="rewards">What he has won.</param>
    /// <param name="winner">Stands on the left.</param>
    /// <param name="loser">Stands on the right.</param>
    /// <param name="roomId">Where he has won, if a short break may add to his prize.</param>
    public DuelResultWindow(DuelGameResult result, IReadOnlyList<RewardItem> rewards, Duellist winner, Duellist loser, string roomId = "")
        : base(rewards.Count > 0 ? HeightWithPrize : HeightWithout, canClose: false)
    {
        (Outcome, _winner, _loser, _roomId) = (result, winner, loser, roomId);
        bool hasRewards = rewards.Count > 0, isWon = result == DuelGameResult.Win;
        float top = isWon ? 610 : 590, height = hasRewards ? HeightWithPrize : HeightWithout;
        Panel.Y = (Stage.Height / 2) - (top + (height / 2));
        _buttonTop = height - 212;
        _rewards = new Row { Place = (50, 170, PrizeRoom, PrizeSize) };
        _sign = new Node
        {
            Place = (70, -330, 820, 496),
            Children = [new Picture(Looks[result].Sign) { Anchor = Anchor.Stretch }, new Label(Looks[result].Title) { Font = Fonts.Title, FontSize = 82, Place = (160, 352, 500, 100) }],
        };
        if (isWon)
        {
            Backdrop.Children = [Glory.Battle.CreateSky(), new Node { Place = (540, top - 120, 0, 0), Children = [Glory.Battle.CreateRays()] }];
        }

        if (isWon)
        {
            // The winner breaks out of the frame, and his friends cheer. The other one has had a bad day, and sits outside if there is a prize.
            float loserTop = hasRewards ? height + 44 : 316;
            (_player1Icon.Place, _player2Icon.Place, _player2Icon.Rotation) = ((271, 5, 400, 400), (375, loserTop, 210, 210), -8);
            _player2Icon.Scale = hasRewards ? 0.72f : 1;
            _player2Icon.Add(new Picture(Pictures.DuelSooty) { Place = (-29, -84, 269, 311) });
            (_sign.Place, _sign.Children[1].Place) = ((5, -490, 950, 575), (185, 408, 580, 116));
            _sign.Children = [_player1Icon, new Picture(Pictures.AvatarFrame) { Place = (249, -17, 444, 444) }];
            _friends = [new Picture(Pictures.PoseCorgiWinner) { Place = (-44, -336, 270, 305) }, new Picture(Pictures.PoseCubClapping) { Place = (734, -322, 250, 292) }];
            Panel.Children =
            [
                .. _friends,
                _sign,
                _crown = new Picture(Pictures.DuelCrown) { Place = (365, -566, 230, 187), Alpha = 0 },
                NewName(winner.Name, (180, 84, 600, 80), 60),
                _player2Icon,
                hasRewards
                    ? new Label(loser.Name) { Font = Fonts.CaptionOnPicture with { Capitals = false }, FontSize = 38, Place = (280, loserTop + 186, 400, 48) }
                    : NewName(loser.Name, (280, 542, 400, 56), 40),
            ];
        }
        else if (result == DuelGameResult.Draw)
        {
            (_player1Icon.Place, _player2Icon.Place) = ((110, 206, 260, 260), (590, 206, 260, 260));
            Panel.Children =
            [
                _sign, _player1Icon, _player2Icon, new Picture(Pictures.DuelVersus) { Place = (380, 264, 200, 156) },
                NewName(winner.Name, (70, 474, 340, 60), 44), NewName(loser.Name, (550, 474, 340, 60), 44),
            ];
        }
        else
        {
            // The winner has the crown, the light and most of the room.
            (_player1Icon.Place, _player2Icon.Place, _player2Icon.Alpha) = ((126, 214, 316, 316), (620, 284, 210, 210), 0.8f);
            Panel.Children =
            [
                new Spinner(Pictures.FxRaysWhite) { Place = (-6, 82, 580, 580), DegreesPerSecond = 12, Color = Gold },
                _sign,
                _player2Icon,
                new Picture(Pictures.DuelVersus) { Place = (462, 330, 140, 109) },
                NewName(loser.Name, (575, 552, 300, 60), 42),
                _player1Icon,
                new Picture(Pictures.AvatarFrame) { Place = (109, 197, 350, 350) },
                _crown = new Picture(Pictures.DuelCrown) { Place = (194, 116, 180, 143), Alpha = 0 },
                NewName(winner.Name, (84, 547, 400, 70), 54),
            ];
        }

        Panel.Children =
        [
            _rewards,
            _collect = new Button(Buttons.Green.Large(), hasRewards ? Texts.CommonCollect : Texts.CommonOk) { Place = (280, _buttonTop, 400, 140), Pressed = () => Close() },
        ];
        foreach (var reward in rewards)
        {
            _rewards.Add(NewPrize(reward, PrizeRoom / rewards.Count));
        }
    }

    /// <summary>How it has ended for the player.</summary>
    public DuelGameResult Outcome { get; }

    protected override void Created()
    {
        _spriteLoader.LoadSpriteInto(_player1Icon, _winner.Avatar).Forget();
        _spriteLoader.LoadSpriteInto(_player2Icon, _loser.Avatar).Forget();
        _audio.PlaySound(Looks[Outcome].Sound);
        OfferMore();
        _sign.ScaleTo(1, 0.4f, from: 0.6f).SetEase(Ease.BackOut).OwnedBy(this);
        if (_crown is { } crown)
        {
            float y = crown.Y;
            Motions.To(1, 0, 0.35f, share => (crown.Alpha, crown.Y, crown.Rotation) = (1, y + (CrownFall * share), 8 * share)).SetEase(Ease.BounceOut)
                .SetDelay(CrownLands - 0.35f).OwnedBy(this);
        }

        foreach (var (i, friend) in _friends.Index())
        {
            float ground = friend.Y;
            Motions.To(ground, ground + HopHeight, HopTime, y => friend.Y = y).SetLoops(2 * Hops, LoopKind.BackAndForth).SetDelay(CrownLands + (i * HopTime)).OwnedBy(friend);
        }

        for (int i = 0; i < _rewards.Children.Count; i++)
        {
            var reward = _rewards.Children[i];
            reward.Scale = 0;
            reward.ScaleTo(1, 0.35f, from: 0).SetEase(Ease.BackOut).SetDelay(0.5f + (i * RewardsApart)).OwnedBy(reward);
        }
    }

    // Whoever has won may add some energy to his prize with a short break.
    private void OfferMore()
    {
        if (_roomId.Length == 0 || Outcome != DuelGameResult.Win || !_container.TryResolve<AdsRewardParameters>(out var parameters))
        {
            return;
        }

        int energy = parameters.EnergyRewardOnEmptyEnergy;
        Button more = new(Buttons.Purple.Small(), Texts.DuelResultAd, energy) { Place = (66, _buttonTop + 6, 330, 132) };
        more.Caption!.Place = (146, 56, 110, 50);
        more.Face.Children =
        [
            new Picture(Pictures.IconEnergy) { Place = (88, 54, 56, 56) },
            new Label(Texts.AdsTitle) { Font = Fonts.CaptionOnPicture, Place = (34, 22, 262, 36) },
        ];
        more.Clicked += () => TakeMore(more).Forget();
        _collect.Place = (420, _buttonTop, 474, 140);
        Panel.Add(more);
    }

    private async Task TakeMore(Button more)
    {
        more.Interactable = false;
        if (await _container.Resolve<IADSController>().ShowAdsForDuelReward(_roomId))
        {
            Close();
        }

        more.Interactable = true;
    }

    /// <summary>Goods in a heap, unless there are few, and their amount below them.</summary>
    private static Node NewPrize(RewardItem reward, float room)
    {
        float size = MathF.Min(PrizeSize, 0.74f * room);
        Picture Goods(float scale, float x) => new(GoodsPictures.LargeOf(reward)) { Width = scale * size, Height = scale * size, X = x * size };
        Node prize = new() { Width = room, Height = PrizeSize, Children = [new Spinner(Pictures.FxRaysWhite) { Width = 1.7f * size, Height = 1.7f * size, DegreesPerSecond = 12, Color = Gold }] };
        if (reward.Amount > Many)
        {
            prize.Children = [Goods(0.76f, -0.3f), Goods(0.76f, 0.3f)];
        }

        prize.Children =
        [
            Goods(1, 0),
            new GlyphNumber(SumHeight) { Y = -(PrizeSize + SumHeight) / 2, Text = "+" + StringFormatHelper.ConvertValueToSuffixedFormat(reward.Amount, 1000, 1) },
            new Label(reward.Type.GetResourceName()) { Font = Fonts.Body, FontSize = 38, Width = room, Height = 50, Y = -(PrizeSize / 2) - SumHeight - 26 },
        ];
        return prize;
    }

    private static Picture NewFace() => new(GuestProfileSettings.Unknown) { IsRound = true };

    private static Label NewName(string name, Place place, float size) => new(name) { Font = Fonts.Heading, FontSize = size, Place = place };
}
