using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Village.Attack;

/// <summary>What lies over a village under attack: its owner, friends to attack instead, and how it has ended.</summary>
public sealed class VillageAttackUIView : Node, IVillageUIView
{
    private const int Coins = 16;

    private readonly VillageEnemyUIView _enemyView = new();
    private readonly AttackEndPanel _endPanel = new();
    private readonly Flight _coins = new(Pictures.FxCoin1, Pictures.FxCoin2, Pictures.FxCoin3, Pictures.FxCoin4) { Spread = 200 };
    private readonly Button _revengeButton;
    private readonly Button _friendsButton;
    [Inject] private readonly IAudioManager _audioManager = null!;
    [Inject] private readonly ProjectBuildSettings _projectBuildSettings = null!;
    [Inject] private readonly EnemyVillageContainer _enemyVillage = null!;
    [Inject] private readonly IWindowManager _windowManager = null!;
    [Inject] private readonly Live<AttackEnemyModel> _enemy = null!;
    [Inject] private readonly Live<IPlayerModel> _player = null!;
    [Inject] private readonly IClipboard _clipboard = null!;
    [Inject] private readonly Stage _stage = null!;
    private GuardEffect _guard = null!;

    public VillageAttackUIView()
    {
        Anchor = Anchor.Stretch;
        _revengeButton = new Button(Buttons.Red.Small(), Texts.AttackRevenge) { Place = (40, 1760, 300, 112), Pressed = ShowFriendToAttack };
        _friendsButton = new Button(Buttons.Blue.Small(), Texts.AttackFriends) { Place = (740, 1760, 300, 112), Pressed = ShowFriendToAttack };
        _endPanel.ShareButton.Clicked += Share;
        Children = [_enemyView, _revengeButton, _friendsButton, _endPanel, _coins];
    }

    /// <summary>The player would rather attack this friend.</summary>
    public event Action<EnemyVillage.Opponent>? OnUserSelectedNewEnemy;

    public Button CloseButton => _endPanel.CloseButton;

    /// <summary>Begins anew, for the village that is attacked now.</summary>
    public void Init()
    {
        var enemy = _enemy.Value;
        _enemyView.Show(enemy, StringFormatHelper.ConvertValueToThousedFormat(enemy.Coin.CurrentValue));
        ShowRevengeAndFriendsButtons();
        HideEndPanel();
    }

    public void HideRevengeAndFriendsButtons() => _revengeButton.Enabled = _friendsButton.Enabled = false;

    /// <summary>Lets a shield stop the stone, and says what rolled out all the same.</summary>
    public void PlayGuardEffect(long stolenCoins) => _guard.Play(() => ShowEndPanel(stolenCoins, guarded: true));

    public void HideEndPanel() => _endPanel.Hide();

    public void ShowEndPanel(long stolenCoins, bool guarded)
    {
        _endPanel.ShareButton.Enabled = !guarded && _projectBuildSettings.EnabledFacebookShare;
        ChooseFinishTextMessage(stolenCoins, guarded);
        _endPanel.Show();
    }

    /// <summary>Lets coins fly from a building to the player's own.</summary>
    public void FlyCoins(Node building)
    {
        if (_stage.Find<PlayerPanel>() is { } panel)
        {
            _coins.Fly(Coins, building.ToWindow(building.Rectangle.Center), panel.Coins);
        }
    }

    /// <summary>Forgets the owner of the village, who is no longer visited.</summary>
    public void Dispose() => OnUserSelectedNewEnemy = null;

    protected override void Created() => _guard = Insert(Children.Count - 2, new GuardEffect(_audioManager));

    private void ShowRevengeAndFriendsButtons()
    {
        _revengeButton.Enabled = _friendsButton.Enabled = _projectBuildSettings.EnabledFacebookFriends;
        _revengeButton.Interactable = _friendsButton.Interactable = _player.Value.Profile.CurrentValue?.UserType == UserType.Facebook;
    }

    private void ShowFriendToAttack()
    {
        var window = _windowManager.Show(new VillageSelectFriendToAttackWindow(_enemyVillage.EnemyVillage?.AvailableFriends ?? []));
        window.OnSelectedUserToAttack += friend => OnUserSelectedNewEnemy?.Invoke(friend);
    }

    private void ChooseFinishTextMessage(long stolenCoins, bool guarded)
    {
        Markup coins = new($"<color=#FFFF00>{StringFormatHelper.ConvertValueToThousedFormat(stolenCoins)}</color>");
        string enemy = _enemyView.EnemyName;
        if (!guarded)
        {
            _endPanel.Text.SetKey(Texts.AttackVillageWon1, coins);
        }
        else if (_enemyVillage.EnemyVillage is { IsDefenceCalledByDefencePet: true })
        {
            _endPanel.Text.SetKey(Texts.AttackBlocked1, enemy);
        }
        else
        {
            _endPanel.Text.SetKey(Texts.AttackBlocked, enemy, coins);
        }
    }

    // There is nobody to show it to but through the player himself.
    private void Share() => _clipboard.Copy(_endPanel.Text.Text);
}
