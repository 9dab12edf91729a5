using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;
using HoardQuest.Protocol.Accounts;

namespace HoardQuest.Game.Menu.Connect;

/// <summary>
/// Hands over the present for signing in, once, and shows the energy stream into the machine. Without a machine it only tells what the
/// player has got already.
/// </summary>
public sealed class FacebookReceiveFreeRewardsWindow : SpotlightWindow<FacebookReceiveFreeRewardsWindow>
{
    private const float PopTime = 0.4f;

    private readonly SlotGameControllerLoadedData? _machine;
    private readonly Row _rewards = new() { Spacing = 28, Place = (80, 650, 800, 290) };
    private readonly Button _collect;
    private readonly Node _sheet;
    [Inject] private readonly IPlayerController _player = null!;
    [Inject] private readonly IRESTService _restService = null!;
    private long _energy;

    public FacebookReceiveFreeRewardsWindow(SlotGameControllerLoadedData? machine = null)
        : base(Glory.Gift, lightHeight: 895)
    {
        _machine = machine;
        _sheet = Add(new Picture(Pictures.WindowLetter)
        {
            Place = (60, 340, 960, 1230),
            Children =
            [
                new Picture(Pictures.ViewDay) { Place = (70, 170, 820, 316) },
                new Picture(Pictures.PoseFriendsWelcome) { Place = (125, 136, 709, 340) },
                new Picture(Pictures.WindowRibbon) { Place = (130, -80, 700, 186) },
                new Label(Texts.AccountReceiveTitle) { Font = Fonts.Title, Place = (270, -52, 420, 100) },
                new Label(Texts.AccountReceiveText) { Font = Fonts.Body, FontSize = 40, Wraps = true, Place = (100, 510, 760, 116) },
                _rewards,
                _collect = new Button(Buttons.Green.Large(), Texts.CommonCollect)
                {
                    Place = (260, 1016, 440, 150), Pressed = () => Claim().Forget(),
                },
            ],
        });
    }

    protected override void Created()
    {
        base.Created();
        ShowReward().Forget();
    }

    protected override void Begin() => Pop(_sheet, PopTime);

    private async Task ShowReward()
    {
        var reward = await _restService.Get(new GetRewardDataForFacebookConnectRequest());
        if (!Exists)
        {
            return;
        }

        if (reward is not null)
        {
            _energy = reward.energyReward;
            _rewards.Children = [.. ConnectReward.Describe(reward.coinsReward, reward.energyReward, width: 264, height: 290)];
        }
        else
        {
            Close();
        }
    }

    private async Task Claim()
    {
        _collect.Interactable = false;
        if (_machine is null)
        {
            Close();
            return;
        }

        _restService.HoldBalancesBack();
        if (await _restService.Get(new ReceiveRewardForMigratingToFacebookNotSynchRequest()) is { successful: true } reward)
        {
            _player.Model.Profile.CurrentValue?.ReceiveReward();
            Alpha = 0;
            Touchable = false;
            await ShowEnergy(_machine, reward.coins);
        }

        Close();
    }

    // The energy streams into the machine, so the player has to stand before it.
    private async Task ShowEnergy(SlotGameControllerLoadedData machine, long coins)
    {
        var screens = machine.CameraMovementController;
        screens.MoveToSectorByName(ChunksSettings.SlotGame);
        await screens.Arrival(ChunksSettings.SlotGame);
        TaskCompletionSource shown = new();
        machine.SlotGameController.PlaySmokeEnergyAnimation(_energy, shown.SetResult);
        _player.SetCoinsValue(coins);
        await shown.Task;
    }
}
