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
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.App;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Attack;

/// <summary>What lies over a village under attack: its owner, friends to attack instead, and how it has ended.</summary>
public sealed class VillageAttackUIView : Node, IVillageUIView
{
    private const float ShakeTime = 0.25f;

    private readonly VillageEnemyUIView _enemyView = new();
    private readonly AttackEndPanel _endPanel = new();
    private readonly Button _revengeButton;
    private readonly Button _friendsButton;
    [Inject] private readonly IAudioManager _audioManager = null!;
    [Inject] private readonly ProjectBuildSettings _projectBuildSettings = null!;
    [Inject] private readonly EnemyVillageContainer _enemyVillage = null!;
    [Inject] private readonly VisitorNews _visitors = null!;
    [Inject] private readonly IWindowManager _windowManager = null!;
    [Inject] private readonly Live<AttackEnemyModel> _enemy = null!;
    [Inject] private readonly Live<IPlayerModel> _player = null!;
    [Inject] private readonly PictureStore _pictures = null!;
    private GuardEffect _guard = null!;

    public VillageAttackUIView()
    {
        Anchor = Anchor.Stretch;
        _revengeButton = new Button(Buttons.Red.Small(), Texts.AttackRevenge)
        {
            Place = (40, 1760, 300, 112), Pressed = ShowVisitorsToAttack,
        };
        _friendsButton = new Button(Buttons.Blue.Small(), Texts.AttackFriends)
        {
            Place = (740, 1760, 300, 112), Pressed = ShowFriendToAttack,
        };
        Children = [_enemyView, _revengeButton, _friendsButton, _endPanel];
    }

    /// <summary>The player would rather attack this friend.</summary>
    public event Action<EnemyVillage.Opponent>? OnUserSelectedNewEnemy;

    public Button CloseButton => _endPanel.CloseButton;

    /// <summary>Begins anew, for the village that is attacked now.</summary>
    public void Init()
    {
        var enemy = _enemy.Value;
        _enemyView.UpdateEnemyUI(enemy, enemy.Coin.CurrentValue, longestSum: long.MaxValue);
        _pictures.Load("raid").Forget();
        _pictures.Load("fx").Forget();
        ShowRevengeAndFriendsButtons();
        _endPanel.Hide();
    }

    public void HideRevengeAndFriendsButtons() => _revengeButton.Enabled = _friendsButton.Enabled = false;

    /// <summary>Lets a shield stop the stone. The panel that says so follows.</summary>
    public void PlayGuardEffect(long stolenCoins) => _guard.Play(() => ShowEndPanel(stolenCoins, guarded: true));

    /// <summary>The village shakes, and the panel comes that says how the attack went.</summary>
    public void ShowHit(Node village, long stolenCoins)
    {
        Motions.Shake(ShakeTime, new Vector3(12, 18, 0), swing => Shake(village, swing), new Random(1), vibrato: 24).OwnedBy(village);
        ShowEndPanel(stolenCoins, guarded: false);
    }

    public void ShowEndPanel(long stolenCoins, bool guarded)
    {
        _endPanel.CanShare = !guarded && _projectBuildSettings.EnabledFacebookShare;
        ChooseFinishTextMessage(stolenCoins, guarded);
        _endPanel.Show();
    }

    public void Dispose() => OnUserSelectedNewEnemy = null;

    protected override void Created() => _guard = Insert(Children.Count - 1, new GuardEffect(_audioManager));

    private void ChooseFinishTextMessage(long stolenCoins, bool guarded)
    {
        Markup coins = new($"<color=#FFFF00>{StringFormatHelper.ConvertValueToThousedFormat(stolenCoins)}</color>");
        if (!guarded)
        {
            _endPanel.Text.SetKey(Texts.AttackVillageWon1, coins);
        }
        else if (_enemyVillage.EnemyVillage is { IsDefenceCalledByDefencePet: true })
        {
            _endPanel.Text.SetKey(Texts.AttackBlocked1, _enemyView.EnemyName);
        }
        else
        {
            _endPanel.Text.SetKey(Texts.AttackBlocked, _enemyView.EnemyName, coins);
        }
    }

    private void ShowRevengeAndFriendsButtons()
    {
        // A guest has no friends here yet, so both buttons would open an empty list.
        _revengeButton.Enabled = _friendsButton.Enabled = _projectBuildSettings.EnabledFacebookFriends;
        _revengeButton.Interactable = _friendsButton.Interactable = _player.Value.Profile.CurrentValue?.UserType == UserType.Facebook;
    }

    private void ShowFriendToAttack() =>
        LetChoose(Texts.AttackFriendsTitle, Texts.AttackFriendsText, Figures.WaitingStone, static _ => true);

    // Lists the friends who have been in the player's own village, according to the latest news.
    private void ShowVisitorsToAttack()
    {
        string[] visitors = [.. _visitors.Visitors.Select(static visitor => visitor.Enemy.Name.CurrentValue)];
        LetChoose(Texts.AttackRevenge, Texts.AttackRevengeText, Figures.WaitingGuard, friend => visitors.Contains(friend.Name));
    }

    private void LetChoose(TextKey title, TextKey empty, FigureId scene, Func<EnemyVillage.Opponent, bool> isMeant)
    {
        var friends = _enemyVillage.EnemyVillage?.AvailableFriends ?? [];
        var window = _windowManager.Show(new VillageSelectFriendToAttackWindow(title, empty, scene, friends.Where(isMeant)));
        window.OnSelectedUserToAttack += friend => OnUserSelectedNewEnemy?.Invoke(friend);
    }

    // The village grows as far as it swings, so that its edges stay out of sight.
    private static void Shake(Node village, Vector3 swing)
    {
        village.Position = new Vector2(swing.X, swing.Y);
        village.Scale = 1 + (2 * Math.Max(Math.Abs(swing.X) / Stage.Width, Math.Abs(swing.Y) / Stage.Height));
    }
}
