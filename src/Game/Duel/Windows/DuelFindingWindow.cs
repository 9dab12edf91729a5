/*
 * Takes the player from a place in the duel queue to the duel scene. Activate reads the room from
 * DuelData and starts two tasks side by side: Dot animates the heading, while Find waits by the
 * server's clock, stops the prizes, asks for the rival, plays the meeting and enters the duel.
 * Both watch _roomId, which is set while the player can still back out. Deactivate gives the place
 * back if it is set, so Find clears it once the rival is known. Created must have built the prizes
 * before Find stops them.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.Duel;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Windows;

/// <summary>
/// Looks for a rival until the duel begins: faces roll by, and below them what the winner gets. Leaving earlier returns the token.
/// </summary>
/// <param name="startTime">When the duel begins, by the server's clock.</param>
/// <param name="guaranteedReward">What the winner gets, if anything.</param>
public sealed class DuelFindingWindow(DateTimeOffset startTime, DuelReward? guaranteedReward) : WindowExt<DuelFindingWindow>
{
    /// <summary>
    /// Four texts at 0.3 seconds each make the dots start over every 1.2 seconds.
    /// </summary>
    private const float DotTime = 0.3f;
    private const double PrizeBeforeStart = 3.6;

    // Both players come together while all else fades, then the sign between them is shown.
    private const float MeetTime = 1;
    /// <summary>
    /// The 380 units of a player's picture shrink to 247.
    /// </summary>
    private const float MetSize = 0.65f;
    private const float SlapTime = 0.2f;
    /// <summary>
    /// Counts the slap too, so 1.033 seconds are left for the recoil.
    /// </summary>
    private const float SignTime = 1.233f;

    // Above the middle of the screen.
    private const float MetHeight = 120;

    private static readonly TimeSpan TimeToSeeSign = TimeSpan.FromSeconds(0.5);
    private static readonly string[] Dots = ["", ".", "..", "..."];

    // The order in which they roll by.
    private static readonly DuelReward[] Prizes =
        [DuelReward.PetExp, DuelReward.Chest1, DuelReward.Chest2, DuelReward.Chest3, DuelReward.Food, DuelReward.Energy];

    private static readonly ParticleStyle Sparks = new(Pictures.FxSpark, Pictures.FxStar)
    {
        Life = (0.4f, 0.9f), Speed = (500, 1300), Size = (30, 80), Drag = 2, Light = 0.7f,
    };

    private readonly Label _searchTxt = new(Texts.DuelSearchLabel, "") { Font = Fonts.Title, FontSize = 40, Place = (310, 186, 460, 100) };
    private readonly Picture _player1Icon = new(GuestProfileSettings.Unknown) { IsRound = true, Anchor = Anchor.Stretch };
    private readonly DuelAvatarListController _avatars = new() { Anchor = Anchor.Stretch };
    private readonly Node _left = new() { Size = new(380, 380) };
    private readonly Node _right = new() { Size = new(380, 380) };
    private readonly Label _player1Name = new("") { Font = Fonts.Button, FontSize = 50, Size = new(480, 70) };
    private readonly Label _player2Name = new("") { Font = Fonts.Button, FontSize = 50, Size = new(480, 70), Alpha = 0 };
    private readonly Spinner _rays = Glory.Battle.CreateRays(1500);
    private readonly Picture _sign = new(Pictures.DuelVersus) { Width = 420, Height = 328, Alpha = 0 };
    private readonly Emitter _sparks = new(Sparks);
    private readonly Node _view = new() { Anchor = Anchor.Stretch };
    private readonly Node _search = new() { Anchor = Anchor.Stretch };
    private readonly Button _leave = new(Buttons.Red.Large(), Texts.DuelSearchLeave) { Place = (380, 1690, 320, 128) };
    /// <summary>
    /// The injected fields aren't there yet while the constructor and the field initializers run.
    /// That is why whatever depends on them is built in Created.
    /// </summary>
    [Inject] private readonly ISpriteLoader _spriteLoader = null!;
    [Inject] private readonly IPlayerModel _playerModel = null!;
    [Inject] private readonly ISyncDataManager _syncDataManager = null!;
    [Inject] private readonly IRESTService _restService = null!;
    [Inject] private readonly DuelData _data = null!;
    [Inject] private readonly LoaderScreenManager _loaderScreen = null!;
    [Inject] private readonly SceneLoader _sceneLoader = null!;
    [Inject] private readonly IWindowManager _windowManager = null!;
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly GameLoop _loop = null!;
    [Inject] private readonly Log _log = null!;
    private DuelRoulette _rewards = null!;
    /// <summary>
    /// The room whose place this window would have to give back. Null means that the search is
    /// over, whether the player has left or the rival has been found.
    /// </summary>
    private string? _roomId;

    public override void Activate(bool immediately = false)
    {
        // A second pass would start Dot and Find again beside the ones already running.
        if (this.IsActiveOrActivated)
        {
            return;
        }

        // Must be set before Dot and Find start, because both give up when they see null.
        _roomId = _data.RoomId;
        ActivatableState = ActivatableState.Active;
        _log.Info($"[DUEL FIND] {_roomId}");
        _view.FadeTo(1, 0.25f, from: 0).SetRealTime().OwnedBy(this);
        Dot().Forget();
        Find().Forget();
    }

    public override void Deactivate(bool immediately = false)
    {
        if (this.IsInactiveOrDeactivated)
        {
            return;
        }

        // Once the rival is known this is null, so closing the window on the way into the duel
        // keeps the room.
        if (_roomId is { } room)
        {
            // The place isn't needed any more, and the token comes back.
            _restService.Get(new ExitDuelQueueRequest(room), showError: false).Forget();
            _data.Forget(room);
        }

        // Ends Dot at its next step and Find at its next check; neither is cancelled directly.
        _roomId = null;
        ActivatableState = ActivatableState.Inactive;
    }

    protected override void Created()
    {
        _left.Children = [_player1Icon, NewFrame()];
        _right.Children = [_avatars, NewFrame()];
        Stand(0);
        // The roulette gets its pictures in the order of Prizes, since Find stops it by an index
        // into that array.
        _rewards = new DuelRoulette([.. Prizes.Select(Show)]) { Place = (110, 1206, 860, 233), Visible = guaranteedReward is not null };
        _rewards.Ticked += () => _audio.PlaySound(Sounds.DuelSearch);
        _leave.Clicked += () => Close();
        _rays.Alpha = 0;
        _search.Children =
        [
            new Picture(Pictures.WindowHead) { Place = (190, 150, 700, 186), Unit = 1.094f },
            _searchTxt,
            new Picture(Pictures.DuelVersus) { Place = (430, 576, 220, 172) },
            new Label(Texts.DuelSearchPrizeLabel)
            {
                Font = Fonts.Counter with { Color = new Color(0xFF, 0xE9, 0xB0) },
                Place = (190, 1120, 700, 60), Visible = _rewards.Visible,
            },
            _rewards,
            _leave,
        ];
        _view.Children =
        [
            new Picture(Pictures.DuelArenaDusk) { Anchor = Anchor.Stretch },
            new ColorRect(new Color(Inks.Dim, 0.4f)) { Anchor = Anchor.Stretch },
            new Node { Y = MetHeight, Children = [_rays] },
            _left,
            _right,
            _player1Name,
            _player2Name,
            _search,
            new Node { Y = MetHeight, Children = [_sparks, _sign] },
        ];

        // The previous window has left the screen dim. It stays dim while this one fades in.
        Children = [new ColorRect(Inks.Dim) { Anchor = Anchor.Stretch }, _view];
        // A profile that hasn't been loaded leaves the name empty and the unknown face in place.
        var profile = _playerModel.Profile.CurrentValue;
        _player1Name.Text = profile?.Name ?? "";
        _player1Icon.Id = profile?.Avatar ?? GuestProfileSettings.Unknown;
    }

    private static Picture NewFrame() => new(Pictures.AvatarFrame) { Anchor = Anchor.Stretch, Width = 40, Height = 40 };

    /// <summary>
    /// Draws one prize for the roulette. A single item is a bare picture; any other count gets its
    /// number beside it.
    /// </summary>
    private Node Show(DuelReward reward)
    {
        int count = _data.CountOf(reward);
        var item = RewardItem.Of(reward, count);
        Picture picture = new(RewardItemView.PictureOf(item.Type)) { Width = 100, Height = 100 };
        return count == 1
            ? picture
            : new Row { Children = [picture, new Label(RewardItemView.TextOf(count)) { Font = Fonts.Counter, FontSize = 38 }] };
    }

    private async Task Dot()
    {
        for (int i = 0; Exists && _roomId is not null; i++)
        {
            _searchTxt.SetKey(Texts.DuelSearchLabel, Dots[i % Dots.Length]);
            await Motions.Wait(DotTime).OwnedBy(this);
        }
    }

    /// <summary>
    /// Runs the search to its end. The player may leave during each wait, so _roomId is checked
    /// again after it before anything else happens.
    /// </summary>
    private async Task Find()
    {
        await WaitUntilStart(PrizeBeforeStart);
        if (_roomId is null)
        {
            return;
        }

        if (guaranteedReward is { } reward)
        {
            _log.Info($"[DUEL FIND] {reward}");
            // A promised reward has to be listed in Prizes, as IndexOf gives -1 for one that
            // isn't. Food, for example, stops the roulette at index 4.
            _rewards.StopAt(Array.IndexOf(Prizes, reward));
        }

        await WaitUntilStart(0);
        if (_roomId is not { } room)
        {
            return;
        }

        if (await _restService.Get(new SecondPlayerRequest(room)) is not { } rival)
        {
            // _roomId is still set here, so deactivating the window also gives the place back.
            Close();
            return;
        }

        // The player may have left while the request was under way. The answer is then dropped,
        // and no duel is entered.
        if (_roomId is not null)
        {
            _leave.Interactable = false;
            // Cleared before the meeting, not after it: from here on a closing window must not
            // send the player out of the room.
            _roomId = null;
            await Meet(rival);
            Enter();
        }
    }

    /// <summary>
    /// Reckons the time anew from the server's clock on each call. With 10 seconds to go, Find
    /// first waits 6.4 seconds and then the remaining 3.6. A moment already past returns at once,
    /// as Task.Delay throws on most negative spans.
    /// </summary>
    private Task WaitUntilStart(double secondsBefore)
    {
        var left = startTime.UtcDateTime - _syncDataManager.GetServerTime() - TimeSpan.FromSeconds(secondsBefore);
        return left > TimeSpan.Zero ? Task.Delay(left, _loop.RealTime) : Task.CompletedTask;
    }

    /// <summary>Stops the faces at the rival's. Both players come together, and the sign between them is slapped down.</summary>
    private async Task Meet(SecondPlayerResponse rival)
    {
        // Fetched before anything moves, so the faces go on rolling until the picture is there. If
        // none comes, they stop at the unknown face.
        var face = await _spriteLoader.ConvertUriToSpriteAsync(rival.url);
        _player2Name.Text = rival.name;
        _audio.PlaySound(Sounds.DuelSearchStop);
        // This motion and the two fades run beside the awaited one below. The faces need 0.6
        // seconds to stop and the players 1 second to meet, so the rival's face stands still
        // before they do.
        _ = _avatars.Stop(face ?? GuestProfileSettings.Unknown);
        _ = _search.FadeTo(0, MeetTime).OwnedBy(this);
        _ = _player2Name.FadeTo(1, MeetTime / 2).SetDelay(MeetTime / 2).OwnedBy(this);
        await Motions.To(0, 1, MeetTime, share => Stand(share)).OwnedBy(this);
        await ShowSign();
        await Task.Delay(TimeToSeeSign, _loop.RealTime);
    }

    /// <summary>Places both players and their names.</summary>
    /// <param name="met">0 while the rival is looked for, 1 when they stand face to face.</param>
    /// <param name="push">How far they are pushed apart.</param>
    private void Stand(float met, float push = 0)
    {
        // The left side mirrors the right, so one push moves both outwards. Halfway, at met 0.5, x
        // is 287.5, y is 210, the names are at -12.5 and the scale is 0.825.
        float x = MathHelper.Lerp(255, 320, met) + push, y = MathHelper.Lerp(300, MetHeight, met), name = MathHelper.Lerp(45, -70, met);
        (_left.Position, _right.Position) = (new(-x, y), new(x, y));
        (_player1Name.Position, _player2Name.Position) = (new(-x, name), new(x, name));
        _left.Scale = _right.Scale = MathHelper.Lerp(1, MetSize, met);
    }

    /// <summary>
    /// The sign drops from three times its size to its own and is opaque after a third of that way.
    /// The sound and sparks come between the two motions, just as it lands. The push of the recoil
    /// is 0 at both ends and 30 halfway, so the players finish where they met.
    /// </summary>
    private Motion ShowSign() => Motions.Sequence()
        .Append(Motions.To(0, 1, SlapTime, share => (_sign.Alpha, _sign.Scale) = (MathF.Min(1, 3 * share), 3 - (2 * share)))
            .SetEase(Ease.QuadIn))
        .Call(() =>
        {
            _audio.PlaySound(Sounds.DuelGateHit);
            _sparks.Burst(30);
        })
        .Append(Motions.To(1, 0, SignTime - SlapTime, left =>
        {
            // The blow pushes both players aside for a moment.
            Stand(1, push: 60 * MathF.Sin(left * MathF.PI) * left);
            // The wobble is multiplied by left, so it dies down and the sign comes to rest at
            // exactly its own size.
            _sign.Scale = 1 + (0.12f * left * MathF.Cos(12 * left));
            (_rays.Alpha, _rays.Scale) = (1 - left, 1 - (0.5f * left));
        }))
        .OwnedBy(this);

    private void Enter() => _loaderScreen.Lock(ScreenType.SceneLoader, () =>
    {
        // Closes this window as well. Deactivate finds no room to give back by then, and the duel
        // scene can still use it.
        _windowManager.CloseAll();
        _sceneLoader.Load(DuelSceneController.SceneName);
    });
}
