/*
 * Shows what signing in brings, claims it from the server on collection and plays the energy into
 * the slot machine. Created asks for the amounts, and Begin starts Appear, which waits for them
 * before it grows the sheet, lays out the goods and calls base.Begin. Collect then calls Claim
 * and, if that succeeds, hides the window and awaits ShowEnergy before closing. The fields _energy
 * and _coins carry the answers of the two requests to that last step.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;
using HoardQuest.Protocol.Accounts;

namespace HoardQuest.Game.Menu.Connect;

/// <summary>
/// Hands over the present for signing in. The server pays when the player collects, and the energy streams into the machine.
/// </summary>
public sealed class FacebookReceiveFreeRewardsWindow : GiftWindow<FacebookReceiveFreeRewardsWindow>, IWindowAnalytics
{
    private const float SpinnerAfter = 0.3f;

    private static readonly TimeSpan TimeWithoutGoods = TimeSpan.FromSeconds(1);

    private readonly SlotGameControllerLoadedData _machine;
    private readonly Node _sheet;
    [Inject] private readonly IPlayerController _player = null!;
    [Inject] private readonly IRESTService _restService = null!;
    [Inject] private readonly GameLoop _loop = null!;
    private Task<GetRewardDataForFacebookConnectResponse?> _reward = null!;
    /// <summary>
    /// The size of the present, from the first request. It only feeds the animation.
    /// </summary>
    private long _energy;
    /// <summary>
    /// The balance to set after the claim, not the size of the present: ShowEnergy hands it to
    /// SetCoinsValue.
    /// </summary>
    private long _coins;

    public FacebookReceiveFreeRewardsWindow(SlotGameControllerLoadedData machine)
        : base(lightHeight: 895, Texts.CommonCollect, (260, 1016, 440, 150))
    {
        _machine = machine;
        Goods.Place = (80, 650, 800, 290);
        _sheet = Add(new Picture(Pictures.WindowLetter)
        {
            Place = (60, 340, 960, 1230), Scale = 0,
            Children =
            [
                new Picture(Pictures.ViewDay) { Place = (70, 170, 820, 316) },
                new Picture(Pictures.PoseFriendsWelcome) { Place = (125, 136, 709, 340) },
                new Picture(Pictures.WindowRibbon) { Place = (130, -80, 700, 186) },
                new Label(Texts.AccountReceiveTitle) { Font = Fonts.Title, Place = (270, -52, 420, 100) },
                new Label(Texts.AccountReceiveText) { Font = Fonts.Body, FontSize = 40, Wraps = true, Place = (100, 510, 760, 116) },
                Goods,
                CollectButton,
            ],
        });
    }

    protected override float FadeTime => 0.5f;

    public override void Deactivate(bool immediately = false)
    {
        _sheet.ScaleTo(0, FadeTime).OwnedBy(this);
        base.Deactivate(immediately);
    }

    protected override void Created()
    {
        base.Created();
        // Sent here and awaited in Appear, so Created has to run before Begin.
        _reward = _restService.Get(new GetRewardDataForFacebookConnectRequest());
    }

    protected override void Begin() => Appear().Forget();

    protected override async Task Collect()
    {
        CollectButton.Interactable = false;
        _restService.HoldBalancesBack();
        if (await Claim())
        {
            _player.Model.Profile.CurrentValue?.ReceiveReward();
            (Visible, Touchable) = (false, false);
            // The window is hidden but still open here. ConnectPresent waits for it to close, and
            // so keeps its turn until the energy has been shown.
            await ShowEnergy();
        }

        Close();
    }

    protected override async Task<bool> Claim()
    {
        var reward = await _restService.Get(new ReceiveRewardForMigratingToFacebookNotSynchRequest());
        // Without an answer this is 0, but Claim then returns false and Collect skips ShowEnergy,
        // so the 0 doesn't become the balance.
        _coins = reward?.coins ?? 0;
        return reward is { successful: true };
    }

    // The sheet comes when it is known what lies on it.
    private async Task Appear()
    {
        var spinner = Add(new ImageSpinnerController { Width = 180, Height = 180 });
        _ = spinner.FadeTo(1, FadeTime, from: 0).SetDelay(SpinnerAfter).OwnedBy(spinner);
        var reward = await _reward;
        // The window may have gone during the wait, and then there is nothing left to fill or
        // animate.
        if (!Exists)
        {
            return;
        }

        spinner.Destroy();
        _ = _sheet.ScaleTo(1, FadeTime).OwnedBy(this);
        // Without an answer the empty sheet stays for one second, of which growing takes 0.5, and
        // then closes with nothing claimed.
        if (reward is null)
        {
            CollectButton.Interactable = false;
            await Task.Delay(TimeWithoutGoods, _loop.RealTime);
            Close();
            return;
        }

        _energy = reward.energyReward;
        foreach (var goods in ConnectReward.Of(reward.coinsReward, reward.energyReward))
        {
            Offer(goods, width: 264, height: 290);
        }

        // Held back until now, so the base class begins only when the goods are on the sheet.
        base.Begin();
    }

    // The energy streams into the machine, so the player has to stand before it.
    private async Task ShowEnergy()
    {
        var screens = _machine.CameraMovementController;
        screens.MoveToSectorByName(ChunksSettings.SlotGame);
        await screens.Arrival(ChunksSettings.SlotGame);
        TaskCompletionSource shown = new();
        // The callback completes the task awaited below, so the window can't close before the
        // animation has called back.
        _machine.SlotGameController.PlaySmokeEnergyAnimation(_energy, shown.SetResult);
        _player.SetCoinsValue(_coins);
        await shown.Task;
    }
}
