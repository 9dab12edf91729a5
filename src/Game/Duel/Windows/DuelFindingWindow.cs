using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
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
    private const int Faces = 10;
    private const float FaceSpeed = 1500;
    private const float PrizeSpeed = 1420;
    private const float DotTime = 0.4f;
    private const float SlapTime = 0.18f;
    private const double PrizeBeforeStart = 3.6;

    private static readonly TimeSpan TimeToSeeHim = TimeSpan.FromSeconds(1.2);
    private static readonly string[] Dots = ["", ".", "..", "..."];

    // The order in which they roll by.
    private static readonly DuelReward[] Prizes =
        [DuelReward.PetExp, DuelReward.Chest1, DuelReward.Chest2, DuelReward.Energy, DuelReward.Chest3, DuelReward.Food];

    private readonly Label _searchTxt = new(Texts.DuelSearchLabel, "") { Font = Fonts.Title, FontSize = 40, Place = (310, 186, 460, 100) };
    private readonly Label _rivalName = new("") { Font = Fonts.Button, FontSize = 50, Place = (240, 1270, 600, 70), Alpha = 0 };
    private readonly Picture _player1Icon = new(GuestProfileSettings.Unknown) { IsRound = true, Place = (415, 386, 250, 250) };
    private readonly Label _player1Name = new("") { Font = Fonts.Button, FontSize = 50, Place = (240, 652, 600, 70) };
    private readonly Picture _versus = new(Pictures.DuelVersus) { Place = (360, 716, 360, 281) };

    private readonly Picture[] _faces = [.. Enumerable.Range(0, Faces).Select(static face => new Picture(new PictureId($"avatar/{face}"))
    {
        IsRound = true, Width = 168, Height = 168,
    })];

    private readonly Node _view = new() { Anchor = Anchor.Stretch };
    private readonly Node _search = new() { Anchor = Anchor.Stretch };
    private readonly Button _leave = new(Buttons.Red.Large(), Texts.DuelSearchLeave) { Place = (380, 1690, 320, 128) };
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
    private DuelRoulette _rivals = null!;
    private DuelRoulette _rewards = null!;
    private string? _roomId;

    public override void Activate(bool immediately = false)
    {
        if (this.IsActiveOrActivated)
        {
            return;
        }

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

        if (_roomId is { } room)
        {
            // The place isn't needed any more, and the token comes back.
            _restService.Get(new ExitDuelQueueRequest(room), showError: false).Forget();
            _data.Forget(room);
        }

        _roomId = null;
        ActivatableState = ActivatableState.Inactive;
    }

    protected override void Created()
    {
        _rivals = new DuelRoulette(_faces, 196, 1020) { Place = (30, 1010, 1020, 276), Speed = FaceSpeed };
        _rewards = new DuelRoulette([.. Prizes.Select(Show)], 205, 720)
        {
            Place = (180, 1402, 720, 195), Speed = PrizeSpeed, Visible = guaranteedReward is not null,
        };
        _rewards.Ticked += () => _audio.PlaySound(Sounds.DuelSearch);
        _leave.Clicked += () => Close();
        _search.Children =
        [
            new Picture(Pictures.WindowHead) { Place = (190, 150, 700, 186), Unit = 1.094f },
            _searchTxt,
            new Label(Texts.DuelSearchPrizeLabel)
            {
                Font = Fonts.Counter with { Color = new Color(0xFF, 0xE9, 0xB0) },
                Place = (190, 1336, 700, 60), Visible = _rewards.Visible,
            },
            _rewards,
            _leave,
        ];
        _view.Children =
        [
            new Picture(Pictures.DuelArenaDusk) { Anchor = Anchor.Stretch },
            new ColorRect(new Color(Inks.Dim, 0.4f)) { Anchor = Anchor.Stretch },
            _player1Icon,
            new Picture(Pictures.AvatarFrame) { Place = (402, 373, 276, 276) },
            _player1Name,
            _versus,
            _rivals,
            _rivalName,
            _search,
        ];

        // The previous window has left the screen dim. It stays dim while this one fades in.
        Children = [new ColorRect(Inks.Dim) { Anchor = Anchor.Stretch }, _view];
        var profile = _playerModel.Profile.CurrentValue;
        _player1Name.Text = profile?.Name ?? "";
        _player1Icon.Id = profile?.Avatar ?? GuestProfileSettings.Unknown;
    }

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
            await Motions.Wait(DotTime, static () => { }).OwnedBy(this);
        }
    }

    private async Task Find()
    {
        await WaitUntilStart(PrizeBeforeStart);
        if (_roomId is null)
        {
            return;
        }

        _rewards.StopAt(Array.IndexOf(Prizes, guaranteedReward.GetValueOrDefault())).Forget();
        await WaitUntilStart(0);
        if (_roomId is not { } room)
        {
            return;
        }

        if (await _restService.Get(new SecondPlayerRequest(room)) is not { } rival)
        {
            Close();
            return;
        }

        if (_roomId is not null)
        {
            _leave.Interactable = false;
            _roomId = null;
            await Meet(rival);
            Enter();
        }
    }

    private Task WaitUntilStart(double secondsBefore)
    {
        var left = startTime.UtcDateTime - _syncDataManager.GetServerTime() - TimeSpan.FromSeconds(secondsBefore);
        return left > TimeSpan.Zero ? Task.Delay(left, _loop.RealTime) : Task.CompletedTask;
    }

    /// <summary>Stops the faces at the rival's, and slaps down the sign between both players.</summary>
    private async Task Meet(SecondPlayerResponse rival)
    {
        var face = await _spriteLoader.ConvertUriToSpriteAsync(rival.url);
        int place = _rivals.Soonest;
        _faces[place].Id = face ?? GuestProfileSettings.Unknown;
        _audio.PlaySound(Sounds.DuelSearchStop);
        await _rivals.StopAt(place);
        _rivalName.Text = rival.name;
        _ = _search.FadeTo(0, 0.3f).OwnedBy(this);
        _ = _rivalName.FadeTo(1, 0.2f).OwnedBy(this);
        _ = _versus.ScaleTo(1, SlapTime, from: 1.8f).SetEase(Ease.QuadIn).OwnedBy(this);
        await Task.Delay(TimeToSeeHim, _loop.RealTime);
    }

    private void Enter() => _loaderScreen.Lock(ScreenType.SceneLoader, () =>
    {
        _windowManager.CloseAll();
        _sceneLoader.Load(DuelSceneController.SceneName);
    });
}
