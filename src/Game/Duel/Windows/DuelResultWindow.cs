/*
 * Lays out the end of a duel for its three outcomes. The constructor picks the panel's height by
 * whether there are rewards, chooses the static Show methods that return the faces, names and sign
 * for the outcome, and adds the rewards and the collect button. Created runs later, when the
 * injected services are there: it plays the sound for the outcome and lets OfferMore add a second
 * button if an ad can raise the prize. Both buttons end in Close, the second after TakeMore has
 * heard that the reward was paid.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Ads;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Windows;

/// <summary>Tells how a duel has ended, and shows what was won.</summary>
public sealed class DuelResultWindow : PanelWindow<DuelResultWindow>
{
    /// <summary>Shines behind the winner and the prize.</summary>
    internal static readonly Color Gold = new(0xFF, 0xC8, 0x3C);

    private const float HeightWithPrize = 1000;
    private const float HeightWithout = 850;
    /// <summary>
    /// The prizes share this width evenly: two get 430 each, three about 287. With no rewards the
    /// row stays empty, and nothing is divided.
    /// </summary>
    private const float PrizeRoom = 860;

    private readonly Button _collect;
    private readonly float _buttonTop;
    private readonly string _roomId;
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly Container _container = null!;
    [Inject] private readonly Log _log = null!;

    /// <param name="result">How the duel has ended for the player.</param>
    /// <param name="rewards">What the player has won.</param>
    /// <param name="winner">The winner; after a draw the player.</param>
    /// <param name="loser">The loser; after a draw the rival.</param>
    /// <param name="roomId">The duel's room, if a short break may add to the prize; otherwise empty.</param>
    public DuelResultWindow(DuelGameResult result, IReadOnlyList<RewardItem> rewards, Duellist winner, Duellist loser, string roomId = "")
        : base(rewards.Count > 0 ? HeightWithPrize : HeightWithout, canClose: false)
    {
        (Outcome, _roomId) = (result, roomId);
        bool hasPrize = rewards.Count > 0, isWon = result == DuelGameResult.Win;
        float top = isWon ? 610 : 590, height = hasPrize ? HeightWithPrize : HeightWithout;
        // 788 with a prize and 638 without: the button, 140 high, keeps 72 free below it.
        _buttonTop = height - 212;
        // Y counts upwards from the middle of the stage, while top is measured down from its upper
        // edge. A won panel with a prize has its centre 610 + 500 = 1110 below that edge.
        Panel.Y = (Stage.Height / 2) - (top + (height / 2));
        Backdrop.Children = isWon
            ? [Glory.Battle.CreateSky(), new Node { Place = (540, top - 120, 0, 0), Children = [Glory.Battle.CreateRays()] }]
            : [];
        // A victory with a prize moves the loser below the frame, since the rewards take the
        // middle of the panel. Any outcome but Win and Lose is shown as a draw.
        Panel.Children =
        [
            .. result switch
            {
                DuelGameResult.Win => (Node[])[.. ShowVictory(winner), .. hasPrize ? ShowLoserOutside(loser) : ShowLoserInside(loser)],
                DuelGameResult.Lose => ShowDefeat(winner, loser),
                _ => ShowDraw(winner, loser),
            },
            new Row
            {
                Place = (50, 170, PrizeRoom, DuelResultWindowRewardIcon.LargestSize),
                Children = [.. rewards.Select((reward, i) => new DuelResultWindowRewardIcon(reward, PrizeRoom / rewards.Count, i))],
            },
            _collect = new Button(Buttons.Green.Large(), hasPrize ? Texts.CommonCollect : Texts.CommonOk)
            {
                Place = (280, _buttonTop, 400, 140), Pressed = () => Close(),
            },
        ];
    }

    /// <summary>How the duel has ended for the player.</summary>
    public DuelGameResult Outcome { get; }

    protected override (float Scale, float Seconds) Exit => default;

    /// <summary>
    /// Sound and offer wait until here because the window is made with new, and its injected fields
    /// are still null in the constructor.
    /// </summary>
    protected override void Created()
    {
        _audio.PlaySound(Outcome switch
        {
            DuelGameResult.Win => Sounds.DuelWin,
            DuelGameResult.Lose => Sounds.DuelLose,
            _ => Sounds.DuelDraw,
        });
        OfferMore();
    }

    // The winner breaks out of the frame, and friends stand on it and cheer.
    private static Node[] ShowVictory(Duellist winner) =>
    [
        new DuelSign(Pictures.DuelWin, Texts.DuelWinTitle, (185, 408, 580, 116))
        {
            // The negative top lifts the sign 490 above the panel; its lower edge, at 85, meets
            // the winner's name at 84.
            Place = (5, -490, 950, 575),
            Children =
            [
                new DuelFace(winner) { Place = (271, 5, 400, 400) },
                new Picture(Pictures.AvatarFrame) { Place = (249, -17, 444, 444) },
            ],
        },
        new DuelFriend(Pictures.PoseCorgiWinner, 0) { Place = (-36, -256, 270, 305) },
        new DuelFriend(Pictures.PoseCubClapping, 1) { Place = (734, -251, 250, 292) },
        new DuelCrown { Place = (365, -566, 230, 187) },
        NameOf(winner, (180, 84, 600, 80), 60),
    ];

    private static Node[] ShowLoserInside(Duellist loser) =>
    [
        new FramedView(Pictures.ViewDusk, new Picture(Pictures.DuelCastleRedRuined) { Size = new(440, 550), X = 170, Y = 104 })
        {
            // Covers 204 to 512 from the panel's top. The face, before its tilt, spans 268 to 478
            // within it, and the name follows at 542.
            Place = (80, 204, 800, 308),
        },
        SootyFaceOf(loser, 268, left: 200),
        NameOf(loser, (280, 542, 400, 56), 40),
    ];

    // A prize needs all the room that there is in the frame.
    private static Node[] ShowLoserOutside(Duellist loser)
    {
        // The panel is 1000 high here, so the face starts 44 below it and the name 230 below.
        var face = SootyFaceOf(loser, HeightWithPrize + 44);
        face.Scale = 0.72f;
        return
        [
            face,
            new Label(loser.Name)
            {
                Font = Fonts.CaptionOnPicture with { Capitals = false }, FontSize = 38,
                Place = (280, HeightWithPrize + 230, 400, 48),
            },
        ];
    }

    // The winner has the crown, the light and most of the room.
    private static Node[] ShowDefeat(Duellist winner, Duellist loser) =>
    [
        new Spinner(Pictures.FxRaysWhite) { Place = (-6, 82, 580, 580), DegreesPerSecond = 12, Color = Gold },
        new DuelSign(Pictures.DuelLose, Texts.DuelLoseTitle, (160, 352, 500, 100)) { Place = (70, -330, 820, 496) },
        new DuelFace(loser) { Place = (620, 284, 210, 210), Alpha = 0.8f },
        new Picture(Pictures.DuelVersus) { Place = (462, 330, 140, 109) },
        NameOf(loser, (575, 552, 300, 60), 42),
        new DuelFace(winner) { Place = (126, 214, 316, 316) },
        new Picture(Pictures.AvatarFrame) { Place = (109, 197, 350, 350) },
        new DuelCrown { Place = (194, 116, 180, 143) },
        NameOf(winner, (84, 547, 400, 70), 54),
    ];

    /// <summary>
    /// Neither side has won, so both faces get the same size and height, mirrored about x = 480:
    /// 110 to 370 and 590 to 850.
    /// </summary>
    private static Node[] ShowDraw(Duellist player, Duellist rival) =>
    [
        new DuelSign(Pictures.DuelDraw, Texts.DuelDrawTitle, (160, 352, 500, 100)) { Place = (70, -330, 820, 496) },
        new DuelFace(player) { Place = (110, 206, 260, 260) },
        new DuelFace(rival) { Place = (590, 206, 260, 260) },
        new Picture(Pictures.DuelVersus) { Place = (380, 264, 200, 156) },
        NameOf(player, (70, 474, 340, 60), 44),
        NameOf(rival, (550, 474, 340, 60), 44),
    ];

    /// <summary>
    /// The default left centres the face in the panel: 375 + 105 = 480. The soot is a child, so it
    /// turns and shrinks along with the face.
    /// </summary>
    private static DuelFace SootyFaceOf(Duellist loser, float top, float left = 375) => new(loser)
    {
        Place = (left, top, 210, 210), Rotation = -8,
        Children = [new Picture(Pictures.DuelSooty) { Place = (-29, -84, 269, 311) }],
    };

    private static Label NameOf(Duellist duellist, Place place, float size) =>
        new(duellist.Name) { Font = Fonts.Heading, FontSize = size, Place = place };

    // The winner may add some energy to the prize with a short break.
    private void OfferMore()
    {
        // The container is asked last. Without ad parameters in it there is no offer, and the
        // collect button stays in the middle.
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
        // Moves the collect button from 280 to 420, which leaves a gap of 24 after the new one,
        // ending at 396.
        _collect.Place = (420, _buttonTop, 474, 140);
        Panel.Add(more);
    }

    private async Task TakeMore(Button more)
    {
        // Off while the ad runs, so that a second click can't start another; on again below if no
        // reward was paid, so that the player may retry.
        more.Interactable = false;
        if (await _container.Resolve<IADSController>().ShowAdsForDuelReward(_roomId))
        {
            Close();
            return;
        }

        _log.Warning("ADS failed with message: No reward has been paid.");
        more.Interactable = true;
    }
}
